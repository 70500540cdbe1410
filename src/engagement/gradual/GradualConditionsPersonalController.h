#pragma once

#include "engagement/gradual/GradualConditionsService.h"

namespace vellicor::engagement {

// Follows one event from waiting, through its banner, to being unlocked.
class GradualConditionsPersonalController : public IGradualPersonalController {
public:
    GradualConditionsPersonalController(uint32_t subId, uint32_t eventId, IndexedConditionSet conditions,
                                        std::shared_ptr<IAdapterGradual> adapter,
                                        std::shared_ptr<GradualConditionsService> service);

    // One of these is called right after construction.
    void StartComplete() { _isBannerReached = _isCompleted = true; }
    void StartWaiting();

    bool IsBannerShowConditionReached() const override { return _isBannerReached; }
    bool IsEventUnlockConditionsReached() const override { return _isCompleted; }
    std::vector<GradualConditionsProgress> GetCurrentConditions() const override;

    bool IsWaiting() const { return !_isBannerReached && !_isCompleted; }
    uint32_t ConditionId() const { return _conditions.Index; }
    // Gives a waiting event its set from a new configuration.
    void UpdateConditions(GradualConditionsEventCondition set);

private:
    void OnConditionCountChanged(uint32_t conditionId, uint32_t newCount);
    void TryReachBanner();
    bool CheckConditionId();
    void ProceedUnlockConditions();
    void CompleteIfReached();
    bool IsReached(const GradualConditionsCondition& condition) const;
    const GradualConditionsCondition& Banner() const { return _conditions.Set.BannerShowCondition.value(); }

    const uint32_t _subId, _eventId;
    IndexedConditionSet _conditions;
    std::shared_ptr<IAdapterGradual> _adapter;
    std::shared_ptr<GradualConditionsService> _service;
    std::vector<GradualConditionsCondition> _pending;  // a condition that was reached stays so if its count falls
    bool _isBannerReached = false, _isCompleted = false;
};

}  // namespace vellicor::engagement
