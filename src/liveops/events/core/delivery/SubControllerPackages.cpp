#include "liveops/events/core/delivery/SubControllerPackages.h"

#include "engine/Application.h"
#include "engine/MainThread.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "liveops/events/core/delivery/PackagesCachingController.h"
#include "liveops/events/core/delivery/PackagesDownloader.h"
#include "liveops/events/core/delivery/SubControllerNetwork.h"
#include "net/kiv/KivOnePassReaders.h"
#include "platform/app/IJexoAppController.h"
#include "platform/utils/IJexoUtils.h"

namespace vellicor::events {

namespace {

std::string CurrentFileOf(const MasterConfigEventPackage& package) {
    return PackagesUtils::GetPackagePathSave(CachedPackageMeta::Of(package));
}

void ReportUnreadable(const MasterConfigEventPackage& package, const std::string& subject, const std::string& error) {
    EventsCoreAnalytics::GameHandledExceptionInternal(PathFilesUtils::Downloadable().FullPath(CurrentFileOf(package)),
                                                      ExceptionReason::read_exception, subject, error);
}

}  // namespace

void SubControllerPackages::Initialize(Ref<SubControllerNetwork> network, platform::IJexoAppController& appController,
                                       Ref<platform::IJexoUtils> utils) {
    _utils = utils;
    _caching = std::make_shared<PackagesCachingController>();
    _caching->CurrentFileChanged.AddCall(this, [this](const CachedPackageMeta& package) {
        _openBundles.erase(PackagesUtils::GetPackagePathSave(package));
    });
    _caching->InitializeAndApplyUpdates();
    _downloader = std::make_shared<PackagesDownloader>(network, utils, _caching);
    _downloader->Initialize();
    appController.SessionStateChanged.Add(this, &SubControllerPackages::OnSessionStateChanged);
    // The old scene holds its assets until the frame ends. What they use of the shipped ones is released after them.
    App().GetScenes().Unloading.AddCall(this, [this](std::string) {
        App().GetMainThread().Post(WhileAlive(this, &SubControllerPackages::ReleaseUnusedAssets));
    });
}

void SubControllerPackages::OnSessionStateChanged(platform::JexoSessionState state) {
    if (state == platform::JexoSessionState::started) _downloader->OnSessionChanged();
}

// ---- The files ----

bool SubControllerPackages::IsPackageDownloaded(const Package& package, bool withVersionCheck) {
    return _caching->IsPackageDownloaded(CachedPackageMeta::Of(package), withVersionCheck);
}

bool SubControllerPackages::IsPackageUpdateDownloaded(const Package& package) const {
    const CachedPackageMeta version = CachedPackageMeta::Of(package);
    return _caching->IsPackageDownloaded(version, true) || _caching->IsUpdateWaiting(version);
}

int64_t SubControllerPackages::GetAvailableDiskMemoryBytes() const {
    return _utils->GetAvailableDiskMemoryBytes();
}

void SubControllerPackages::RequestDownloadPackage(const Package& package, PackageDownload download) {
    if (!IsPackageDownloaded(package)) return _downloader->Download(package, std::move(download));
    if (download.OnDone) download.OnDone(PackageCallbackReason::Success);
}

void SubControllerPackages::RequestForceLastAttempt(const Package& package) {
    _downloader->ForceRunLastAttempt(package);
}

void SubControllerPackages::AbortDownloadPackage(const Package& package, const Object* owner) {
    _downloader->AbortDownload(package, owner);
}

void SubControllerPackages::RemovePackage(const Package& package) {
    _caching->Remove(CachedPackageMeta::Of(package));
}

void SubControllerPackages::RemovePackageUpdate(const Package& package) {
    _caching->RemoveUpdate(CachedPackageMeta::Of(package));
}

// ---- Bundles ----

std::shared_ptr<Bundle> SubControllerPackages::GetBundle(const Package& package, uint32_t eventId) {
    const std::string path = CurrentFileOf(package);
    if (const auto open = _openBundles.find(path); open != _openBundles.end()) return open->second;
    const PathFilesUtils files = PathFilesUtils::Downloadable();
    if (!files.IsFileExists(path)) return nullptr;
    try {
        return _openBundles[path] = App().GetAssets().Open(files.FullPath(path));
    } catch (const AssetError& error) {
        ReportUnreadable(package, PackagesUtils::Subject(CachedPackageMeta::Of(package), eventId), error.what());
        return nullptr;
    }
}

std::shared_ptr<Object> SubControllerPackages::GetBundleResource(const ClassInfo& type, const Package& package,
                                                                 uint32_t eventId, const std::string& name) {
    const std::shared_ptr<Bundle> bundle = GetBundle(package, eventId);
    if (!bundle) return nullptr;
    const std::vector<std::string> names = name.empty() ? bundle->NamesOf(type) : std::vector{name};
    if (names.empty() || !bundle->HasOf(type, names.front())) return nullptr;
    try {
        return bundle->GetOf(type, names.front());
    } catch (const AssetError& error) {
        ReportUnreadable(package, PackagesUtils::Subject(CachedPackageMeta::Of(package), eventId), error.what());
        return nullptr;
    }
}

bool SubControllerPackages::TryCheckBundleResourcesExists(const Package& package, uint32_t eventId,
                                                          std::map<std::string, bool>& resources) {
    const std::shared_ptr<Bundle> bundle = GetBundle(package, eventId);
    if (!bundle) return false;
    for (auto& [name, exists] : resources) exists = bundle->Has<Asset>(name) || bundle->HasFile(name);
    return true;
}

void SubControllerPackages::ReleaseUnusedAssets() {
    for (const auto& [path, bundle] : _openBundles) bundle->ReleaseUnreferenced();
}

// ---- Kiv packages ----

std::optional<storage::Bytes> SubControllerPackages::GetKivResourceBytes(const Package& package,
                                                                         net::KivKey resource) const {
    const PathFilesUtils files = PathFilesUtils::Downloadable();
    const std::string path = CurrentFileOf(package);
    if (!files.IsFileExists(path)) return std::nullopt;
    storage::Bytes bytes;
    net::KivFailMessage failure;
    if (net::OptimizedSingleResourceKivPackageParser::TryGetBytes(files.FullPath(path), resource, bytes, failure)) {
        return bytes;
    }
    if (failure.Reason != net::KivFailReason::ResourceNotFound) {
        ReportUnreadable(package, PackagesUtils::Subject(CachedPackageMeta::Of(package)), failure.GetAsStringMessage());
    }
    return std::nullopt;
}

std::string SubControllerPackages::GetKivResourceString(const Package& package, net::KivKey resource) const {
    const storage::Bytes bytes = GetKivResourceBytes(package, resource).value_or(storage::Bytes());
    return {bytes.begin(), bytes.end()};
}

}  // namespace vellicor::events
