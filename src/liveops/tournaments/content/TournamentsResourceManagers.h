#pragma once

#include "engine/Routine.h"
#include "engine/assets/Bundle.h"
#include "liveops/tournaments/records/TournamentsFiles.h"

namespace vellicor::tournaments {

class TournamentsBundleData;
class TournamentsController;

// Downloads bundles, and lists those that lie in the resource cache so that a new version of the game can drop them.
class TournamentsResourceManager : public Object {
public:
    explicit TournamentsResourceManager(TournamentsController& controller);

    void DownloadResource(const std::string& resourceId, const std::string& tournamentName,
                          std::function<void(const storage::Bytes&)> success, Action fail);
    void UnloadBroltResource(const std::string& resourceId);  // drops the cached copy

private:
    void InvalidateResourcesFromOldVersion();

    TournamentsController& _controller;
    std::shared_ptr<CachedResourcesDataWrapper> _dataWrapper;
};

// Holds the open bundle.
class TournamentsAbResourceManager : public Object {
public:
    static constexpr const char* DefaultBundleResourceName = "TournamentsBundleData";
    using Opened = std::function<void(std::shared_ptr<TournamentsBundleData> root)>;

    ~TournamentsAbResourceManager() override { _loading.Stop(); }

    // Replaces the open bundle, and calls back in the next frame. The root is null if the bytes are no such bundle.
    void LoadBundleData(storage::Bytes bytes, Opened onDone);
    // Cancels a load without a callback. What was loaded from the bundle stays with its holders.
    void UnloadData();

    template <class T>
    std::shared_ptr<T> LoadResource(const std::string& name) const {
        return _bundleData && !name.empty() ? _bundleData->AssetSource::Find<T>(name) : nullptr;
    }

private:
    Routine Load(storage::Bytes bytes, Opened onDone);
    void UnloadBundle();

    std::shared_ptr<Bundle> _bundleData;
    RoutineHandle _loading;
};

}  // namespace vellicor::tournaments
