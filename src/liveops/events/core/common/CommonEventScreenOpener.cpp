/*
 * Answers a request to open an event with its screen, an alert or the loading screen, depending on
 * the state of the packages. TryOpen chooses, and ListenDownload opens the loading screen and
 * subscribes to the event and its packages. The wait ends when the event is ready, something
 * fails, the loading screen is closed, the event terminates or TryOpen is called again, and each
 * of these goes through StopWaiting.
 */
#include "liveops/events/core/common/CommonEventScreenOpener.h"

#include "core/utils/ApplicationUtils.h"

namespace vellicor::events {

CommonEventScreenOpener::CommonEventScreenOpener(Ref<ICommonEventInstance> event,
                                                 Ref<CommonEventPackagesController> packages, bool checksDiskSpace)
    : _event(std::move(event)), _packages(std::move(packages)), _checksDiskSpace(checksDiskSpace) {}

bool CommonEventScreenOpener::TryOpen(Screens screens, std::string placement) {
    using enum EventsAlertPopupType;
    const auto heldDuringCall = weak_from_this().lock();
    StopWaiting();
    _screens = screens;
    _placement = placement;
    if (_event->IsCanShowFullUi()) return screens.OpenEventScreen(placement);

    const CommonEventPackagesController& packages = *_packages;
    // Invalid content comes first, since a restart skips files that are already downloaded and so
    // can't mend it.
    if (packages.ValidatorsHaveInvalid() || packages.CrossValidatorsHaveInvalid()) return ShowAlert(SomethingWrong);
    // Tested before the recorded errors, which may be out of date: if a download failed for lack
    // of space and the player has since freed enough, it is restarted, given a connection, and no
    // alert appears.
    if (packages.IsAllDownloadRequestFinished() && (!_checksDiskSpace || packages.IsHaveSpaceToDownload())) {
        return ApplicationUtils::IsInternetConnection() ? ListenDownload(true) : ShowAlert(NoInternet);
    }
    if (packages.DownloadHasSpaceError()) return ShowAlert(NoDiskSpace);
    if (packages.DownloadHasOfflineError()) return ShowAlert(NoInternet);
    if (packages.DownloadHasOtherError()) return ShowAlert(SomethingWrong);
    return ListenDownload(false);
}

bool CommonEventScreenOpener::ShowAlert(EventsAlertPopupType type) {
    return _screens.ShowAlertPopup({.Type = type, .Placement = _placement});
}

// ---- Behind the loading screen ----

bool CommonEventScreenOpener::ListenDownload(bool requestDownload) {
    if (!_screens.OpenLoadingScreen(WhileAlive(this, &CommonEventScreenOpener::StopWaiting))) return false;
    // The flag and the handlers must be in place before the restart, because a download may fail
    // at once and the player would otherwise be left at the loading screen.
    _isWaiting = true;
    _event->CanShowFullUi.Add(this, &CommonEventScreenOpener::OnCanShowFullUi);
    _packages->DownloadFailReceived.Add(this, &CommonEventScreenOpener::OnDownloadFail);
    _packages->ValidationFailReceived.Add(this, &CommonEventScreenOpener::OnValidationFail);
    _packages->CrossValidationFailReceived.Add(this, &CommonEventScreenOpener::OnValidationFail);
    if (requestDownload) {
        _packages->RestartDownload();
    } else if (_checksDiskSpace) {
        // These types don't let the player wait minutes for the next attempt of a download that has failed.
        _packages->ForceRunLastAttempt();
    }
    return true;
}

bool CommonEventScreenOpener::StopWaiting() {
    // Only the first caller gets true, so a wait ends once even if several downloads fail one
    // after another.
    if (!std::exchange(_isWaiting, false)) return false;
    if (_event) _event->CanShowFullUi.RemoveAll(this);
    if (_packages) {
        _packages->DownloadFailReceived.RemoveAll(this);
        _packages->ValidationFailReceived.RemoveAll(this);
        _packages->CrossValidationFailReceived.RemoveAll(this);
    }
    return true;
}

void CommonEventScreenOpener::OnCanShowFullUi() {
    if (!StopWaiting()) return;
    // A copy, since opening a screen may lead to another TryOpen, which overwrites the member, or
    // to the end of this object.
    const Screens screens = _screens;
    // Nobody must be left before a loading screen that waits for nothing.
    if (!screens.OpenEventScreen(std::string(_placement))) Call(screens.OpenStartScreen);
}

void CommonEventScreenOpener::OnDownloadFail(PackageCallbackReason reason) {
    switch (reason) {
        case PackageCallbackReason::NoSpace:
            return FailWaiting(EventsAlertPopupType::NoDiskSpace);
        case PackageCallbackReason::NoInternet:
            return FailWaiting(EventsAlertPopupType::NoInternet);
        default:
            return FailWaiting(EventsAlertPopupType::SomethingWrong);
    }
}

void CommonEventScreenOpener::OnValidationFail() {
    FailWaiting(EventsAlertPopupType::SomethingWrong);
}

void CommonEventScreenOpener::FailWaiting(EventsAlertPopupType type) {
    if (!StopWaiting()) return;
    const Screens screens = _screens;
    // A click leads to the start screen and not back, as the loading screen no longer waits for
    // anything.
    const Alert alert{.Type = type, .OnClick = screens.OpenStartScreen, .Placement = _placement, .UseBack = false};
    if (!screens.ShowAlertPopup(alert)) Call(screens.OpenStartScreen);
}

void CommonEventScreenOpener::OnTerminated() {
    if (StopWaiting()) Call(Action(_screens.OpenStartScreen));
}

}  // namespace vellicor::events
