/*
 * Answers a tap on the event's banner by opening the event, or by showing a loading screen while
 * its resources download. OnResourcesLoaded keeps that screen up for a minimum time, and
 * LeaveLoadingScreen then goes to the event, an alert or the start screen. _isWaiting covers both
 * the download and the delay, so termination in either returns the player to the start screen.
 */
#include "liveops/events/kit/lasting/BannerTapOpener.h"

#include "core/utils/ApplicationUtils.h"
#include "liveops/events/kit/lasting/LastingEvent.h"

namespace vellicor::events {

namespace {

std::optional<EventsAlertPopupType> AlertOfDownload(PackageCallbackReason reason) {
    // No alert for a bad file: LeaveLoadingScreen then goes straight to the start screen.
    if (reason == PackageCallbackReason::BadFile) return std::nullopt;
    if (reason == PackageCallbackReason::NoInternet) return EventsAlertPopupType::NoInternet;
    if (reason == PackageCallbackReason::NoSpace) return EventsAlertPopupType::NoDiskSpace;
    return EventsAlertPopupType::SomethingWrong;
}

}  // namespace

const std::string& BannerTapOpener::Placement() const {
    return _event.LastingInfo().BannerPlacement;
}

bool BannerTapOpener::TryOpen(CommonEventScreenOpener::Screens screens) {
    // Drops the subscription and delay of an earlier tap, so one download isn't handled twice.
    StopWaiting();
    _screens = screens;
    if (_event.IsCanShowFullUi()) {
        return screens.OpenEventScreen(Placement()) || ShowAlert(EventsAlertPopupType::SomethingWrong);
    }
    if (!ApplicationUtils::IsInternetConnection()) return ShowAlert(EventsAlertPopupType::NoInternet);
    if (!screens.OpenLoadingScreen(WhileAlive(this, &BannerTapOpener::StopWaiting))) return false;

    _isWaiting = true;
    _startLoadingTime = DateTime::Now();
    // Subscribed before the download is requested, so that a result reported at once isn't missed.
    _event.Packages().ResourcesLoaded.Add(this, &BannerTapOpener::OnResourcesLoaded);
    _event.Packages().DownloadResources();
    return true;
}

bool BannerTapOpener::ShowAlert(EventsAlertPopupType type) const {
    return _screens.ShowAlertPopup({.Type = type, .Placement = Placement()});
}

bool BannerTapOpener::StopWaiting() {
    _event.Packages().ResourcesLoaded.RemoveAll(this);
    SafeKill(std::exchange(_delay, nullptr));
    return std::exchange(_isWaiting, false);
}

void BannerTapOpener::OnResourcesLoaded(PackageCallbackReason reason) {
    _event.Packages().ResourcesLoaded.RemoveAll(this);
    // With a minimum of 2 seconds and 0.5 already waited, 1.5 remain. The clamp keeps the delay
    // between zero and the minimum even if the clock was changed.
    const double waited = std::clamp((DateTime::Now() - _startLoadingTime).TotalSeconds(), 0.0, MinLoadingSeconds);
    _delay = Tween::Call(static_cast<float>(MinLoadingSeconds - waited), this,
                         [this, reason] { LeaveLoadingScreen(reason); });
}

// Nobody must be left before a loading screen that waits for nothing.
void BannerTapOpener::LeaveLoadingScreen(PackageCallbackReason reason) {
    // Opening a screen may release the event or replace _screens, so both are held locally until
    // the end.
    const std::shared_ptr<LastingEvent> held = Shared(&_event);
    const CommonEventScreenOpener::Screens screens = _screens;
    // This runs inside the delay's own callback, so the pointer is cleared first to keep
    // StopWaiting from killing it.
    _delay = nullptr;
    StopWaiting();
    const bool isReady = reason == PackageCallbackReason::Success && _event.IsCanShowFullUi();
    if (isReady && screens.OpenEventScreen(Placement())) return;

    // Success also gets here when the event can't be shown, and then maps to SomethingWrong.
    const std::optional<EventsAlertPopupType> type = AlertOfDownload(reason);
    const bool isExplained =
        type && screens.ShowAlertPopup(
                    {.Type = *type, .OnClick = screens.OpenStartScreen, .Placement = Placement(), .UseBack = false});
    if (!isExplained) Call(screens.OpenStartScreen);
}

void BannerTapOpener::OnTerminated() {
    if (StopWaiting()) Call(Action(_screens.OpenStartScreen));
}

}  // namespace vellicor::events
