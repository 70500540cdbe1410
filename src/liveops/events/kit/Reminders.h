#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/DateTime.h"

namespace vellicor::events {

// In the order of precedence: where two fall on one day, the earlier kind keeps it.
enum class ReminderKind { Start, LastDay, SecondDay, ThreeDaysLeft, FiveDaysLeft };

struct ReminderRow {
    ReminderKind Kind;
    std::string Id, TitleKey, TextKey;
};

struct ReminderRules {
    TimeSpan TimeOfDay;  // of all but the start reminder, which comes an hour after the player has left
    std::vector<ReminderRow> Rows;
    bool LastDayNeedsProgress = false;  // and an event of more than a day and a half
    int LeastDaysForMiddleReminders = 0;
    // The last reminder comes on the day before the finish if the event ends too early in the day. With this rule it
    // then takes that day's place, and the days left count from it; without, both go by the date of the finish.
    bool CountsFromLastReminder = false;
};

// A running event, as far as its reminders depend on it. Times are readings of the local clock.
struct ReminderSubject {
    DateTime Start, Finish;
    bool WasScreenShown = false;
    bool HasProgress = false;
};

struct PlannedReminder {
    size_t Subject;  // an index into the subjects
    const ReminderRow* Row;
    DateTime Time;
};

// Plans the reminders of all the events of one type, at most one for each calendar day.
std::vector<PlannedReminder> PlanReminders(const ReminderRules& rules, std::span<const ReminderSubject> subjects,
                                           DateTime now);

}  // namespace vellicor::events
