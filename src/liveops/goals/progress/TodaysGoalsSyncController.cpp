/*
 * Exchanges the goals' state with a record from another device. An incoming record is merged at
 * once when the module is ready; otherwise it is parked in a file, from which TrySyncCachedData
 * later takes it through the same merge. The merge settles counts, segment and goals first, then
 * the level place and the reward index, and tells the event handler last. Migration goes another
 * way and overwrites instead of comparing. The live state belongs to the other controllers and is
 * changed in place through references.
 */
#include "liveops/goals/progress/TodaysGoalsSyncController.h"

#include <algorithm>

#include "liveops/goals/TodaysGoalsController.h"
#include "liveops/goals/progress/TodaysGoalsDataController.h"
#include "liveops/goals/progress/TodaysGoalsEventHandler.h"
#include "liveops/goals/progress/TodaysGoalsSegmentController.h"
#include "liveops/goals/records/TodaysGoalsFiles.h"
#include "liveops/goals/rewards/TodaysGoalsLevelsProvider.h"
#include "liveops/goals/rewards/TodaysGoalsRewardsFacade.h"

namespace vellicor::goals {

namespace {

// A record without these two parts can't be written. New ones never win a merge.
TodaysGoalsCachedSyncData ToPark(TodaysGoalsCachedSyncData cached) {
    if (!cached.SyncData.LevelsProviderData) cached.SyncData.LevelsProviderData.emplace();
    if (!cached.SyncData.RewardsProviderData) cached.SyncData.RewardsProviderData.emplace();
    return cached;
}

// The older place held at most one record, which becomes the single entry of the list. Without
// one, the list stays as it is.
void MigrateParkedRecord(TodaysGoalsCachedSyncDataContainer& record, IDataProvider& preferences) {
    const auto parked =
        preferences.GetValue<std::optional<TodaysGoalsCachedSyncData>>("TodaysGoalsControllerSync.Data");
    if (parked) record.CachedSyncData = {ToPark(*parked)};
}

// Tells whether the remote place should replace the local one. A tie returns false, so the local
// state stays.
bool IsFurtherInLevels(const TodaysGoalsLevelsProviderData& remote, const TodaysGoalsLevelsProviderData& local,
                       bool needSyncLevelProgress) {
    const auto remotePlace = std::pair(remote.ActualSequence, remote.ActualLevelIndex);
    const auto localPlace = std::pair(local.ActualSequence, local.ActualLevelIndex);
    // Nothing can be further at the same place once the level is completed here, so this comes
    // before even the loop flag.
    if (remotePlace == localPlace && local.IsLevelCompleted) return false;
    // A device that has looped is ahead whatever its place: looped at (1, 0) beats not looped at
    // (3, 5).
    if (remote.WasLooped != local.WasLooped) return remote.WasLooped;
    // Pairs compare the sequence first and then the level, so (2, 0) is further than (1, 7).
    if (remotePlace != localPlace) return remotePlace > localPlace;
    // Here both are at the same level and it isn't completed locally. Completed beats not
    // completed and started beats not started; progress within the level counts only if the caller
    // asks for it.
    return remote.IsLevelCompleted || (remote.IsLevelStarted && !local.IsLevelStarted) ||
           (needSyncLevelProgress && local.ActualProgress < remote.ActualProgress);
}

}  // namespace

// Only a reference to the parts is kept, so they must outlive this controller.
TodaysGoalsSyncController::TodaysGoalsSyncController(const TodaysGoalsParts& parts)
    : _parts(parts), _syncDataWrapper(TodaysGoalsCachedSyncDataWrapper::GetOrCreate(parts.Host)) {
    _syncDataWrapper->MigrateOnce(MigrateParkedRecord, parts.Host.MigrationDataProvider.Get());
}

bool TodaysGoalsSyncController::IsReady() const {
    return _parts.RewardsFacade->IsInitialized() && _parts.SegmentController->IsInitialized();
}

// The share of the first goal's target that is done, 0 without a task or a positive target. It
// isn't capped: a count of 3 gives 0.75 for a target of 4 and 1.5 for a target of 2.
float TodaysGoalsSyncController::FirstGoalProgress() const {
    const std::vector<TodaysGoalsTask>& tasks = _parts.SegmentController->ActualGoals().Tasks;
    const int target = tasks.empty() ? 0 : _parts.SegmentController->TargetOf(tasks[0].Id).value_or(0);
    if (target < 1) return 0;
    return static_cast<float>(_parts.DataController->Data().ActualModel.CountOf(tasks[0].Id)) / target;
}

std::optional<TodaysGoalsSyncData> TodaysGoalsSyncController::CreateSyncTodaysGoalsData() const {
    if (!TodaysGoalsController::IsInitialized() || !IsReady()) {
        // Handing back the parked record keeps its contents in what is sent out while they aren't
        // merged yet. Its flag for level progress is not part of the result.
        const auto& parked = _syncDataWrapper->Data()->CachedSyncData;
        return parked.empty() ? std::nullopt : std::optional(parked.front().SyncData);
    }
    return TodaysGoalsSyncData{_parts.DataController->Data(), _parts.LevelsProvider->Data(),
                               _parts.RewardsDataController->Data(), _parts.SegmentController->ActualGoals(),
                               FirstGoalProgress()};
}

void TodaysGoalsSyncController::SyncData(const TodaysGoalsSyncData& data, bool needSyncLevelProgress) {
    if (IsReady()) return SyncDataLogic(data, needSyncLevelProgress);
    // The list holds one record at most, so a later one replaces the one that waits. It is written
    // at once to outlast a restart.
    _syncDataWrapper->Data()->CachedSyncData = {ToPark({data, needSyncLevelProgress})};
    _syncDataWrapper->Write();
}

void TodaysGoalsSyncController::TrySyncCachedData() {
    if (!IsReady()) return;
    // Emptying the list first means that a parked record is merged once. The file is written only
    // after the merge.
    const auto parked = std::exchange(_syncDataWrapper->Data()->CachedSyncData, {});
    if (parked.empty()) return;
    SyncDataLogic(parked.front().SyncData, parked.front().IsNeedSyncLevelProgress);
    _syncDataWrapper->Write();
}

void TodaysGoalsSyncController::SyncDataLogic(const TodaysGoalsSyncData& data, bool needSyncLevelProgress) {
    TodaysGoalsAnalytics::SendSync();
    SyncSegmentAndTasksData(data);

    // The level packages may still be on their way, but the place among them must not be lost meanwhile.
    TodaysGoalsLevelsProvider& levels = *_parts.LevelsProvider;
    if (data.LevelsProviderData && IsFurtherInLevels(*data.LevelsProviderData, levels.Data(), needSyncLevelProgress)) {
        levels.SyncData(*data.LevelsProviderData);
    }
    TodaysGoalsRewardsDataController& rewards = *_parts.RewardsDataController;
    // An equal index keeps the local reward data.
    if (data.RewardsProviderData && rewards.Data().ActualRewardIndex < data.RewardsProviderData->ActualRewardIndex) {
        rewards.SyncData(*data.RewardsProviderData);
    }
    // Must stay last, so that the handler finds goals, levels and reward already merged.
    _parts.EventHandler->SyncData();
}

// Counts the tasks whose target in the given segment is met by the local counts. Passing another
// segment's index asks what would be reached there. A task for which that segment has no target is
// never reached.
int TodaysGoalsSyncController::ReachedGoals(const std::vector<TodaysGoalsTask>& tasks, int segmentIndex) const {
    const TodaysGoalsModel& counts = _parts.DataController->Data().ActualModel;
    return static_cast<int>(std::ranges::count_if(tasks, [&](const TodaysGoalsTask& task) {
        const std::optional<int> target = _parts.SegmentController->TargetOf(task.Id, segmentIndex);
        return target && counts.CountOf(task.Id) >= *target;
    }));
}

// Each device may have other goals for the same day, or other targets for the same goals. Whatever is taken over, no
// goal opens again that was reached today.
void TodaysGoalsSyncController::SyncSegmentAndTasksData(const TodaysGoalsSyncData& data) {
    TodaysGoalsData& local = _parts.DataController->Data();
    const TodaysGoalsActualTasks& own = _parts.SegmentController->ActualGoals();
    const TodaysGoalsActualTasks& others = data.ActualSegmentControllerTasks;
    const int othersSegment = data.Data.ActualSegmentIndex;
    // The counts of a device that is a day ahead would replace today's, and then be dropped as another day's.
    const bool isSameDay = others.Date == own.Date && data.Data.ActualDate == local.ActualDate;
    if (isSameDay) {
        // Taking the larger count, not the sum, lets the same record be merged twice without harm:
        // 3 here and 5 there give 5 both times. A kind not yet counted here starts at 0.
        for (const auto& [id, count] : data.Data.ActualModel.EventsData) {
            int& ownCount = local.ActualModel.EventsData[id];
            ownCount = std::max(ownCount, count);
        }
    }
    // Counted after the merge above, so both sides of the comparisons below use the same counts.
    const int reached = ReachedGoals(own.Tasks, local.ActualSegmentIndex);
    // The other goals must have strictly more reached: with 1 of its own and 2 of the others'
    // reached, this device switches; at 2 and 2 it keeps its own.
    if (isSameDay && reached < ReachedGoals(others.Tasks, othersSegment)) {
        TakeSegment(data.Data);
        // Has to follow TakeSegment, which chooses the goals again and could undo this.
        _parts.SegmentController->SyncActualTasks(others);
    } else if (local.ActualSegmentIndex < othersSegment && reached <= ReachedGoals(own.Tasks, othersSegment)) {
        // A higher segment is taken, even from another day, only if it closes no fewer of the own
        // goals. With a count of 12, moving from a target of 10 to one of 15 would reopen that
        // goal, so the segment stays.
        TakeSegment(data.Data);
    }
    _parts.DataController->SaveData();
}

// Copies the segment together with the activity and dates that go with it. The dates are corrected
// before the segment and goals are chosen again. Saving is left to the caller.
void TodaysGoalsSyncController::TakeSegment(const TodaysGoalsData& remote) {
    TodaysGoalsData& local = _parts.DataController->Data();
    local.ActivityDictionary = remote.ActivityDictionary;
    local.ModuleInstallDate = remote.ModuleInstallDate;
    local.CalculateSegmentDate = remote.CalculateSegmentDate;
    local.ActualSegmentIndex = remote.ActualSegmentIndex;
    _parts.DataController->CorrectDates();
    _parts.SegmentController->SyncActualSegment();
}

void TodaysGoalsSyncController::TakeDay(const TodaysGoalsSyncData& remote) {
    TodaysGoalsData& local = _parts.DataController->Data();
    // Replaces the counts instead of keeping the larger ones: 5 here and 3 there leave 3.
    local.ActualModel = remote.Data.ActualModel;
    local.ActualDate = remote.Data.ActualDate;
    _parts.SegmentController->SyncActualTasks(remote.ActualSegmentControllerTasks);
}

void TodaysGoalsSyncController::SetTodaysGoalsDataForMigration(const TodaysGoalsSyncData& data) {
    if (!_parts.LevelsProvider->IsInitialized() || !_parts.SegmentController->IsInitialized()) return;
    // The segment goes first because it chooses goals anew; TakeDay then puts the record's goals
    // in their place.
    TakeSegment(data.Data);
    TakeDay(data);
    _parts.DataController->SaveData();
    if (data.LevelsProviderData) _parts.LevelsProvider->SyncData(*data.LevelsProviderData);
    _parts.EventHandler->MigrateData();
}

}  // namespace vellicor::goals
