/*
 * Keeps the rewards record in a shared wrapper and writes it after a change. Data gives out the
 * record itself, so a caller may change other fields first and have SetRewardIndex save them
 * together with the index.
 */
#include "liveops/goals/rewards/TodaysGoalsRewardsDataController.h"

#include "liveops/goals/records/TodaysGoalsFiles.h"

namespace vellicor::goals {

TodaysGoalsRewardsDataController::TodaysGoalsRewardsDataController(const TodaysGoalsInitializationData& host)
    : _dataProvider(TodaysGoalsRewardsDataWrapper::GetOrCreate(host)) {
    _dataProvider->MigrateOnce("TodaysGoalsRewardsDataController.Data", host.MigrationDataProvider.Get());
}

TodaysGoalsRewardsProviderData& TodaysGoalsRewardsDataController::Data() const {
    return *_dataProvider->Data();
}

void TodaysGoalsRewardsDataController::SaveData() {
    _dataProvider->Write();
}

void TodaysGoalsRewardsDataController::SetRewardIndex(int index) {
    Data().ActualRewardIndex = index;
    SaveData();
}

void TodaysGoalsRewardsDataController::SyncData(const TodaysGoalsRewardsProviderData& record) {
    // The exchange puts the new record in place and returns the old one, whose IsMigrated is then
    // put back. A synced record thus can't change whether this one has been migrated.
    Data().IsMigrated = std::exchange(Data(), record).IsMigrated;
    SaveData();
}

}  // namespace vellicor::goals
