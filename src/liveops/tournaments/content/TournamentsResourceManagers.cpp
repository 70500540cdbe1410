/*
 * Fetches bundles as bytes and opens one of them at a time. A fetched id goes into a saved list,
 * and the constructor checks that list against the app version, so ids cached under another
 * version are invalidated before the first download. Opening runs as a routine that starts a frame
 * later and hands the bundle's root to the callback. The two halves share no state: the caller
 * carries the bytes from one to the other.
 */
#include "liveops/tournaments/content/TournamentsResourceManagers.h"

#include "core/threading/RoutineManager.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "liveops/tournaments/TournamentsAnalytics.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/content/TournamentsBundleData.h"
#include "liveops/tournaments/server/AppInfoProvider.h"
#include "net/brolt/ResourcesProvider.h"

namespace vellicor::tournaments {

// ---- Downloads ----

TournamentsResourceManager::TournamentsResourceManager(TournamentsController& controller)
    : _controller(controller), _dataWrapper(CachedResourcesDataWrapper::Create(*controller.Data.LocalStorage)) {
    InvalidateResourcesFromOldVersion();
}

void TournamentsResourceManager::InvalidateResourcesFromOldVersion() {
    // The exchange empties the list while its ids are invalidated. The new version is saved
    // together with the empty list, so the next start with the same version returns early and
    // keeps its cache.
    CachedResourcesData& cached = *_dataWrapper->Data();
    if (cached.CachedAppVersion == AppInfoProvider::AppVersion()) return;
    for (const std::string& resourceId : std::exchange(cached.CachedResources, {})) {
        _controller.Data.ResourcesProvider->InvalidateResource(resourceId);
    }
    cached.CachedAppVersion = AppInfoProvider::AppVersion();
    _dataWrapper->Write();
}

void TournamentsResourceManager::DownloadResource(const std::string& resourceId, const std::string& tournamentName,
                                                  std::function<void(const storage::Bytes&)> success, Action fail) {
    // An empty id fails at once, within this call, and no download error is reported to analytics.
    if (resourceId.empty()) return fail();
    const auto onSuccess = [this, resourceId, success](const storage::Bytes& bytes) {
        // The id is saved before the bytes are passed on, so if `success` unloads the resource,
        // the removal comes last and stands.
        _dataWrapper->Add(resourceId);
        _dataWrapper->Write();
        success(bytes);
    };
    const auto onFailed = [tournamentName, fail] {
        TournamentsAnalytics::DownLoadError(tournamentName, "");
        fail();
    };
    _controller.Data.ResourcesProvider->GetResourceAsBytesArray(
        resourceId, {.OnSuccess = WhileAlive(this, onSuccess), .OnFailed = WhileAlive(this, onFailed)});
}

void TournamentsResourceManager::UnloadBroltResource(const std::string& resourceId) {
    if (resourceId.empty()) return;
    _controller.Data.ResourcesProvider->InvalidateResource(resourceId);
    _dataWrapper->Remove(resourceId);
    _dataWrapper->Write();
}

// ---- The open bundle ----

void TournamentsAbResourceManager::LoadBundleData(storage::Bytes bytes, Opened onDone) {
    // Stops a load still under way, whose callback then never comes, and closes the open bundle.
    UnloadData();
    _loading = RoutineManager::Instance()->StartCor(Load(std::move(bytes), std::move(onDone)));
}

// The work waits for a frame of its own, since the one that brought the server's answer is busy enough.
Routine TournamentsAbResourceManager::Load(storage::Bytes bytes, Opened onDone) {
    co_await NextFrame();
    std::shared_ptr<TournamentsBundleData> root;
    try {
        _bundleData = App().GetAssets().OpenBytes({bytes.begin(), bytes.end()}, "tournament");
        root = _bundleData->Get<TournamentsBundleData>(DefaultBundleResourceName);
    } catch (const AssetError& error) {
        LogWarning(std::string("The tournament's bundle can't be opened: ") + error.what());
        // If the bytes opened but the root lookup threw, the bundle is already held and has to be
        // closed here. The root stays null, which tells the callback of the failure.
        UnloadBundle();
    }
    // Cleared before the callback, so that a callback which starts another load doesn't stop the
    // routine it is running in.
    _loading = {};
    onDone(root);
}

void TournamentsAbResourceManager::UnloadData() {
    std::exchange(_loading, {}).Stop();
    UnloadBundle();
}

void TournamentsAbResourceManager::UnloadBundle() {
    if (_bundleData) std::exchange(_bundleData, nullptr)->Unload(false);
}

}  // namespace vellicor::tournaments
