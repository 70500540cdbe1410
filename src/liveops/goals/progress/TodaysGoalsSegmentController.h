#pragma once

#include "liveops/goals/TodaysGoalsInitializationData.h"
#include "liveops/goals/progress/TodaysGoalsBalanceContent.h"
#include "liveops/goals/records/TodaysGoalsStateRecords.h"

namespace vellicor::goals {

class TodaysGoalsDataController;
class TodaysGoalsTimeController;
struct TodaysGoalsSegmentDataWrapper;

// Chooses the day's three goals. Their kinds follow from the day of the month, and their targets from the player's
// segment, which follows from the levels that the player completes in a day.
class TodaysGoalsSegmentController : public Object {
public:
    TodaysGoalsSegmentController(const TodaysGoalsInitializationData& host,
                                 Ref<TodaysGoalsTimeController> timeController,
                                 Ref<TodaysGoalsDataController> dataController,
                                 Ref<TodaysGoalsResourcesManager> resourcesManager);
    void Initialize();

    bool IsInitialized() const { return _isInitialized; }  // once a balance has been read
    Event<> OnInitialized;
    Event<> OnDebugSegmentChanged;  // for a tester's tool that sets the segment

    // It has no tasks on a day for which the balance lacks something.
    const TodaysGoalsActualTasks& ActualGoals() const;
    const TodaysGoalsSegment* ActualSegment() const;  // may return null
    int ActualSegmentIndex() const;                   // -1 without a segment
    std::optional<int> TargetOf(const std::string& goalId) const { return TargetOf(goalId, ActualSegmentIndex()); }
    std::optional<int> TargetOf(const std::string& goalId, int segmentIndex) const;
    const TodaysGoalsServerSettings& ServerSettings() const { return _content.Settings; }
    const TodaysGoalsRewardsContentModel* RewardsContentModel() const { return _content.Rewards.get(); }
    int RecalculationCountKey() const;

    // These choose the segment and the goals again after the records were changed from outside.
    void SyncActualSegment() { DateChanged(); }
    void SyncActualTasks(const TodaysGoalsActualTasks& tasksForSync);

private:
    void LoadData();
    void DateChanged();

    void SelectActualSegment();
    void ChangeSegment(int index);
    int GetSegmentForFirstWeek() const;
    int GetSegment() const;
    int SegmentForActivity(int levels, int days) const;

    void SelectActualGoals();
    bool HasGoalsOfToday() const;
    bool ArePlayable(const std::vector<TodaysGoalsTask>& tasks) const;
    std::vector<TodaysGoalsTask> TasksOfToday();
    bool IsGoalAvailable(const std::string& id) const;
    std::optional<TodaysGoalsTask> SelectAltTaskFor(const TodaysGoalsTask& mainTask) const;
    void SaveActualTasks(TodaysGoalsActualTasks tasks);

    Ref<ITodaysGoalsChecker> _checker;
    Ref<TodaysGoalsTimeController> _timeController;
    Ref<TodaysGoalsDataController> _dataController;
    Ref<TodaysGoalsResourcesManager> _resourcesManager;
    std::shared_ptr<TodaysGoalsSegmentDataWrapper> _dataProvider;
    TodaysGoalsBalanceContent _content;
    uint32_t _reportedDay = 0;  // the last one that had no goals
    bool _isInitialized = false;
};

}  // namespace vellicor::goals
