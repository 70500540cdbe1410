/*
 * Builds the objects behind cloud sync and decides which game records travel and in what order.
 * The constructor creates the local bookkeeping, the cloud destination and the manager, which
 * share one another's instances, and listens for save files that had to be started anew. Init then
 * registers the providers, migrates old bookkeeping if needed and starts the manager. A lost file
 * is translated into the key of its record, which is how the cloud learns what to fetch again.
 */
#include "liveops/adapters/sync/SyncDataWrapper.h"

#include <filesystem>
#include <map>

#include "app/migration/InstallVersionController.h"
#include "app/sound/SoundManager.h"
#include "core/di/IContext.h"
#include "core/utils/ApplicationUtils.h"
#include "levels/history/LevelCompleteHistory.h"
#include "liveops/adapters/goals/TodaysGoalsWrapper.h"
#include "liveops/adapters/sync/SyncAwardsProvider.h"
#include "liveops/adapters/sync/SyncDcProvider.h"
#include "liveops/adapters/sync/SyncProgressModels.h"
#include "liveops/adapters/sync/SyncProviderBase.h"
#include "liveops/adapters/sync/SyncTodaysGoalsProvider.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/awards/Constants.h"
#include "liveops/daily/Constants.h"
#include "liveops/daily/DailyChallengeController.h"
#include "liveops/daily/data/DailyChallengeDataProvider.h"
#include "liveops/events/kit/EventRecordFile.h"
#include "liveops/events/postcard/PostcardType.h"
#include "liveops/goals/records/TodaysGoalsFiles.h"
#include "platform/app/IJexoAppController.h"
#include "platform/config/IConfigController.h"
#include "savedata/player/PlayerData.h"
#include "savedata/sync/SyncDataManager.h"
#include "savedata/sync/cloud/GooglePlayWrapper.h"
#include "savedata/sync/cloud/SyncDestinationManagerCloud.h"
#include "storage/local/RecordsBegunAnew.h"

namespace vellicor::adapters {

using savedata::PlayerData;

namespace {

// Passes the bytes to an owner that encodes and merges its record itself, whatever version they have.
template <class Owner>
class SyncOwnerProvider : public savedata::ISyncDataProvider {
public:
    SyncOwnerProvider(std::string dataKey, int16_t dataVersion, Ref<Owner> owner)
        : _dataKey(std::move(dataKey)), _version(dataVersion), _owner(std::move(owner)) {}

