/*
 * Gives the host a single entry point to the module. Queries are forwarded to the parts, events of
 * the parts are passed on, and cloud records go to the sync controller. When the levels provider,
 * the segment controller or the rewards provider reports that it is initialised, cached cloud data
 * is tried again before the host is told.
 */
#include "liveops/goals/TodaysGoalsPublicApi.h"

#include "liveops/goals/TodaysGoalsNotificationController.h"
#include "liveops/goals/TodaysGoalsParts.h"
#include "liveops/goals/content/TodaysGoalsCacheManager.h"
#include "liveops/goals/content/TodaysGoalsKivResourcesManager.h"
#include "liveops/goals/content/TodaysGoalsResourcesManager.h"
#include "liveops/goals/progress/TodaysGoalsSegmentController.h"
#include "liveops/goals/progress/TodaysGoalsSyncController.h"
#include "liveops/goals/rewards/TodaysGoalsLevelsProvider.h"
#include "liveops/goals/rewards/TodaysGoalsRewardsProvider.h"

namespace vellicor::goals {

// This class and the notification controller keep references to the record, not copies, so it must
// outlive them. The root ensures that by declaring its parts before this object, which is then
// destroyed first.
TodaysGoalsPublicApi::TodaysGoalsPublicApi(const TodaysGoalsParts& parts)
    : _parts(parts),
      _notificationController(std::make_shared<TodaysGoalsNotificationController>(parts)),
      _syncController(std::make_shared<TodaysGoalsSyncController>(parts)) {}

void TodaysGoalsPublicApi::Subscribe() {
    _parts.CacheManager->LevelPackageSaved.Add(this, &TodaysGoalsPublicApi::OnLevelPackageSaved);
    _parts.LevelsProvider->OnInitialized.Add(this, &TodaysGoalsPublicApi::OnLevelProviderInitialized);
    _parts.SegmentController->OnInitialized.Add(this, &TodaysGoalsPublicApi::OnSegmentControllerInitialized);
    _parts.RewardsProvider->OnInitialized.Add(this, &TodaysGoalsPublicApi::OnRewardsProviderInitialized);
}

// The saved package needn't be the one in use, so the host gets both facts: if package 4 arrives
// while 3 is in use, it receives the content of 4 and the sequence 3.
void TodaysGoalsPublicApi::OnLevelPackageSaved(int sequence) {
    ActualPackDownloaded(_parts.ResourcesManager->Packages().Find(sequence),
                         _parts.LevelsProvider->ActualPackageSequence());
}

// The sync attempt comes first, so that the host's listeners see the state that it leaves behind.
// The two handlers below keep the same order.
void TodaysGoalsPublicApi::OnLevelProviderInitialized() {
    _syncController->TrySyncCachedData();
    LevelProviderInitialized();
}

void TodaysGoalsPublicApi::OnRewardsProviderInitialized() {
    _syncController->TrySyncCachedData();
    RewardsProviderInitialized();
}

void TodaysGoalsPublicApi::OnSegmentControllerInitialized() {
    _syncController->TrySyncCachedData();
    SegmentControllerInitialized();
}

int TodaysGoalsPublicApi::ActualSegmentIndex() const {
    return _parts.SegmentController->ActualSegmentIndex();
}

bool TodaysGoalsPublicApi::IsLevelProviderInitialized() const {
    return _parts.LevelsProvider->IsInitialized();
}

bool TodaysGoalsPublicApi::IsRewardsProviderInitialized() const {
    return _parts.RewardsProvider->IsInitialized();
}

bool TodaysGoalsPublicApi::IsSegmentControllerInitialized() const {
    return _parts.SegmentController->IsInitialized();
}

std::vector<TodaysGoalsNotification> TodaysGoalsPublicApi::GetNotifications() const {
    return _notificationController->GetNotifications();
}

// Needs both a known package and its presence in the cache, so it is false until the levels
// provider is initialised.
bool TodaysGoalsPublicApi::IsActualPackDownloaded() const {
    const auto package = GetActualPackageContentModel();
    return package && _parts.CacheManager->IsPackageExist(package->Sequence);
}

std::optional<TodaysGoalsBackendContent> TodaysGoalsPublicApi::GetActualPackageContentModel() const {
    return IsLevelProviderInitialized() ? _parts.LevelsProvider->GetActualPackageData() : std::nullopt;
}

// Yields an empty id until the levels provider is initialised, so callers have to expect one.
std::string TodaysGoalsPublicApi::GetPackId(int sequence) const {
    return IsLevelProviderInitialized() ? _parts.LevelsProvider->GetPackageId(sequence) : "";
}

// Uses a static reader, so the given ids are enough and no provider has to be initialised.
std::string TodaysGoalsPublicApi::GetResourceString(const std::string& packId, const std::string& fileName) const {
    return TodaysGoalsKivResourcesManager::GetResourceString(packId, fileName);
}

std::optional<storage::Bytes> TodaysGoalsPublicApi::GetResourceBytes(const std::string& packId,
                                                                     const std::string& assetName) const {
    return TodaysGoalsKivResourcesManager::GetResourceBytes(packId, assetName);
}

// Static, so it has no parts to draw on and the caller must pass the storage.
void TodaysGoalsPublicApi::ClearCacheManagerData(storage::LocalStorage& localStorage) {
    TodaysGoalsCacheManager::RemoveCachedData(localStorage);
}

std::optional<TodaysGoalsSyncData> TodaysGoalsPublicApi::GetTodaysGoalsData() const {
    return _syncController->CreateSyncTodaysGoalsData();
}

void TodaysGoalsPublicApi::SyncData(const TodaysGoalsSyncData& data, bool needSyncLevelProgress) {
    _syncController->SyncData(data, needSyncLevelProgress);
}

void TodaysGoalsPublicApi::SetTodaysGoalsDataForMigration(const TodaysGoalsSyncData& data) {
    _syncController->SetTodaysGoalsDataForMigration(data);
}

}  // namespace vellicor::goals
