#pragma once

#include <functional>

#include "levels/assets/DownloadQueue.h"
#include "levels/assets/ILevelAssets.h"
#include "levels/model/LevelFailure.h"
#include "savedata/records/AssetsManagerDataContainer.h"

namespace vellicor::engine {
class Node;
}

namespace vellicor::levels {

class MainModel;
class Orvil;

// The ids of the levels that are on the device, and of those that are to go.
class AssetsManagerDataController
    : public savedata::StoredDataController<savedata::AssetsManagerDataContainer, savedata::AssetsManagerDataWrapper> {
public:
    explicit AssetsManagerDataController(savedata::SaveDataStorage& storage) : StoredDataController(storage) {}

    bool IsLevelDownloaded(int id) { return Data().IsLevelDownloaded(id); }
    std::vector<int> GetDownloadedLevelsCopy() { return Data().DownloadedLevelIds; }
    std::vector<int> GetLevelsToRemoveCopy() { return Data().ToRemoveLevelIds; }
    void AddDownloadedLevel(int id);
    void AddLevelToRemove(int id);
    void RemoveLevel(int id);  // from both
};

// Keeps the right levels on the device. Providers say which ones should be there; it downloads them one after another,
// deletes what nobody needs any more, and loads the content of a level that is to be played.
class AssetsManager : public ILevelAssets {
public:
    using LevelLoaded = std::function<void(std::shared_ptr<Node> levelObject)>;
    using LevelFailed = std::function<void(const LevelFailure& failure)>;

    explicit AssetsManager(savedata::SaveDataStorage& storage)
        : _data(std::make_shared<AssetsManagerDataController>(storage)) {}
    void Init(Ref<MainModel> mainModel, Ref<Orvil> orvil);

    void AddProvider(std::shared_ptr<ILevelDownloadProvider> provider);
    void RemoveProvider(const std::shared_ptr<ILevelDownloadProvider>& provider);

    // Brings what is on the device up to date with what the providers want.
    void PreloadLevels();
    bool IsLevelDownloaded(int orvilId) const { return _data->IsLevelDownloaded(orvilId); }

    // For playing; one of the two callbacks runs. An exception from the completion counts as a failure too.
    void LoadLevelAsync(std::shared_ptr<LevelModel> level, bool isAddToDownloaded, LevelLoaded onComplete,
                        LevelFailed onFailed);

    void DeleteLevelDelayed(LevelModel& completedLevel) override;
    void AddLevelIdToRemove(int orvilId) { _data->AddLevelToRemove(orvilId); }
    // With every change of scene: a level that was played and doesn't come again goes once the player is in the menu.
    void ReleaseAndRemoveCurrentLevel(std::string sceneName);
    void RemoveDownloadedLevel(int orvilId);  // unless a provider keeps it
    void TryToForceRemoveCachedLevel(int orvilId);

private:
    std::vector<DownloadLevelRequest> CollectWantedLevels() const;
    void CollectRequiredLevels(const std::vector<DownloadLevelRequest>& wanted);
    void RemoveObsoleteLevels(const std::vector<DownloadLevelRequest>& wanted);
    void StartNextDownload();
    void Download(const DownloadLevelData& level);
    void OnDownloaded(int orvilId, double startTime);

    std::shared_ptr<AssetsManagerDataController> _data;
    std::vector<std::shared_ptr<ILevelDownloadProvider>> _providers;
    DownloadQueue _queue;
    std::optional<int> _downloading;  // the level on its way
    Ref<MainModel> _mainModel;
    Ref<Orvil> _orvil;
    bool _isInitialized = false;
};

}  // namespace vellicor::levels
