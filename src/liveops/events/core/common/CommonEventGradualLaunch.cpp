/*
 * Follows the gradual conditions of one event and turns them into two flags and two events. Start
 * takes the current state and then subscribes; after that the handlers move each flag from false
 * to true.
 */
#include "liveops/events/core/common/CommonEventGradualLaunch.h"

namespace vellicor::events {

CommonEventGradualLaunch::CommonEventGradualLaunch(Ref<engagement::IGradualController> gradualController,
                                                   uint32_t eventTypeId, uint32_t eventId)
    : _gradualController(std::move(gradualController)), _eventTypeId(eventTypeId), _eventId(eventId) {}

void CommonEventGradualLaunch::Start() {
    if (std::exchange(_isStarted, true)) return;
    _personal = _gradualController->TryGetGradualPersonalController(_eventTypeId, _eventId);
    // A condition already met at this point sets its flag without raising the event, so the owner
    // has to check the flags after Start.
    _isBannerCanShow = !_personal || _personal->IsBannerShowConditionReached();
    _isReached = !_personal || _personal->IsEventUnlockConditionsReached();
    if (!_personal) return;
    _personal->BannerShowConditionReached.Add(this, &CommonEventGradualLaunch::BannerShowReached);
    _personal->EventUnlockConditionsReached.Add(this, &CommonEventGradualLaunch::UnlockReached);
}

void CommonEventGradualLaunch::BannerShowReached() {
    // The flag is set before the event is raised, so handlers already see true, and a repeated
    // signal raises nothing.
    if (!std::exchange(_isBannerCanShow, true)) OnBannerCanShow();
}

void CommonEventGradualLaunch::UnlockReached() {
    if (!std::exchange(_isReached, true)) OnReached();
}

engagement::GradualConditionsProgress CommonEventGradualLaunch::GetConditionCount(size_t index) const {
    if (!_personal) return {};
    const std::vector<engagement::GradualConditionsProgress> conditions = _personal->GetCurrentConditions();
    // With two conditions, indexes 0 and 1 give their progress and index 2 gives the default
    // value.
    return index < conditions.size() ? conditions[index] : engagement::GradualConditionsProgress{};
}

}  // namespace vellicor::events