    std::string DataKey() const override { return _dataKey; }
    int16_t DataVersion() const override { return _version; }
    storage::Bytes GetData() override { return _owner->GetSyncData(); }
    // The version isn't passed on, so the owner has nothing but the bytes to tell the format by.
    // An empty view is handed over as well.
    void SetData(storage::ByteView bytes, bool, int16_t, std::string&) override { _owner->SetSyncData(bytes); }

private:
    std::string _dataKey;
    int16_t _version;
    Ref<Owner> _owner;
};

using SyncInstallVersionProvider = SyncOwnerProvider<app::InstallVersionController>;
using SyncHistoryProvider = SyncOwnerProvider<levels::LevelCompleteHistory>;
using SyncLevelsProvider = SyncProviderBinaryBaseGeneric<SyncLevelsModel, Ref<PlayerData>>;
using SyncAdditionalLevelsProvider = SyncProviderBinaryBaseGeneric<SyncAdditionalLevelsModel, Ref<PlayerData>>;
using SyncBoostersProvider = SyncProviderBinaryBaseGeneric<SyncBoostersModel, Ref<PlayerData>>;
using SyncPlayerDataProvider = SyncProviderBinaryBaseGeneric<SyncPlayerDataModel, SyncPlayerDataModelInit>;

// The files whose loss would leave a provider with less than the cloud has. A folder stands for all other files in it.
struct SyncedFile {
    // Has to equal the key under which the record is synced, for example "levels_data" here and in
    // AddProviders. With another spelling, a loss would be reported for a record that nobody
    // syncs.
    const char* DataKey;
    bool IsAlwaysThere = true;  // otherwise it is written once there is something to keep
};

// Several files may share a key, as the three of the goals do with "tg_data": losing one of them
// is enough to report the whole record. Paths are compared element by element without looking at
// the disk, so a file must be reported under the same directories as are used here.
std::map<std::filesystem::path, SyncedFile> SyncedFiles() {
    const std::filesystem::path saves = ApplicationUtils::SaveDirectory();
    const std::filesystem::path awards = ApplicationUtils::OpsResources() + "/" + awards::Constants::PackageId;
    const std::filesystem::path daily = daily::DailyChallengeDataProvider::CacheSavesPath();
    const std::filesystem::path goals = goals::TodaysGoalsFile::Directory();
    const std::filesystem::path postcards =
        ApplicationUtils::OpsSaveDirectory() + "/" + postcard::PostcardType().Type.ModuleDirectory;
    // An exact entry wins over its folder, because the search starts with the full path. The
    // common postcard file is thus found as always there, while other files in that folder fall
    // back to the folder's entry, which is optional.
    return {{saves / savedata::InstallVersionDataWrapper::FileName, {"InstallVersionSyncData"}},
            {awards / awards::Constants::ModuleSaveFileName, {"awards_data"}},
            {daily / daily::Constants::ModuleDataFile, {"dc_data"}},
            {goals / goals::TodaysGoalsCommonDataProvider::File.Name, {"tg_data"}},
            {goals / goals::TodaysGoalsLevelsDataWrapper::File.Name, {"tg_data"}},
            {goals / goals::TodaysGoalsRewardsDataWrapper::File.Name, {"tg_data"}},
            {postcards, {"postcard", false}},
            {postcards / events::RecordPlace::Common(events::EventTypeIds::PostcardId).Path, {"postcard"}},
            {saves / savedata::HistoryDataWrapper::FileName, {"HistorySyncData", false}},
            {saves / savedata::LevelsDataWrapper::FileName, {"levels_data"}},
            {saves / savedata::AdditionalLevelsDataWrapper::FileName, {"additional_levels_data_v2"}},
            {saves / savedata::BoostersDataWrapper::FileName, {"boosters_data"}},
            {saves / savedata::SyncPlayerDataWrapper::FileName, {"sync_player_data"}}};
}

// Connects the notices about restarted records with the cloud destination. The table is built
// once, here, so the directories must be known by now; later notices search that same copy.
void FetchAgainWhatIsLost(savedata::SyncDestinationManagerCloud& cloud) {
    // The search climbs from the reported path to its parents until an entry fits: postcards/a/b
    // becomes postcards/a and then postcards, which is in the table. The test for a relative part
    // ends the climb at the root, whose parent is the root itself and would keep the loop running
    // forever.
    auto onBegunAnew = [&cloud, files = SyncedFiles()](std::filesystem::path path, bool hadFiles) {
        while (!files.contains(path) && path.has_relative_path()) path = path.parent_path();
        const auto file = files.find(path);
        // A path without an entry is ignored. An optional file is reported only if hadFiles is
        // true, since otherwise it may simply never have been written. A file that is always there
        // is reported in both cases: its absence alone means that something is gone.
        if (file != files.end() && (hadFiles || file->second.IsAlwaysThere)) cloud.OnRecordLost(file->second.DataKey);
    };
    // The callback holds a plain reference to the cloud, hence the tie to its lifetime. Moving it
    // in avoids a second copy of the table.
    storage::RecordsBegunAnew::Listen(WhileAlive(&cloud, std::move(onBegunAnew)));
}

}  // namespace

// _preferences is declared before _localData, which dereferences it during construction; swapping
// the two declarations would read a pointer that isn't set yet.
SyncDataWrapper::SyncDataWrapper(IContext& services, const savedata::SyncCloudSettings& settings)
    : _preferences(services.GetInstance<IDataProvider>()),
      _localData(std::make_shared<savedata::SyncDataManagerLocalData>(*_preferences)) {
    const auto appController = services.GetInstance<platform::IJexoAppController>();
    const auto config = services.GetInstance<platform::IConfigController>();
    _cloud = std::make_shared<savedata::SyncDestinationManagerCloud>(config, appController, settings, _localData,
                                                                     std::make_shared<savedata::GooglePlayWrapper>());
    // Listening starts before the manager is built and before Init adds the providers, so a loss
    // noticed between construction and Init already reaches the cloud.
    FetchAgainWhatIsLost(*_cloud);
    // The manager gets the same _localData as the cloud, so both work on one set of bookkeeping.
    // The cloud is its single destination.
    _manager = std::make_shared<savedata::SyncDataManager>(
        appController, savedata::SyncDataManager::Destinations{_cloud}, _localData, config);
}

// The manager is initialised last, when its providers are complete and any old bookkeeping has
// been taken over from the preferences. Initialised earlier, it would start without them.
void SyncDataWrapper::Init(IContext& services) {
    AddProviders(services);
    if (_localData->IsNeedToMigrateLocalData()) _cloud->MigrateLocalData(*_preferences);
    _manager->Initialize();
}

// The player record stays last: it raises the total by which the records before it are compared. The begun levels are
// merged into the gallery that their bonus levels belong to, so that comes first. The records of the live modules belong
// between the install version and the history.
void SyncDataWrapper::AddProviders(IContext& services) {
    // One player object serves the four progress providers. What an earlier record changes in it
    // is therefore visible to the later ones, which is why their order matters.
    const auto player = services.GetInstance<PlayerData>();
    const SyncPlayerDataModelInit playerInit{player, services.GetInstance<app::SoundManager>(),
                                             services.GetInstance<platform::IConfigController>()};
    // The array fixes the order in which the manager receives the providers, so a new record has
    // to be inserted at its proper place rather than appended. The number beside a key is the
    // version that the provider declares for its data. The awards, the daily challenge and the
    // goals name no key here, as their providers take just the module they serve.
    const std::shared_ptr<savedata::ISyncDataProvider> providers[] = {
        std::make_shared<SyncInstallVersionProvider>("InstallVersionSyncData", 0,
                                                     services.GetInstance<app::InstallVersionController>()),
        std::make_shared<SyncAwardsProvider>(services.GetInstance<awards::AwardsManager>()),
        std::make_shared<SyncDcProvider>(services.GetInstance<daily::DailyChallengeController>()->Sync()),
        std::make_shared<SyncTodaysGoalsProvider>(services.GetInstance<TodaysGoalsWrapper>()),
        std::make_shared<SyncHistoryProvider>("HistorySyncData", 0,
                                              services.GetInstance<levels::LevelCompleteHistory>()),
        std::make_shared<SyncAdditionalLevelsProvider>("additional_levels_data_v2", 1, player),
        std::make_shared<SyncLevelsProvider>("levels_data", 1, player),
        std::make_shared<SyncBoostersProvider>("boosters_data", 1, player),
        std::make_shared<SyncPlayerDataProvider>("sync_player_data", 1, playerInit),
    };
    for (const auto& provider : providers) _manager->AddSyncDataProvider(provider);
}

}  // namespace vellicor::adapters
