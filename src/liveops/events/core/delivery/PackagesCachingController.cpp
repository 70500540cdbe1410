/*
 * Keeps a registry of the package versions that are in place, and moves downloaded files from the
 * update directory to their final path. InitializeAndApplyUpdates comes first: it reads the saved
 * registry and applies the updates that were left waiting. After that a finished download goes
 * either through AddToRegistry, which replaces the current version at once, or through
 * AddToUpdate, which leaves that version alone until the next start. PutInPlace and Forget change
 * the registry only in memory, so their callers save it.
 */
#include "liveops/events/core/delivery/PackagesCachingController.h"

#include <fmt/format.h>

#include <algorithm>

#include "liveops/events/core/EventsCoreAnalytics.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::events {

namespace {

constexpr const char* UpdateDirectory = "packages-update";

std::string TypeAndId(const CachedPackageMeta& package) {
    return fmt::format("{}_{}", static_cast<uint32_t>(package.PackageType), package.PackageId);
}

void ReportAboutRegistry(ExceptionReason reason, const std::string& message) {
    EventsCoreAnalytics::GameHandledExceptionInternal(PackagesCachingController::FileName, reason, "packages_registry",
                                                      message);
}

// The result refers to the argument and must not outlive it.
auto AnyVersionOf(const CachedPackageMeta& package) {
    return [&package](const CachedPackageMeta& entry) { return entry.IsVersionOf(package); };
}

}  // namespace

// The path has no version, so a package has one file in place, while downloads of several versions
// can lie side by side. Type 2, id 15, version 3 moves from "packages-update/2_15_3" to
// "packages-save/2_15".
std::string PackagesUtils::GetPackagePathSave(const CachedPackageMeta& package) {
    return "packages-save/" + TypeAndId(package);
}

std::string PackagesUtils::GetPackagePathUpdate(const CachedPackageMeta& package) {
    return fmt::format("{}/{}_{}", UpdateDirectory, TypeAndId(package), package.PackageVersion);
}

std::string PackagesUtils::Subject(const CachedPackageMeta& package) {
    return "package_" + TypeAndId(package);
}

std::string PackagesUtils::Subject(const CachedPackageMeta& package, uint32_t eventId) {
    return fmt::format("package_{}_{}", eventId, TypeAndId(package));
}

void PackagesCachingController::InitializeAndApplyUpdates() {
    ReadData();
    const std::vector<Package> updates = std::exchange(_data.ToUpdate, {});
    // An update that can't be moved is given up: it has left the list, and its file goes with the
    // directory below. The moves must therefore come before that removal.
    for (const Package& update : updates) PutInPlace(update);
    if (!updates.empty()) SaveData();
    // Whatever is still there was left by a download that the end of the game interrupted.
    _files.TryRemoveDirectory(UpdateDirectory);
}

void PackagesCachingController::ReadData() {
    const std::optional<storage::Bytes> bytes = _files.TryGetFileBytes(FileName);
    if (!bytes) return;
    std::string error;
    std::shared_ptr<PackagesCachingControllerData> read;
    if (!storage::JexoSerializer::TryDeserialize(*bytes, read, &error)) {
        // The registry stays empty, so every package counts as not downloaded.
        return ReportAboutRegistry(ExceptionReason::parse_error, error);
    }
    _data.ToUpdate = std::move(read->ToUpdate);
    // Older versions of the game listed every version that they had ever put in place.
    for (const Package& entry : read->Registry) {
        const auto known = std::ranges::find_if(_data.Registry, AnyVersionOf(entry));
        if (known == _data.Registry.end()) {
            _data.Registry.push_back(entry);
        } else {
            // Entries of one package with versions 3, 5 and 4 end as a single entry with 5.
            known->PackageVersion = std::max(known->PackageVersion, entry.PackageVersion);
        }
    }
}

void PackagesCachingController::SaveData() const {
    std::string error;
    storage::Bytes bytes;
    if (!storage::JexoSerializer::TrySerialize(_data, bytes, &error) || !_files.TrySaveFile(FileName, bytes, &error)) {
        ReportAboutRegistry(ExceptionReason::write_exception, error);
    }
}

// Without the version check any version in place will do. If the file of a listed package is gone,
// the entry is dropped and the registry saved, so this query can write.
bool PackagesCachingController::IsPackageDownloaded(const Package& package, bool withVersionCheck) {
    const auto entry = std::ranges::find_if(_data.Registry, AnyVersionOf(package));
    if (entry == _data.Registry.end() || (withVersionCheck && *entry != package)) return false;
    if (_files.IsFileExists(PackagesUtils::GetPackagePathSave(package))) return true;
    Forget(package);
    SaveData();
    return false;
}

bool PackagesCachingController::IsUpdateWaiting(const Package& package) const {
    return std::ranges::count(_data.ToUpdate, package) > 0 &&
           _files.IsFileExists(PackagesUtils::GetPackagePathUpdate(package));
}

bool PackagesCachingController::AddToRegistry(const Package& package, uint32_t eventId) {
    std::string error;
    if (!PutInPlace(package, &error)) {
        EventsCoreAnalytics::GameHandledExceptionInternal(PackagesUtils::GetPackagePathUpdate(package),
                                                          ExceptionReason::write_exception,
                                                          PackagesUtils::Subject(package, eventId), error);
        return false;
    }
    SaveData();
    return true;
}

bool PackagesCachingController::AddToUpdate(const Package& package) {
    // With no version in place there is nothing to protect, so the package is moved at once. It
    // waits if some version is there or the move fails.
    const bool waits = IsPackageDownloaded(package, false) || !PutInPlace(package);
    if (waits) {
        // Listed once and at the end, so that among several waiting versions the one added last is
        // also applied last.
        std::erase(_data.ToUpdate, package);
        _data.ToUpdate.push_back(package);
    }
    SaveData();
    return waits;
}

void PackagesCachingController::Remove(const Package& package) {
    // The file in place carries no version in its path, so without this check the file of another
    // version would be deleted.
    if (!IsPackageDownloaded(package, true)) return;
    _files.TryRemoveFile(PackagesUtils::GetPackagePathSave(package));
    Forget(package);
    SaveData();
}

// Takes the version away wherever it is: in place, waiting, or both.
void PackagesCachingController::RemoveUpdate(const Package& package) {
    Remove(package);
    if (std::erase(_data.ToUpdate, package) == 0) return;
    _files.TryRemoveFile(PackagesUtils::GetPackagePathUpdate(package));
    SaveData();
}

bool PackagesCachingController::PutInPlace(const Package& package, std::string* error) {
    const std::string downloaded = PackagesUtils::GetPackagePathUpdate(package);
    if (!_files.IsFileExists(downloaded)) {
        if (error) *error = "file for move not exists";
        return false;
    }
    // The registry changes only after the move has succeeded. On failure it still describes the
    // earlier file.
    if (!_files.TryMove(downloaded, PackagesUtils::GetPackagePathSave(package), error)) return false;
    Forget(package);
    _data.Registry.push_back(package);
    return true;
}

void PackagesCachingController::Forget(const Package& anyVersion) {
    // The argument must not be an element of the registry itself, since erasing shifts the
    // elements while they are compared with it.
    std::erase_if(_data.Registry, AnyVersionOf(anyVersion));
    // Raised even if no entry was found. During PutInPlace the new file is already there, but its
    // entry is added only after the handlers return.
    CurrentFileChanged(anyVersion);
}

}  // namespace vellicor::events
