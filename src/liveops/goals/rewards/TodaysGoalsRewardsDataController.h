/*
 * Gives access to a single rewards record, which callers may change directly through Data, but
 * must then save.
 */
#pragma once

#include "liveops/goals/TodaysGoalsInitializationData.h"
#include "liveops/goals/records/TodaysGoalsStateRecords.h"

namespace vellicor::goals {

// A forward declaration is enough, because a shared_ptr member doesn't need the full type here.
struct TodaysGoalsRewardsDataWrapper;

// Remembers which reward was collected last, and when.
class TodaysGoalsRewardsDataController : public Object {
public:
    explicit TodaysGoalsRewardsDataController(const TodaysGoalsInitializationData& host);

    TodaysGoalsRewardsProviderData& Data() const;
    void SaveData();
    // These save.
    void SetRewardIndex(int index);
    void SyncData(const TodaysGoalsRewardsProviderData& record);

private:
    std::shared_ptr<TodaysGoalsRewardsDataWrapper> _dataProvider;
};

}  // namespace vellicor::goals
