#pragma once

#include "liveops/events/kit/TimedEvent.h"
#include "liveops/events/kit/staged/StagedEvent.h"

namespace vellicor::tests {

// Locks a running event until a count that is set by hand reaches its target. The game itself counts nothing for the
// gradual launch, so it never locks one. Banners that are in sight already stay as they are.
class SampleLock : public engagement::IGradualPersonalController, public engagement::IGradualController {
public:
    void Lock(events::TimedEvent& event, uint32_t count, uint32_t target) {
        using enum events::EventFlag;
        for (const auto flag : {GradualConditionsPassed, GradualAnimationShown, GradualBannerAnimationShown}) {
            event.Meta().ClearFlag(flag);
        }
        Gate(event, count, target);
    }

    void Lock(events::StagedEvent& event, uint32_t count, uint32_t target) {
        const events::StagedFlagBits& bits = event.StagedInfo().Bits;
        event.Stored().Flags &=
            ~(bits.GradualConditionsPassed | bits.GradualAnimationShown | bits.GradualBannerAnimationShown);
        Gate(event, count, target);
    }

    void SetCount(uint32_t count) {
        _condition.CurrentValue = count;
        if (IsEventUnlockConditionsReached()) EventUnlockConditionsReached();
    }

    void SetTarget(uint32_t target) { _condition.TargetValue = target; }  // this unlocks nothing

private:
    void Gate(events::KitEvent& event, uint32_t count, uint32_t target) {
        _condition = {1, count, target};
        event.Gradual().Stop();
        event.Gradual().Check(this, event.Info().Id, event.EventId(), true);
    }

    bool IsControllerActive() const override { return true; }
    Ref<IGradualPersonalController> TryGetGradualPersonalController(uint32_t, uint32_t) override { return this; }

    bool IsBannerShowConditionReached() const override { return true; }
    bool IsEventUnlockConditionsReached() const override { return _condition.CurrentValue >= _condition.TargetValue; }
    std::vector<engagement::GradualConditionsProgress> GetCurrentConditions() const override { return {_condition}; }

    engagement::GradualConditionsProgress _condition;
};

}  // namespace vellicor::tests
