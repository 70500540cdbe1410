#pragma once

#include "engine/Event.h"
#include "liveops/goals/TodaysGoalsNotification.h"
#include "liveops/goals/records/TodaysGoalsStateRecords.h"
#include "storage/Bytes.h"

namespace vellicor::storage {
class LocalStorage;
}

namespace vellicor::goals {

class TodaysGoalsNotificationController;
class TodaysGoalsSyncController;
struct TodaysGoalsParts;

// What the host may ask of the module.
class TodaysGoalsPublicApi : public Object {
public:
    explicit TodaysGoalsPublicApi(const TodaysGoalsParts& parts);
    void Subscribe();  // called by the root

    // A level package has arrived. The content is empty if the list in use doesn't have that package.
    Event<const std::optional<TodaysGoalsBackendContent>& /*content*/, int /*actualSequence*/> ActualPackDownloaded;
    Event<> LevelProviderInitialized, SegmentControllerInitialized, RewardsProviderInitialized;

    int ActualSegmentIndex() const;  // -1 until there is one
    bool IsLevelProviderInitialized() const;
    bool IsRewardsProviderInitialized() const;
    bool IsSegmentControllerInitialized() const;
    std::vector<TodaysGoalsNotification> GetNotifications() const;

    // ---- Packages of secret levels. A package's id is the path of its file. ----

    bool IsActualPackDownloaded() const;
    std::optional<TodaysGoalsBackendContent> GetActualPackageContentModel() const;
    std::string GetPackId(int sequence) const;
    std::string GetResourceString(const std::string& packId, const std::string& fileName) const;
    std::optional<storage::Bytes> GetResourceBytes(const std::string& packId, const std::string& assetName) const;
    // Deletes all downloads and what is known about them. It works without a controller.
    static void ClearCacheManagerData(storage::LocalStorage& localStorage);

    // ---- The cloud ----

    std::optional<TodaysGoalsSyncData> GetTodaysGoalsData() const;  // empty while there is nothing to upload
    void SyncData(const TodaysGoalsSyncData& data, bool needSyncLevelProgress);
    void SetTodaysGoalsDataForMigration(const TodaysGoalsSyncData& data);

private:
    void OnLevelPackageSaved(int sequence);
    void OnLevelProviderInitialized();
    void OnRewardsProviderInitialized();
    void OnSegmentControllerInitialized();

    const TodaysGoalsParts& _parts;
    std::shared_ptr<TodaysGoalsNotificationController> _notificationController;
    std::shared_ptr<TodaysGoalsSyncController> _syncController;
};

}  // namespace vellicor::goals
