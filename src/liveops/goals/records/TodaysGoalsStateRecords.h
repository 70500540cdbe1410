#pragma once

#include "liveops/goals/records/TodaysGoalsContentRecords.h"

// The player's state. Dates are day numbers of TodaysGoalsTimeController. Older versions kept these records as JSON in
// the preferences; IsMigrated says that this device has taken that copy over.
namespace vellicor::goals {

struct TodaysGoalsAnalyticsModel {
    uint32_t BannerShowSendingDate = 0;  // the last day on which the goals were reported as shown
    uint32_t BannerTaskGetTime = 0;      // the moment of that report; the binary record lacks it

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsAnalyticsModel>(ClassId(21));
        fields("BannerShowSendingDate", &TodaysGoalsAnalyticsModel::BannerShowSendingDate, At(0), Public);
        fields("BannerTaskGetTime", &TodaysGoalsAnalyticsModel::BannerTaskGetTime, Public);
    }
};

// A day's counts.
struct TodaysGoalsModel {
    OrderedMap<std::string, int> EventsData{};  // by the kind of goal

    int CountOf(const std::string& id) const {
        const int* count = EventsData.Find(id);
        return count ? *count : 0;
    }

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsModel>(ClassId(10));
        fields("EventsData", &TodaysGoalsModel::EventsData, At(1), Public);
    }
};

struct TodaysGoalsData {
    uint32_t ModuleInstallDate = 0;
    uint32_t CalculateSegmentDate = 0;  // when the segment last changed
    bool WasWhatsNewPopupShown = false;
    int ActualSegmentIndex = -1;
    TodaysGoalsAnalyticsModel AnalyticsModel{};
    uint32_t ActualDate = 0;  // the day of ActualModel
    TodaysGoalsModel ActualModel{};
    OrderedMap<uint32_t, int> ActivityDictionary{};  // levels completed on each of the last days
    bool IsMigrated = false;

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsData>(ClassId(4), ContainerId(15));
        fields("ModuleInstallDate", &TodaysGoalsData::ModuleInstallDate, At(1), Public);
        fields("CalculateSegmentDate", &TodaysGoalsData::CalculateSegmentDate, At(2), Public);
        fields("WasWhatsNewPopupShown", &TodaysGoalsData::WasWhatsNewPopupShown, At(3), Public);
        fields("ActualSegmentIndex", &TodaysGoalsData::ActualSegmentIndex, At(4), Public);
        fields("AnalyticsModel", &TodaysGoalsData::AnalyticsModel, At(5), Public);
        fields("ActualDate", &TodaysGoalsData::ActualDate, At(6), Public);
        fields("ActualModel", &TodaysGoalsData::ActualModel, At(7), Public);
        fields("ActivityDictionary", &TodaysGoalsData::ActivityDictionary, At(8), Public);
        fields("IsMigrated", &TodaysGoalsData::IsMigrated, At(9), Public);
    }
};

// The player's place among the secret levels.
struct TodaysGoalsLevelsProviderData {
    int ActualSequence = 1;     // the package in use
    int ActualLevelIndex = -1;  // -1 before its first level
    float ActualProgress = 0;
    bool IsLevelCompleted = false;
    bool IsLevelStarted = false;
    int64_t LevelSetupDate = 0;  // the day on which this level was handed out
    int SavedMaxSequence = 0;    // the highest package that the player has reached
    bool WasLooped = false;      // the packages ran out, and play began again
    bool IsMigrated = false;

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsLevelsProviderData>(ClassId(6), ContainerId(6));
        fields("ActualSequence", &TodaysGoalsLevelsProviderData::ActualSequence, At(1), Public);
        fields("ActualLevelIndex", &TodaysGoalsLevelsProviderData::ActualLevelIndex, At(2), Public);
        fields("ActualProgress", &TodaysGoalsLevelsProviderData::ActualProgress, At(3), Public);
        fields("IsLevelCompleted", &TodaysGoalsLevelsProviderData::IsLevelCompleted, At(4), Public);
        fields("IsLevelStarted", &TodaysGoalsLevelsProviderData::IsLevelStarted, At(5), Public);
        fields("LevelSetupDate", &TodaysGoalsLevelsProviderData::LevelSetupDate, At(6), Public);
        fields("SavedMaxSequence", &TodaysGoalsLevelsProviderData::SavedMaxSequence, At(7), Public);
        fields("WasLooped", &TodaysGoalsLevelsProviderData::WasLooped, At(8), Public);
        fields("IsMigrated", &TodaysGoalsLevelsProviderData::IsMigrated, At(9), Public);
    }
};

struct TodaysGoalsRewardsProviderData {
    int ActualRewardIndex = -1;  // of the last reward that was collected, in whole or in part
    int64_t RewardReceivingDate = 0;
    int64_t RewardFirstPartReceivingDate = 0;
    bool IsMigrated = false;

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsRewardsProviderData>(ClassId(7), ContainerId(9));
        fields("ActualRewardIndex", &TodaysGoalsRewardsProviderData::ActualRewardIndex, At(1), Public);
        fields("RewardReceivingDate", &TodaysGoalsRewardsProviderData::RewardReceivingDate, At(2), Public);
        fields("RewardFirstPartReceivingDate", &TodaysGoalsRewardsProviderData::RewardFirstPartReceivingDate, At(3),
               Public);
        fields("IsMigrated", &TodaysGoalsRewardsProviderData::IsMigrated, At(4), Public);
    }
};

