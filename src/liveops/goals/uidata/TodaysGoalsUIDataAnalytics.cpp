/*
 * Sends the analytics of the day's goals and keeps the record that ties them to a day. The showing
 * stores today's date and the current moment. The completion events are sent only if that date is
 * still today's, and they carry the time since that moment, so the showing has to be reported
 * before a completion can be.
 */
#include "liveops/goals/uidata/TodaysGoalsUIDataAnalytics.h"

#include "liveops/goals/TodaysGoalsAnalytics.h"
#include "liveops/goals/TodaysGoalsTimeController.h"
#include "liveops/goals/progress/TodaysGoalsDataController.h"
#include "liveops/goals/uidata/TodaysGoalsUiDataProvider.h"

namespace vellicor::goals {

void TodaysGoalsUIDataAnalytics::SendAnalyticsOnShowEvents() {
    // A repeated showing on the same day sends nothing, but still makes the stored moment usable.
    if (WereShownToday()) return RepairTimeOfShowing();
    TodaysGoalsAnalytics::SendBannerShow(Segment());
    for (const auto& goal : _parts.UiDataProvider->Data()->Goals) {
        TodaysGoalsAnalytics::SendTaskGet(goal->Id, goal->Goal, goal->IsAlt, Segment());
    }
    // Without the stored date, the next showing would send the same events again and completions
    // would stay silent.
    _parts.DataController->AnalyticsModel() = {_parts.TimeController->TodayBinary(),
                                               _parts.TimeController->NowBinary()};
    _parts.DataController->SaveData();
}

void TodaysGoalsUIDataAnalytics::SendTaskCompleteEvent(const TodaysGoalsUiGoalModel& goal) {
    if (WereShownToday())
        TodaysGoalsAnalytics::SendTaskDone(goal.Id, goal.Value, goal.IsAlt, Segment(), SecondsSinceShown());
}

void TodaysGoalsUIDataAnalytics::SendAllTaskCompleteEvent() {
    if (WereShownToday()) TodaysGoalsAnalytics::SendTaskDoneAll(Segment(), SecondsSinceShown());
}

bool TodaysGoalsUIDataAnalytics::WereShownToday() const {
    return _parts.DataController->AnalyticsModel().BannerShowSendingDate == _parts.TimeController->TodayBinary();
}

// The record's file doesn't hold the moment, so after a restart the time starts anew. So it does if the clock is set
// back.
void TodaysGoalsUIDataAnalytics::RepairTimeOfShowing() {
    uint32_t& shown = _parts.DataController->AnalyticsModel().BannerTaskGetTime;
    const uint32_t now = _parts.TimeController->NowBinary();
    if (shown == 0 || shown > now) shown = now;
}

int TodaysGoalsUIDataAnalytics::SecondsSinceShown() {
    // Keeps the difference from going below zero: with 500 stored and 400 now, the repair stores
    // 400 and the time starts from 0.
    RepairTimeOfShowing();
    return static_cast<int>(_parts.TimeController->NowBinary() -
                            _parts.DataController->AnalyticsModel().BannerTaskGetTime);
}

int TodaysGoalsUIDataAnalytics::Segment() const {
    return _parts.DataController->Data().ActualSegmentIndex;
}

}  // namespace vellicor::goals
