#pragma once

#include <optional>

#include "engine/Event.h"
#include "liveops/events/core/delivery/PackageDownload.h"
#include "liveops/events/kit/EventRecordFile.h"
#include "liveops/events/kit/lasting/LastingRecords.h"

namespace vellicor::events {

class LastingEvent;
class SubControllerPackages;

// Downloads the packages of a lasting event one after the other: banner, resources, levels. A step that fails ends the
// chain; the framework tries that download again with the next session, and the chain then goes on from there.
class PackageChain : public Object {
public:
    using Package = MasterConfigEventPackage;

    PackageChain(LastingEvent& event, EventRecordFile<LastingPackagesData> record)
        : _event(event), _record(std::move(record)) {}

    // Is raised when the chain has come to its end, or has failed after the banner. A bad balance counts as an Error.
    Event<PackageCallbackReason> ResourcesLoaded;

    const EventRecordFile<LastingPackagesData>& Record() const { return _record; }

    void SelectPackages();  // decides which versions are used in this run
    void DownloadBanner();
    void DownloadResources();
    void DownloadUpdates();  // fetches the packages of a changed configuration, for the next start
    void Clear();            // deletes all packages and the record

    std::optional<Package> Current(EventPackageType type) const;
    bool IsPackageDownloaded(EventPackageType type) const;  // in exactly the version that is in use
    bool IsAllPackagesLoaded() const;
    // Deletes a package that has turned out to be broken, so that the next chain fetches it again.
    void RemovePackage(EventPackageType type);

private:
    using Step = void (PackageChain::*)(PackageCallbackReason);

    SubControllerPackages& Store() const;
    void Fetch(EventPackageType type, Step onDone);
    void OnBannerDownloaded(PackageCallbackReason reason);
    void OnResourcesDownloaded(PackageCallbackReason reason);
    void OnLevelsDownloaded(PackageCallbackReason reason);
    void TakeConfiguredLevels();
    bool DownloadUpdate(EventPackageType type);  // returns whether the record has changed
    void DropUpdate(const Package& update);

    LastingEvent& _event;
    const EventRecordFile<LastingPackagesData> _record;
    // An update may have the same file as the current version, and must not take the place of the chain's request.
    const std::shared_ptr<Object> _updatesOwner = std::make_shared<Object>();
};

}  // namespace vellicor::events
