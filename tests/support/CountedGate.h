#pragma once

#include "engagement/gradual/IGradualController.h"

namespace vellicor::tests {

// A gradual launch of one event, which opens once a count that the test sets has reached its target. The banner shows
// from a smaller count on.
class CountedGate : public engagement::IGradualPersonalController, public engagement::IGradualController {
public:
    CountedGate(uint32_t count, uint32_t target, uint32_t bannerFrom = 0)
        : Condition{1, count, target}, _bannerFrom(bannerFrom) {}

    engagement::GradualConditionsProgress Condition;  // nobody hears of a change, unless Reach makes it

    void Reach(uint32_t count) {
        const uint32_t before = std::exchange(Condition.CurrentValue, count);
        if (before < _bannerFrom && count >= _bannerFrom) BannerShowConditionReached();
        if (before < Condition.TargetValue && count >= Condition.TargetValue) EventUnlockConditionsReached();
    }

    bool IsBannerShowConditionReached() const override { return Condition.CurrentValue >= _bannerFrom; }
    bool IsEventUnlockConditionsReached() const override { return Condition.CurrentValue >= Condition.TargetValue; }
    std::vector<engagement::GradualConditionsProgress> GetCurrentConditions() const override { return {Condition}; }
    bool IsControllerActive() const override { return true; }
    Ref<IGradualPersonalController> TryGetGradualPersonalController(uint32_t, uint32_t) override { return this; }

private:
    const uint32_t _bannerFrom;
};

}  // namespace vellicor::tests
