#pragma once

#include "engine/DateTime.h"
#include "liveops/goals/TodaysGoalsInitializationData.h"
#include "liveops/goals/records/TodaysGoalsStateRecords.h"

namespace vellicor::goals {

class TodaysGoalsTimeController;
struct TodaysGoalsCommonDataProvider;

// Owns the module's central record: the day's counts, the activity of the last days, and the player's segment.
class TodaysGoalsDataController : public Object {
public:
    TodaysGoalsDataController(const TodaysGoalsInitializationData& host, Ref<TodaysGoalsTimeController> timeController)
        : _host(host), _timeController(std::move(timeController)) {}
    void Initialize();

    TodaysGoalsData& Data() const;
    TodaysGoalsAnalyticsModel& AnalyticsModel() const { return Data().AnalyticsModel; }
    void CorrectDates();               // of the first day and the segment, also after another device's were taken over
    TodaysGoalsModel& TodaysModel();  // puts the counts aside first if they are another day's
    DateTime ModuleInstallDate() const;
    void SaveData();

private:
    void ChangeDay();
    int64_t LastRewardDay() const;  // on which a picture or another reward was handed out
    void UpdateData();
    void OnActivityChanged(int value);

    TodaysGoalsInitializationData _host;
    Ref<TodaysGoalsTimeController> _timeController;
    std::shared_ptr<TodaysGoalsCommonDataProvider> _dataProvider;
};

}  // namespace vellicor::goals
