#pragma once

#include "engine/Event.h"
#include "savedata/records/BoostersDataContainer.h"

namespace vellicor::platform {
class IConfigController;
}

namespace vellicor::savedata {

// The player's boosters, of which the hint alone is counted in practice, and how often they were used in each level.
class BoostersDataProvider : public Object {
public:
    explicit BoostersDataProvider(SaveDataStorage& storage) : _wrapper(BoostersDataWrapper::Create(storage)) {}

    Event<BoosterType, int, const std::string&> OnBoosterAdded;         // how many, and why
    Event<BoosterType, int, int, const std::string&> OnBoosterRemoved;  // how many, how many are left, and why

    BoostersDataContainer& Data() { return *_wrapper->Data(); }
    void SaveDataContainer() { _wrapper->Write(); }

    // A player who never had a booster starts with some hints.
    void AddDefaultBoostersIfNeeded(platform::IConfigController& config);
    void AddBoosterCount(BoosterType boosterType, int value, const std::string& reason);
    void SetBoosterValue(BoosterType boosterType, int value);
    void RemoveBooster(BoosterType boosterType, int value);  // down to 0
    int GetBoosterCount(BoosterType boosterType);

    void IncreaseBoosterUsageCounter(int levelId, BoosterType boosterType);
    void RemoveBoosterUsageCounterData(int levelId);
    BoosterCounts GetBoostersUsage(int levelId);

    int TotalCompletedLevelsCount() { return Data().TotalCompletedLevelsCount; }
    void SetTotalCompletedLevelsCount(int count);

    storage::Bytes GetSyncBytes() { return _wrapper->GetBytes(); }
    void UpdateBoostersDataContainer(std::shared_ptr<BoostersDataContainer> received);

private:
    std::shared_ptr<BoostersDataWrapper> _wrapper;
};

}  // namespace vellicor::savedata
