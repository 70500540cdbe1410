#pragma once

#include <string>

#include "engine/Event.h"
#include "liveops/events/core/delivery/PathFilesUtils.h"
#include "liveops/events/core/records/CoreRecords.h"

namespace vellicor::events {

// The names of packages: their files within the download root, and their subjects in reports.
struct PackagesUtils {
    static std::string GetPackagePathSave(const CachedPackageMeta& package);  // the current file, whatever its version
    static std::string GetPackagePathUpdate(const CachedPackageMeta& package);  // where this version is downloaded to
    static std::string Subject(const CachedPackageMeta& package);
    static std::string Subject(const CachedPackageMeta& package, uint32_t eventId);
};

// The registry of the packages on the device: which version each current file holds, and which newer versions wait for
// the next start. It has at most one current entry for a type and id.
class PackagesCachingController : public Object {
public:
    using Package = CachedPackageMeta;
    static constexpr const char* FileName = "packages";

    Event<const Package&> CurrentFileChanged;  // it was replaced or deleted

    // Reads the registry, and puts the waiting versions in place.
    void InitializeAndApplyUpdates();

    bool IsPackageDownloaded(const Package& package, bool withVersionCheck);  // forgets an entry whose file is gone
    bool IsUpdateWaiting(const Package& package) const;

    // These take over a good download. The first reports a failure. The second can't fail: it returns true if the version
    // waits, and false if it is in place already, since there was no other.
    bool AddToRegistry(const Package& package, uint32_t eventId);
    bool AddToUpdate(const Package& package);

    void Remove(const Package& package);        // if exactly this version is current
    void RemoveUpdate(const Package& package);  // if exactly this version is current or waiting

private:
    void ReadData();
    void SaveData() const;
    bool PutInPlace(const Package& package, std::string* error = nullptr);
    void Forget(const Package& anyVersion);

    PathFilesUtils _files = PathFilesUtils::Downloadable();
    PackagesCachingControllerData _data;
};

}  // namespace vellicor::events
