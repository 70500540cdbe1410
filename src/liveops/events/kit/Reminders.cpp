/*
 * Plans local reminders for the running events of a type. PlanReminders asks SlotOf for each pair
 * of event and row, and SlotOf passes the work to the rule for that kind, which returns nothing if
 * the reminder would be too late or doesn't apply. A slot names the day it competes for apart from
 * its time, since the two can differ. Slots that claim the same day are settled by kind.
 */
#include "liveops/events/kit/Reminders.h"

#include <algorithm>
#include <optional>

namespace vellicor::events {

namespace {

constexpr TimeSpan EarliestStartReminder(8, 30, 0), LatestStartReminder(20, 58, 0);
constexpr double LeastDaysForLastReminder = 1.5;

struct ReminderSlot {
    DateTime Day;  // that it competes for
    DateTime Time;
};

std::optional<ReminderSlot> StartReminder(const ReminderSubject& event, DateTime now) {
    if (event.WasScreenShown || event.Start.Date() != now.Date()) return {};
    // An hour from now with the seconds dropped, but not before 8:30. At 14:20 this gives 15:20,
    // at 6:10 it gives 8:30, and at 20:10 it gives 21:10, which is too late, so there is no
    // reminder.
    const TimeSpan time = std::max(TimeSpan(now.Hour() + 1, now.Minute(), 0), EarliestStartReminder);
    if (time > LatestStartReminder) return {};
    return ReminderSlot{now.Date(), now.Date() + time};
}

DateTime LastReminderTime(const ReminderRules& rules, const ReminderSubject& event) {
    const DateTime time = event.Finish.Date() + rules.TimeOfDay;
    // With a time of day of 19:00, an event that finishes on the 10th at 18:00 is reminded of on
    // the 9th. A finish at exactly 19:00 also moves it back.
    return time < event.Finish ? time : time.AddDays(-1);
}

std::optional<ReminderSlot> ReminderOn(DateTime day, const ReminderRules& rules, const ReminderSubject& event,
                                       DateTime now) {
    const DateTime time = day + rules.TimeOfDay;
    if (time < now || time < event.Start || time > event.Finish) return {};
    return ReminderSlot{day, time};
}

std::optional<ReminderSlot> LastDayReminder(const ReminderRules& rules, const ReminderSubject& event, DateTime now) {
    const bool isWorthIt = event.HasProgress && (event.Finish - event.Start).TotalDays() > LeastDaysForLastReminder;
    if (rules.LastDayNeedsProgress && !isWorthIt) return {};
    const DateTime time = LastReminderTime(rules, event);
    if (rules.CountsFromLastReminder) return ReminderOn(time.Date(), rules, event, now);
    if (time <= now || time <= event.Start) return {};
    // The slot claims the date of the finish even when its time is on the day before.
    return ReminderSlot{event.Finish.Date(), time};
}

std::optional<ReminderSlot> SlotOf(ReminderKind kind, const ReminderRules& rules, const ReminderSubject& event,
                                   DateTime now) {
    if (kind == ReminderKind::Start) return StartReminder(event, now);
    if (kind == ReminderKind::LastDay) return LastDayReminder(rules, event, now);
    // Start and last-day reminders have returned above, so this limit leaves them alone.
    if ((event.Finish - event.Start).TotalDays() < rules.LeastDaysForMiddleReminders) return {};
    if (kind == ReminderKind::SecondDay) return ReminderOn(event.Start.Date().AddDays(1), rules, event, now);
    // For the finish on the 10th at 18:00 and a time of day of 19:00, three days left means the
    // 6th when counted from the last reminder, and the 7th otherwise.
    const DateTime lastDay = (rules.CountsFromLastReminder ? LastReminderTime(rules, event) : event.Finish).Date();
    return ReminderOn(lastDay.AddDays(kind == ReminderKind::ThreeDaysLeft ? -3 : -5), rules, event, now);
}

}  // namespace

std::vector<PlannedReminder> PlanReminders(const ReminderRules& rules, std::span<const ReminderSubject> subjects,
                                           DateTime now) {
    std::vector<PlannedReminder> planned;
    std::vector<DateTime> days;  // of the planned reminders
    for (size_t subject = 0; subject < subjects.size(); ++subject) {
        for (const ReminderRow& row : rules.Rows) {
            const std::optional<ReminderSlot> slot = SlotOf(row.Kind, rules, subjects[subject], now);
            if (!slot) continue;
            if (auto day = std::ranges::find(days, slot->Day); day != days.end()) {
                // Both vectors are changed together, so an index into one fits the other.
                const auto rival = planned.begin() + (day - days.begin());
                // A planned SecondDay gives way to a LastDay, even one of another event. Between
                // equal kinds the one planned first stays.
                if (rival->Row->Kind <= row.Kind) continue;
                planned.erase(rival);
                days.erase(day);
            }
            // The plan points into rules.Rows, so the rules must outlive it.
            planned.push_back({subject, &row, slot->Time});
            days.push_back(slot->Day);
        }
    }
    return planned;
}

}  // namespace vellicor::events
