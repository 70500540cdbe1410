/*
 * Requests the current file of a package and, beside it, a pending update, and keeps two flags
 * about the current file alone. Both requests name this object as their owner, and StopDownload
 * aborts them by it. An answer for the current file reaches OnDownloadCallback, which sets the
 * flags and then raises DownloadFinished or ProblemReceived. The update is requested without
 * callbacks, so its outcome is never reported here.
 */
#include "liveops/events/core/common/CommonEventPackageFileController.h"

#include "liveops/events/core/delivery/SubControllerPackages.h"

namespace vellicor::events {

CommonEventPackageFileController::CommonEventPackageFileController(Package package, std::optional<Package> update,
                                                                   Ref<SubControllerPackages> packages,
                                                                   AnalyticsEventMeta meta)
    : _package(std::move(package)), _packageUpdate(std::move(update)), _packages(packages), _meta(std::move(meta)) {}

void CommonEventPackageFileController::StartDownload() {
    // The update goes first, since the answer for the current version may end the event and stop all its downloads.
    RequestUpdate();
    if (!_isDownloaded) RequestCurrent(false);
}

void CommonEventPackageFileController::StartDownloadUpdates(const std::optional<Package>& update) {
    if (update == _packageUpdate) return;
    if (_packageUpdate) {
        // The abort precedes the drop, since whoever hears UpdateDropped removes the file that
        // this request may still be fetching. The member is reassigned only afterwards, so the
        // reference passed on stays valid during the call.
        _packages->AbortDownloadPackage(*_packageUpdate, this);
        UpdateDropped(*_packageUpdate);
    }
    // The current file can't be its own update.
    _packageUpdate = update && update->IsSameFile(_package) ? std::nullopt : update;
    RequestUpdate();
}

void CommonEventPackageFileController::ForceRunLastAttempt() {
    if (!_isDownloaded) _packages->RequestForceLastAttempt(_package);
}

void CommonEventPackageFileController::StopDownload() {
    _packages->AbortDownloadPackage(_package, this);
    if (_packageUpdate) _packages->AbortDownloadPackage(*_packageUpdate, this);
}

void CommonEventPackageFileController::RestartDownload() {
    // A file that is already there keeps counting as finished, while a failed one becomes pending
    // again.
    _isDownloadRequestFinished = _isDownloaded;
    StopDownload();
    StartDownload();
}

void CommonEventPackageFileController::RemovePackage() {
    _packages->RemovePackage(_package);
    if (_packageUpdate) _packages->RemovePackageUpdate(*_packageUpdate);
}

void CommonEventPackageFileController::ReDownloadBrokenPackage(bool isOnNewSession) {
    _packages->AbortDownloadPackage(_package, this);
    _isDownloaded = false;
    // A fetch put off to the next session counts as finished in this one, so
    // IsAllDownloadRequestFinished doesn't wait for it.
    _isDownloadRequestFinished = isOnNewSession;
    _packages->RemovePackage(_package);
    RequestCurrent(isOnNewSession);
}

void CommonEventPackageFileController::RequestCurrent(bool isOnNewSession) {
    const auto onAttemptFailed = [this](PackageCallbackReason reason) { ProblemAttemptReceived(reason); };
    _packages->RequestDownloadPackage(
        _package, {.Owner = this,
                   .Meta = _meta,
                   .OnDone = WhileAlive(this, &CommonEventPackageFileController::OnDownloadCallback),
                   .OnAttemptFailed = WhileAlive(this, onAttemptFailed),
                   .IsOnNewSession = isOnNewSession});
}

void CommonEventPackageFileController::RequestUpdate() {
    if (!_packageUpdate || _packages->IsPackageUpdateDownloaded(*_packageUpdate)) return;
    _packages->RequestDownloadPackage(*_packageUpdate, {.Owner = this, .Meta = _meta, .UseColdUpdate = true});
}

void CommonEventPackageFileController::OnDownloadCallback(PackageCallbackReason reason) {
    // Both flags are set before an event is raised because listeners read them: validation skips a
    // file whose IsDownloaded is still false.
    _isDownloadRequestFinished = true;
    _isDownloaded = reason == PackageCallbackReason::Success;
    _isDownloaded ? DownloadFinished() : ProblemReceived(reason);
}

}  // namespace vellicor::events
