/*
 * Sorts an event's packages into those used now, those fetched for the next start and those to
 * remove, one configured type at a time. SelectPackages looks up the stored version and update of
 * the type, and PackageSelection appends its decision to Result. What decides is whether a file is
 * downloaded and has the configured PackageId. Stored packages of types that the configuration
 * lacks appear in none of the lists.
 */
#include "liveops/events/core/common/CommonEventPackagesInitialSelector.h"

#include <algorithm>
#include <optional>

#include "liveops/events/core/delivery/SubControllerPackages.h"

namespace vellicor::events {

namespace {

class PackageSelection {
public:
    using Package = MasterConfigEventPackage;

    explicit PackageSelection(SubControllerPackages& packages) : _packages(packages) {}

    SelectedPackages Result;

    void KeepStored(const std::optional<Package>& current, const std::optional<Package>& update) {
        if (current) Use(*current);
        // The stored update goes even if there is no current version, and then the type gets no
        // package.
        Drop(update);
    }

    void ApplyPackageUpdate(std::optional<Package> current, const std::optional<Package>& update,
                            const Package& config) {
        if (!current) return Use(config);
        const bool isUpdateInPlace = update && update->PackageId == config.PackageId && IsDownloaded(*update);
        if (*current == config) {
            // The service has gone back to a version that the update has replaced in the meantime.
            if (!IsDownloaded(config) && isUpdateInPlace) return Use(*update, config);
            DropUnless(update, config);
            return Use(config);
        }
        if (update != config) {
            // With current 1, a downloaded update 2 and configuration 3, all of one PackageId, 2
            // becomes current and 1 is dropped; the check below then keeps 2 in use until 3 is
            // there. If 2 isn't downloaded, it is dropped and 1 remains the candidate.
            DropUnless(isUpdateInPlace ? std::exchange(current, update) : update, config);
        }
        if (!IsDownloaded(config) && current->PackageId == config.PackageId && IsDownloaded(*current)) {
            return Use(*current, config);
        }
        // Either the configured file is downloaded, so a finished update takes over here, or the
        // stored version can't stand in for it.
        DropUnless(current, config);
        Use(config);
    }

private:
    bool IsDownloaded(const Package& package) { return _packages.IsPackageDownloaded(package); }

    void Use(const Package& current, const std::optional<Package>& update = {}) {
        Result.Current.push_back(current);
        if (update) Result.Updates.push_back(*update);
    }

    // Records that differ may still name the same file, and dropping one would then remove the
    // kept file too.
    void DropUnless(const std::optional<Package>& package, const Package& kept) {
        if (package && !package->IsSameFile(kept)) Drop(package);
    }

    void Drop(const std::optional<Package>& package) {
        if (package) Result.ToRemove.push_back(*package);
    }

    SubControllerPackages& _packages;
};

}  // namespace

SelectedPackages CommonEventPackagesInitialSelector::SelectPackages(
    const EventPackageList& currentPackages, const EventPackageList& updatePackages,
    const EventPackageList& configPackages, SubControllerPackages& packages,
    const std::vector<EventPackageType>& ignorePackageTypes) {
    PackageSelection selection(packages);
    for (const MasterConfigEventPackage& config : configPackages) {
        if (GetPackage(selection.Result.Current, config.PackageType)) continue;  // the first of a type counts
        const auto current = GetPackage(currentPackages, config.PackageType);
        const auto update = GetPackage(updatePackages, config.PackageType);
        if (std::ranges::count(ignorePackageTypes, config.PackageType) > 0) {
            selection.KeepStored(current, update);
        } else {
            selection.ApplyPackageUpdate(current, update, config);
        }
    }
    return selection.Result;
}

}  // namespace vellicor::events
