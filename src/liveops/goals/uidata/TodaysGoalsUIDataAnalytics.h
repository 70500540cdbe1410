#pragma once

#include "liveops/goals/TodaysGoalsParts.h"

namespace vellicor::goals {

struct TodaysGoalsUiGoalModel;

// Reports the day's goals once, when they are first shown. Reaching them is reported only on a day when that happened.
class TodaysGoalsUIDataAnalytics {
public:
    explicit TodaysGoalsUIDataAnalytics(const TodaysGoalsParts& parts) : _parts(parts) {}

    void SendAnalyticsOnShowEvents();
    void SendTaskCompleteEvent(const TodaysGoalsUiGoalModel& goal);
    void SendAllTaskCompleteEvent();

private:
    bool WereShownToday() const;
    void RepairTimeOfShowing();
    int SecondsSinceShown();
    int Segment() const;

    const TodaysGoalsParts& _parts;
};

}  // namespace vellicor::goals
