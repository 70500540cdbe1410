#pragma once

#include <functional>
#include <optional>

#include "savedata/records/LevelsDataContainer.h"

namespace vellicor::savedata {

// The stored progress of the levels that the player is in the middle of. What changes is written at once.
class LevelsDataProvider : public Object {
public:
    explicit LevelsDataProvider(SaveDataStorage& storage) : _wrapper(LevelsDataWrapper::Create(storage)) {}

    LevelsDataContainer& DataContainer() { return *_wrapper->Data(); }

    // Regular levels by their id.
    bool TryGetLevelData(int levelId, std::shared_ptr<LevelDataModel>& model);
    void SaveLevelData(const std::shared_ptr<LevelDataModel>& model);
    void ClearLevelData(int levelId);
    std::vector<int> GetInProgressLevelIds();

    // Bonus levels by their place in the gallery, where another level may have come since.
    bool TryGetAdditionalLevelDataModel(int indexInScroll, int orvilId, std::shared_ptr<LevelDataModel>& model);
    void UpdateAdditionalLevelDataModel(int indexInScroll, const std::shared_ptr<LevelDataModel>& model);
    void ClearAdditionalLevelData(int indexInScroll);

    // When the player last matched a piece of a level, in seconds of the local clock.
    bool TryGetLastProgressDateByOrvilId(int orvilId, uint32_t& date);
    void UpdateLastProgressDateByOrvilId(int orvilId);

    int GetAllLevelsInProgressCount();
    int TotalCompletedLevelsCount() { return DataContainer().TotalCompletedLevelsCount; }
    void SetTotalCompletedLevelsCount(int count);
    void ClearAllData();
    void SaveIfMissing() { _wrapper->WriteIfMissing(); }

    storage::Bytes GetSyncBytes() { return _wrapper->GetBytes(); }
    void UpdateLevelsDataContainer(std::shared_ptr<LevelsDataContainer> received);

    // Takes over what another device has begun or finished since. Begun bonus levels that the gallery has no longer go.
    using BonusLevelAt = std::function<std::optional<int>(int indexInScroll)>;
    void Merge(LevelsDataContainer received, const BonusLevelAt& bonusLevelAt);

private:
    using Levels = LevelsDataContainer::Levels;
    static bool TryGet(const Levels& levels, int key, std::shared_ptr<LevelDataModel>& model);
    void Clear(Levels& levels, int key);

    std::shared_ptr<LevelsDataWrapper> _wrapper;
};

}  // namespace vellicor::savedata
