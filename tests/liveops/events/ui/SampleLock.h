#pragma once

#include "liveops/events/kit/TimedEvent.h"
#include "liveops/events/kit/lasting/LastingEvent.h"
#include "tests/support/CountedGate.h"

namespace vellicor::tests {

// Locks a running event until a count that is set by hand reaches its target. The game itself counts nothing for the
// gradual launch, so it never locks one. Banners that are in sight already stay as they are.
class SampleLock : public CountedGate {
public:
    SampleLock() : CountedGate(0, 0) {}

    void Lock(events::TimedEvent& event, uint32_t count, uint32_t target) {
        using enum events::EventFlag;
        for (const auto flag : {GradualConditionsPassed, GradualAnimationShown, GradualBannerAnimationShown}) {
            event.Meta().ClearFlag(flag);
        }
        Gate(event, count, target);
    }

    void Lock(events::LastingEvent& event, uint32_t count, uint32_t target) {
        const events::LastingFlagBits& bits = event.LastingInfo().Bits;
        event.Stored().Flags &=
            ~(bits.GradualConditionsPassed | bits.GradualAnimationShown | bits.GradualBannerAnimationShown);
        Gate(event, count, target);
    }

private:
    void Gate(events::KitEvent& event, uint32_t count, uint32_t target) {
        Condition = {1, count, target};
        event.Gradual().Stop();
        event.Gradual().Check(this, event.Info().Id, event.EventId(), true);
    }
};

}  // namespace vellicor::tests
