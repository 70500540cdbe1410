#pragma once

#include "liveops/goals/TodaysGoalsInitializationData.h"
#include "liveops/goals/records/TodaysGoalsStateRecords.h"

namespace vellicor::goals {

class TodaysGoalsTimeController;
struct TodaysGoalsLevelsDataWrapper;

// Holds the player's place among the secret levels. Nothing but SaveData writes it.
class TodaysGoalsLevelsDataProvider {
public:
    TodaysGoalsLevelsDataProvider(const TodaysGoalsInitializationData& host,
                                  Ref<TodaysGoalsTimeController> timeController);

    TodaysGoalsLevelsProviderData& Data() const;
    void SetData(const TodaysGoalsLevelsProviderData& record);
    void SaveData();

    bool IsLevelDateToday() const;
    bool IsTodayLevelStarted() const { return IsLevelDateToday() && Data().IsLevelStarted; }
    bool IsActualLevelCompleted() const { return IsLevelDateToday() && Data().IsLevelCompleted; }
    float GetActualLevelProgress() const { return IsLevelDateToday() ? Data().ActualProgress : 0; }
    bool HasLevelsToPlay(int count) const;

    void StartLevel();
    bool TrySetProgress(float progress);  // only of today's level
    // Goes to the start of a package. A level that was completed today stays today's reward.
    void BeginPackage(int sequence);

private:
    Ref<TodaysGoalsTimeController> _timeController;
    std::shared_ptr<TodaysGoalsLevelsDataWrapper> _dataProvider;
};

}  // namespace vellicor::goals
