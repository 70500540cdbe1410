#pragma once

#include "engine/Object.h"
#include "liveops/goals/records/TodaysGoalsStateRecords.h"

namespace vellicor::goals {

struct TodaysGoalsCachedSyncDataWrapper;
struct TodaysGoalsParts;

// Makes the module's record for the cloud, and merges another device's: of the segment, each count of today, the secret
// level and the reward, the further one stays, but a goal that is reached stays reached. A record that comes before the
// module is ready waits in a file.
class TodaysGoalsSyncController : public Object {
public:
    explicit TodaysGoalsSyncController(const TodaysGoalsParts& parts);

    // While the module is not ready this returns the record that waits, if there is one.
    std::optional<TodaysGoalsSyncData> CreateSyncTodaysGoalsData() const;
    void SyncData(const TodaysGoalsSyncData& data, bool needSyncLevelProgress);
    void TrySyncCachedData();
    // Takes a record over without comparing anything. It is dropped if the module is not ready.
    void SetTodaysGoalsDataForMigration(const TodaysGoalsSyncData& data);

private:
    bool IsReady() const;
    float FirstGoalProgress() const;
    int ReachedGoals(const std::vector<TodaysGoalsTask>& tasks, int segmentIndex) const;
    void SyncDataLogic(const TodaysGoalsSyncData& data, bool needSyncLevelProgress);
    void SyncSegmentAndTasksData(const TodaysGoalsSyncData& data);
    void TakeSegment(const TodaysGoalsData& remote);
    void TakeDay(const TodaysGoalsSyncData& remote);

    const TodaysGoalsParts& _parts;
    std::shared_ptr<TodaysGoalsCachedSyncDataWrapper> _syncDataWrapper;
};

}  // namespace vellicor::goals
