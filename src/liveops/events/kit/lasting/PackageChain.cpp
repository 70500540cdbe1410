/*
 * Keeps one saved record of which package versions an event uses and which wait as updates, and
 * brings the store in line with it. SelectPackages settles the versions for this run. The chain
 * then goes from one download's callback to the next request, and ResourcesLoaded tells listeners
 * how it went. Updates are requested under an owner of their own, so that aborting one kind of
 * request leaves the other alone. Packages that leave the record are released through the
 * controller's processor.
 */
#include "liveops/events/kit/lasting/PackageChain.h"

#include "engine/Log.h"
#include "liveops/events/core/common/CommonEventPackagesInitialSelector.h"
#include "liveops/events/core/delivery/SubControllerPackages.h"
#include "liveops/events/kit/lasting/LastingController.h"

namespace vellicor::events {

SubControllerPackages& PackageChain::Store() const {
    return *_event.Controller().Core().Packages;
}

std::optional<PackageChain::Package> PackageChain::Current(EventPackageType type) const {
    return GetPackage(_record->PackagesCurrent, type);
}

// A type without a current package counts as not downloaded, so IsAllPackagesLoaded stays false
// until the record names all three types.
bool PackageChain::IsPackageDownloaded(EventPackageType type) const {
    const std::optional<Package> package = Current(type);
    return package && Store().IsPackageDownloaded(*package);
}

bool PackageChain::IsAllPackagesLoaded() const {
    using enum EventPackageType;
    return IsPackageDownloaded(Banner) && IsPackageDownloaded(Resources) && IsPackageDownloaded(Levels);
}

void PackageChain::SelectPackages() {
    const SelectedPackages selected = CommonEventPackagesInitialSelector::SelectPackages(
        _record->PackagesCurrent, _record->PackagesUpdate, _event.Config().Packages, Store());
    // Old packages are released even if both lists turn out unchanged below; only the save is
    // skipped then.
    for (const Package& old : selected.ToRemove) _event.Controller().Processor().ReleasePackage(_event.EventId(), old);
    if (selected.Current == _record->PackagesCurrent && selected.Updates == _record->PackagesUpdate) return;
    _record->PackagesCurrent = selected.Current;
    _record->PackagesUpdate = selected.Updates;
    _record.Save();
}

// ---- The chain ----

void PackageChain::Fetch(EventPackageType type, Step onDone) {
    const std::optional<Package> package = Current(type);
    // Here the chain stops without a word: onDone is not called and ResourcesLoaded is not raised.
    if (!package || _event.IsRemoved()) return;
    const bool mayBeCold = std::ranges::count(_event.LastingInfo().Chain.ColdUpdates, type) > 0;
    const auto done = [this, onDone](PackageCallbackReason reason) {
        // Keeps the event alive until the step returns, even if a handler lets go of it meanwhile.
        const std::shared_ptr<LastingEvent> held = Shared(&_event);
        (this->*onDone)(reason);
    };
    // A download that has failed may be minutes away from its next attempt, and a player may be waiting now.
    Store().AbortDownloadPackage(*package, this);
    Store().RequestDownloadPackage(*package,
                                   {.Owner = this,
                                    .Meta = _event.Report().Meta(),
                                    .OnDone = done,
                                    .UseColdUpdate = mayBeCold && Store().IsPackageDownloaded(*package, false)});
}

void PackageChain::DownloadBanner() {
    Fetch(EventPackageType::Banner, &PackageChain::OnBannerDownloaded);
}

void PackageChain::OnBannerDownloaded(PackageCallbackReason reason) {
    if (reason != PackageCallbackReason::Success) return;
    Contain([this] { _event.OnPackageArrived(EventPackageType::Banner); });  // the other packages are still to come
    DownloadResources();
}

void PackageChain::DownloadResources() {
    Fetch(EventPackageType::Resources, &PackageChain::OnResourcesDownloaded);
}

void PackageChain::OnResourcesDownloaded(PackageCallbackReason reason) {
    if (reason != PackageCallbackReason::Success) return ResourcesLoaded(reason);
    Contain([this] { _event.OnPackageArrived(EventPackageType::Resources); });
    // Must come before the fetch, which reads the current package from the record and would
    // otherwise request the old levels.
    if (_event.LastingInfo().Chain.SwapsLevelsAtOnce) TakeConfiguredLevels();
    Fetch(EventPackageType::Levels, &PackageChain::OnLevelsDownloaded);
}

void PackageChain::OnLevelsDownloaded(PackageCallbackReason reason) {
    // The reason is captured by reference, so a balance that cannot be set turns Success into
    // Error for the listeners below. The event offers itself even if the levels have failed.
    Contain([&] {  // a player may be waiting behind the loading screen
        const bool needsBalance = reason == PackageCallbackReason::Success && _event.HasStarted();
        if (needsBalance && !_event.TrySetBalance()) reason = PackageCallbackReason::Error;
        _event.OfferItself();
    });
    ResourcesLoaded(reason);
}

// Another version of the same package comes as an update instead, so that the event has its levels meanwhile.
void PackageChain::TakeConfiguredLevels() {
    const std::optional<Package> configured = GetPackage(_event.Config().Packages, EventPackageType::Levels);
    const auto current = std::ranges::find(_record->PackagesCurrent, EventPackageType::Levels, &Package::PackageType);
    // Only the ids are compared: with package 7 in use, a configured 7 returns here whatever else
    // differs, while a configured 8 is swapped in.
    if (!configured || current == _record->PackagesCurrent.end() || current->PackageId == configured->PackageId) return;
    const Package old = std::exchange(*current, *configured);
    // The configured package may already wait as an update; left there, it would stand in both
    // lists.
    std::erase(_record->PackagesUpdate, *configured);
    _record.Save();
    Store().AbortDownloadPackage(old, this);
    _event.Controller().Processor().ReleasePackage(_event.EventId(), old);
}

// ---- Updates ----

void PackageChain::DownloadUpdates() {
    bool isChanged = false;
    // The operator |= does not short-circuit, so a change in one type does not keep the later
    // types from being handled. One save then covers them all.
    for (EventPackageType type : EnumValues<EventPackageType>()) isChanged |= DownloadUpdate(type);
    if (isChanged) _record.Save();
}

bool PackageChain::DownloadUpdate(EventPackageType type) {
    std::optional<Package> wanted = GetPackage(_event.Config().Packages, type);
    // Nothing is wanted if the configuration names what is in use. With A in use and B pending, a
    // configuration that returns to A empties this, and B is dropped below.
    if (wanted == Current(type)) wanted.reset();
    const std::optional<Package> pending = GetPackage(_record->PackagesUpdate, type);
    if (pending != wanted) {
        if (pending) DropUpdate(*pending);
        if (wanted) _record->PackagesUpdate.push_back(*wanted);
    }
    // This is also reached when the record is unchanged, so an update recorded earlier but not yet
    // downloaded is requested again.
    if (wanted && !Store().IsPackageUpdateDownloaded(*wanted)) {
        Store().RequestDownloadPackage(*wanted,
                                       {.Owner = _updatesOwner, .Meta = _event.Report().Meta(), .UseColdUpdate = true});
    }
    // Both are local copies, so the comparison still holds after the record has been edited above.
    return pending != wanted;
}

void PackageChain::DropUpdate(const Package& update) {
    std::erase(_record->PackagesUpdate, update);
    Store().AbortDownloadPackage(update, _updatesOwner.get());
    const std::optional<Package> current = Current(update.PackageType);
    // The current version uses this very file, so releasing the update would take it away from the
    // running event.
    if (current && current->IsSameFile(update)) return;
    _event.Controller().Processor().ReleasePackage(_event.EventId(), update);
}

// ---- Removing ----

void PackageChain::RemovePackage(EventPackageType type) {
    // The record keeps its entry, which is how the next chain knows what to fetch. What was loaded
    // from the package is forgotten as well.
    if (const std::optional<Package> package = Current(type)) Store().RemovePackage(*package);
    _event.Content().Forget(type);
}

void PackageChain::Clear() {
    for (EventPackageList* list : {&_record->PackagesCurrent, &_record->PackagesUpdate}) {
        // The list is emptied first and the loop runs over what was taken out. Either owner may
        // have a request open for a package, so both are aborted before the release.
        for (const Package& package : std::exchange(*list, {})) {
            Store().AbortDownloadPackage(package, this);
            Store().AbortDownloadPackage(package, _updatesOwner.get());
            _event.Controller().Processor().ReleasePackage(_event.EventId(), package);
        }
    }
    _record.Remove();
}

}  // namespace vellicor::events
