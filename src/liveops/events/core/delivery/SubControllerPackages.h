#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/assets/Bundle.h"
#include "liveops/events/core/delivery/PackageDownload.h"
#include "liveops/events/core/records/MasterConfig.h"
#include "net/kiv/KivStream.h"
#include "storage/Bytes.h"

namespace vellicor::platform {
class IJexoAppController;
class IJexoUtils;
enum class JexoSessionState : int32_t;
}  // namespace vellicor::platform

namespace vellicor::events {

class PackagesCachingController;
class PackagesDownloader;
class SubControllerNetwork;

// Downloads, keeps and reads the packages of events; the event types never touch these files themselves. The device
// holds one current file for each type and id of a package, and maybe a newer version that waits for the next start.
class SubControllerPackages : public Object {
public:
    using Package = MasterConfigEventPackage;

    // Puts the waiting versions in place, and asks for the list of content servers.
    void Initialize(Ref<SubControllerNetwork> network, platform::IJexoAppController& appController,
                    Ref<platform::IJexoUtils> utils);

    bool IsPackageDownloaded(const Package& package, bool withVersionCheck = true);
    bool IsPackageUpdateDownloaded(const Package& package) const;  // this version is current or waiting
    int64_t GetAvailableDiskMemoryBytes() const;

    // If this version is in place already, OnDone is called before the request returns.
    void RequestDownloadPackage(const Package& package, PackageDownload download);
    void RequestForceLastAttempt(const Package& package);  // a download that waits for a retry tries once more, now
    void AbortDownloadPackage(const Package& package, const Object* owner);

    // These remove exactly this version: the first if it is current, the second also if it is waiting.
    void RemovePackage(const Package& package);
    void RemovePackageUpdate(const Package& package);

    // ---- Reading the current file, whatever its version. What is damaged is reported, and counts as missing. ----

    // The bundle stays open until its file changes, so that its assets share their textures; those that nobody holds are
    // freed at each change of scene. Returns null if there is no bundle.
    std::shared_ptr<Bundle> GetBundle(const Package& package, uint32_t eventId);

    // Returns the asset of this name, or the first one of its class if the name is empty; null if there is none.
    template <class T>
    std::shared_ptr<T> GetBundleResource(const Package& package, uint32_t eventId, const std::string& name = {}) {
        const std::shared_ptr<Object> asset = GetBundleResource(ClassOf<T>(), package, eventId, name);
        return asset ? std::shared_ptr<T>(asset, static_cast<T*>(asset.get())) : nullptr;
    }
    std::shared_ptr<Object> GetBundleResource(const ClassInfo& type, const Package& package, uint32_t eventId,
                                              const std::string& name);

    // Says for each name in the map whether the bundle has such an asset. Returns false if there is no bundle.
    bool TryCheckBundleResourcesExists(const Package& package, uint32_t eventId,
                                       std::map<std::string, bool>& resources);

    std::optional<storage::Bytes> GetKivResourceBytes(const Package& package, net::KivKey resource) const;
    std::string GetKivResourceString(const Package& package, net::KivKey resource) const;  // empty if it is missing

private:
    void OnSessionStateChanged(platform::JexoSessionState state);
    void ReleaseUnusedAssets();

    std::shared_ptr<PackagesCachingController> _caching;
    std::shared_ptr<PackagesDownloader> _downloader;
    Ref<platform::IJexoUtils> _utils;
    std::map<std::string, std::shared_ptr<Bundle>> _openBundles;  // by the path of the current file
};

}  // namespace vellicor::events
