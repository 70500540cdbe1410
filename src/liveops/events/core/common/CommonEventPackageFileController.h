#pragma once

#include <optional>

#include "engine/Event.h"
#include "liveops/events/core/delivery/PackageDownload.h"
#include "liveops/events/core/records/MasterConfig.h"

namespace vellicor::events {

class SubControllerPackages;

// Downloads one package of an event: the version that the event uses now, and silently a newer one for the next start.
class CommonEventPackageFileController : public Object {
public:
    using Package = MasterConfigEventPackage;

    CommonEventPackageFileController(Package package, std::optional<Package> update,
                                     Ref<SubControllerPackages> packages, AnalyticsEventMeta meta);

    // These are about the current version only.
    Event<> DownloadFinished;
    Event<PackageCallbackReason> ProblemReceived;
    Event<PackageCallbackReason> ProblemAttemptReceived;
    // Whoever hears this deletes the file of the update, which others may use.
    Event<const Package&> UpdateDropped;

    const Package& MainPackage() const { return _package; }
    bool IsDownloadRequestFinished() const { return _isDownloadRequestFinished; }
    bool IsDownloaded() const { return _isDownloaded; }

    void StartDownload();
    void StartDownloadUpdates(const std::optional<Package>& update);  // replaces or drops the pending update
    void ForceRunLastAttempt();
    void StopDownload();
    void RestartDownload();
    void RemovePackage();  // both versions
    // Deletes a file that failed its validation, and fetches it again, now or in the next session.
    void ReDownloadBrokenPackage(bool isOnNewSession);

private:
    void RequestCurrent(bool isOnNewSession);
    void RequestUpdate();
    void OnDownloadCallback(PackageCallbackReason reason);

    const Package _package;
    std::optional<Package> _packageUpdate;
    Ref<SubControllerPackages> _packages;
    AnalyticsEventMeta _meta;
    bool _isDownloadRequestFinished = false, _isDownloaded = false;
};

}  // namespace vellicor::events
