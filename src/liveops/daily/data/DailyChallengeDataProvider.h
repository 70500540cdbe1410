#pragma once

#include "liveops/daily/data/DailyChallengeRecords.h"
#include "storage/local/DataWrapper.h"

namespace vellicor::storage {
class LocalStorage;
}

namespace vellicor::daily {

class DailyChallengeSettings;

// The module's two folders and its three record files.
class DailyChallengeDataProvider {
public:
    // The settings are needed only to create a new player's progress.
    DailyChallengeDataProvider(storage::LocalStorage& localStorage, std::shared_ptr<DailyChallengeSettings> settings);

    static std::string CacheSavesPath();      // holds the progress
    static std::string CacheResourcesPath();  // holds the packs, their index and the catalogue
    static std::string PackPath(uint32_t fileId);

    // Each runs at every start until it has succeeded once.
    void MigrateDataTo330();
    void MigrateDataTo341();

    std::shared_ptr<storage::LazyDataWrapper<DailyChallengeModuleDataModel>> ModuleDataWrapper;
    std::shared_ptr<storage::LazyDataWrapper<DailyChallengeBackendDataModel>> BackendDataWrapper;
    std::shared_ptr<storage::LazyDataWrapper<DailyChallengeCacheManagerDataModel>> CacheManagerDataWrapper;
};

}  // namespace vellicor::daily