// A day's goals.
struct TodaysGoalsActualTasks {
    int64_t Date = 0;
    std::vector<TodaysGoalsTask> Tasks{};

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsActualTasks>(ClassId(8));
        fields("Date", &TodaysGoalsActualTasks::Date, At(1), Public);
        fields("Tasks", &TodaysGoalsActualTasks::Tasks, At(2), Array, Public);
    }
};

struct TodaysGoalsSegmentDataModel {
    int RecalculationSegmentCount = 0;  // how often the segment has changed
    TodaysGoalsActualTasks SavedSegment{};
    bool IsMigrated = false;

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsSegmentDataModel>(ClassId(17), ContainerId(10));
        fields("RecalculationSegmentCount", &TodaysGoalsSegmentDataModel::RecalculationSegmentCount, At(1));
        fields("SavedSegment", &TodaysGoalsSegmentDataModel::SavedSegment, At(2));
        fields("IsMigrated", &TodaysGoalsSegmentDataModel::IsMigrated, At(3));
    }
};

// What belongs to the day before the last change of the date, in case the clock returns to it.
struct TodaysGoalsOtherDay {
    uint32_t Date = 0;
    TodaysGoalsModel Counts{};
    int SegmentIndex = -1;
    uint32_t CalculateSegmentDate = 0;
    TodaysGoalsActualTasks Goals{};

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsOtherDay>(ClassId(26), ContainerId(17));
        fields("Date", &TodaysGoalsOtherDay::Date, At(1));
        fields("Counts", &TodaysGoalsOtherDay::Counts, At(2));
        fields("SegmentIndex", &TodaysGoalsOtherDay::SegmentIndex, At(3));
        fields("CalculateSegmentDate", &TodaysGoalsOtherDay::CalculateSegmentDate, At(4));
        fields("Goals", &TodaysGoalsOtherDay::Goals, At(5));
    }
};

struct TodaysGoalsWidgetData {
    uint32_t ActualDate = 0;
    float ProgressBarValue = 0;  // as the bar last showed it
    bool IsMigrated = false;

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsWidgetData>(ClassId(16), ContainerId(8));
        fields("ActualDate", &TodaysGoalsWidgetData::ActualDate, At(1), Public);
        fields("ProgressBarValue", &TodaysGoalsWidgetData::ProgressBarValue, At(2), Public);
        fields("IsMigrated", &TodaysGoalsWidgetData::IsMigrated, At(3), Public);
    }
};

// ---- The cloud ----

struct TodaysGoalsSyncData {
    TodaysGoalsData Data{};
    std::optional<TodaysGoalsLevelsProviderData> LevelsProviderData{};  // a copy of an older version may lack these two
    std::optional<TodaysGoalsRewardsProviderData> RewardsProviderData{};
    TodaysGoalsActualTasks ActualSegmentControllerTasks{};
    float ActualFirstGoalProgress = 0;  // count by target; it may exceed 1

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsSyncData>(ClassId(5), ContainerId(3));
        fields("Data", &TodaysGoalsSyncData::Data, At(1), Public);
        fields("LevelsProviderData", &TodaysGoalsSyncData::LevelsProviderData, At(2), Public);
        fields("RewardsProviderData", &TodaysGoalsSyncData::RewardsProviderData, At(3), Public);
        fields("ActualSegmentControllerTasks", &TodaysGoalsSyncData::ActualSegmentControllerTasks, At(4), Public);
        fields("ActualFirstGoalProgress", &TodaysGoalsSyncData::ActualFirstGoalProgress, At(5), Public);
    }
};

// A copy that came before the module was ready for it.
struct TodaysGoalsCachedSyncData {
    TodaysGoalsSyncData SyncData{};
    bool IsNeedSyncLevelProgress = false;

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsCachedSyncData>(ClassId(11));
        fields("SyncData", &TodaysGoalsCachedSyncData::SyncData, At(1), Public);
        fields("IsNeedSyncLevelProgress", &TodaysGoalsCachedSyncData::IsNeedSyncLevelProgress, At(2), Public);
    }
};

struct TodaysGoalsCachedSyncDataContainer {
    std::vector<TodaysGoalsCachedSyncData> CachedSyncData{};  // at most one
    bool IsMigrated = false;

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsCachedSyncDataContainer>(ClassId(25), ContainerId(4));
        fields("CachedSyncData", &TodaysGoalsCachedSyncDataContainer::CachedSyncData, At(1), Array);
        fields("IsMigrated", &TodaysGoalsCachedSyncDataContainer::IsMigrated, At(2));
    }
};

}  // namespace vellicor::goals
