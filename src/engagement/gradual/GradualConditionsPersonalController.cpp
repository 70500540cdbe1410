/*
 * Carries one event from waiting, through its banner, to being unlocked. The start and each count
 * change lead to TryReachBanner, which claims a condition set for the sub-module, saves it and
 * only then announces the banner. From there the list of pending conditions shrinks as counts
 * reach their targets, until enough are met and the sub-module is saved as done. Both flags only
 * ever turn from false to true.
 */
#include "engagement/gradual/GradualConditionsPersonalController.h"

#include <algorithm>
#include <utility>

namespace vellicor::engagement {

GradualConditionsPersonalController::GradualConditionsPersonalController(
    uint32_t subId, uint32_t eventId, IndexedConditionSet conditions, std::shared_ptr<IAdapterGradual> adapter,
    std::shared_ptr<GradualConditionsService> service)
    : _subId(subId),
      _eventId(eventId),
      _conditions(std::move(conditions)),
      _adapter(std::move(adapter)),
      _service(std::move(service)) {}

// A banner or an unlock reached during this call is announced before the manager has returned the
// controller, so a new caller has to query the two flags as well as subscribe.
void GradualConditionsPersonalController::StartWaiting() {
    _adapter->ConditionCountChanged.Add(this, &GradualConditionsPersonalController::OnConditionCountChanged);
    TryReachBanner();
}

std::vector<GradualConditionsProgress> GradualConditionsPersonalController::GetCurrentConditions() const {
    std::vector<GradualConditionsProgress> progress;
    for (auto [id, target] : _conditions.Set.Conditions) {
        // The value is capped at the target: a count of 12 against a target of 10 is reported as
        // 10.
        progress.push_back({id, std::min(_adapter->GetConditionCount(id), target), target});
    }
    return progress;
}

void GradualConditionsPersonalController::UpdateConditions(GradualConditionsEventCondition set) {
    // The index stays as it is, since only the content of the set has changed. The new banner
    // condition may already be met, hence the check that follows.
    _conditions.Set = std::move(set);
    TryReachBanner();
}

void GradualConditionsPersonalController::OnConditionCountChanged(uint32_t conditionId, uint32_t newCount) {
    if (_isCompleted) return;
    // Other conditions need no check here, because a banner depends on a single count.
    if (!_isBannerReached && conditionId == Banner().ConditionId) TryReachBanner();
    if (!_isBannerReached) return;
    // One id can stand in several conditions with different targets, so a new count may settle
    // some of them and leave others pending.
    std::erase_if(_pending, [&](const GradualConditionsCondition& condition) {
        return condition.ConditionId == conditionId && newCount >= condition.ConditionValue;
    });
    CompleteIfReached();
}

// An event that has to move on to another set must reach that set's banner condition, too.
void GradualConditionsPersonalController::TryReachBanner() {
    // Suppose the count is 10 and set 0 asks for 10, but is taken. If set 1 asks for 20, the loop
    // ends by returning, and the event goes on waiting with set 1.
    do {
        if (!IsReached(Banner())) return;
    } while (CheckConditionId());

    // The flag and the saved binding come before the announcement, so a listener that asks back
    // finds both in place.
    _isBannerReached = true;
    _service->SaveConditions(_subId, _eventId, _conditions);
    ProceedUnlockConditions();
    BannerShowConditionReached();
    CompleteIfReached();
}

// Takes the next free set if another sub-module has taken this one. Returns whether the set has changed.
bool GradualConditionsPersonalController::CheckConditionId() {
    if (_service->TryApplyConditionIdForSub(_subId, _conditions.Index)) return false;
    std::optional<IndexedConditionSet> next = _service->GetNewCondition();
    // The same index again means there is no further set to move to. Reporting no change then ends
    // the loop in TryReachBanner, which would otherwise repeat forever.
    return next && std::exchange(_conditions, *next).Index != next->Index;
}

void GradualConditionsPersonalController::ProceedUnlockConditions() {
    // Conditions met before the banner showed count too, so they are dropped from the list at
    // once.
    _pending = _conditions.Set.Conditions;
    std::erase_if(_pending, [this](const auto& condition) { return IsReached(condition); });
}

void GradualConditionsPersonalController::CompleteIfReached() {
    // With three conditions and one pending, two are reached, which is enough for a Count of 2. A
    // Count of 0 is raised to 1, so an event never unlocks without a reached condition.
    const size_t reached = _conditions.Set.Conditions.size() - _pending.size();
    if (_isCompleted || reached < std::max(_conditions.Set.Count, 1u)) return;
    // Set before the announcement, so a count change raised by a listener cannot complete the
    // event twice.
    _isCompleted = true;
    _service->SaveDone(_subId);
    EventUnlockConditionsReached();
}

bool GradualConditionsPersonalController::IsReached(const GradualConditionsCondition& condition) const {
    return _adapter->GetConditionCount(condition.ConditionId) >= condition.ConditionValue;
}

}  // namespace vellicor::engagement
