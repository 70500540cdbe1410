/*
 * Keeps the launch state of one tournament at a time in plain flags, and turns a later unlock into
 * an event. Start picks the source: without a service it sets the flags at once and raises
 * nothing, otherwise a new launch object supplies them and reports changes through the two private
 * handlers.
 */
#include "liveops/tournaments/model/TournamentsGradualLaunchController.h"

#include "liveops/tournaments/TournamentsConstants.h"

namespace vellicor::tournaments {

void TournamentsGradualLaunchController::Start(uint32_t eventId) {
    if (!_gradualController) {
        _isBannerCanShow = _isReached = true;
        return;
    }
    // The id is stored before the comparison, so a repeated call keeps the running launch with its
    // listeners.
    if (std::exchange(_eventId, eventId) == eventId) return;
    _launch = std::make_shared<events::CommonEventGradualLaunch>(_gradualController, Constants::SubsystemId, eventId);
    _launch->OnBannerCanShow.Add(this, &TournamentsGradualLaunchController::BannerShowReached);
    _launch->OnReached.Add(this, &TournamentsGradualLaunchController::UnlockReached);
    _launch->Start();
    // Plain copies raise no event, and can take a flag left by the tournament before back to
    // false.
    _isConditionsExist = _launch->IsConditionsExist();
    _isBannerCanShow = _launch->IsBannerCanShow();
    _isReached = _launch->IsReached();
}

void TournamentsGradualLaunchController::UnlockWithoutGradualSettings() {
    BannerShowReached();
    UnlockReached();
}

void TournamentsGradualLaunchController::Dispose() {
    _launch = nullptr;
    OnBannerCanShow.Clear();
    OnReached.Clear();
}

void TournamentsGradualLaunchController::BannerShowReached() {
    // The exchange returns the old value, so listeners hear only the step from false to true.
    if (!std::exchange(_isBannerCanShow, true)) OnBannerCanShow();
}

void TournamentsGradualLaunchController::UnlockReached() {
    if (!std::exchange(_isReached, true)) OnReached();
}

bool TournamentsGradualLaunchController::HasActiveConditions() const {
    return GetConditionCount(0) != engagement::GradualConditionsProgress{};
}

engagement::GradualConditionsProgress TournamentsGradualLaunchController::GetConditionCount(uint32_t idx) const {
    return _launch ? _launch->GetConditionCount(idx) : engagement::GradualConditionsProgress{};
}

}  // namespace vellicor::tournaments
