/*
 * Works out when each kind of reminder is due and which text it carries. Each Schedule computes a
 * local time, adjusts or drops it if the hour is unsuitable, and passes it to ScheduleLocalized,
 * which looks up the texts, draws a new id and hands all of it to the shared manager. The daily
 * and session reminders also save the index of their last text, so the next round goes on from
 * there.
 */
#include "retention/notifications/NotificationSchedulers.h"

#include <span>

#include "levels/model/MainModel.h"
#include "presentation/localization/ILocalizationController.h"
#include "retention/notifications/NotificationTimeRules.h"
#include "savedata/player/NotificationsDataController.h"

namespace vellicor::retention {

namespace {

constexpr Notification DailyPhrases[] = {
    {"daily_notification_1_title", "daily_notification_1_description"},
    {"daily_notification_2_title", "daily_notification_2_description"},
    {"daily_notification_3_title", "daily_notification_3_description"},
};
constexpr Notification PhrasesWhenLevelCompleted[] = {
    {"session_repeat_notification_1_title", "session_repeat_notification_1_description"},
    {"session_repeat_notification_2_title", "session_repeat_notification_2_description"},
};
constexpr Notification PhrasesWhenLevelNotCompleted[] = {
    {"session_repeat_notification_3_title", "session_repeat_notification_3_description"},
    {"session_repeat_notification_4_title", "session_repeat_notification_4_description"},
};

// The last index comes from a save file, so it may be anything.
int NextPhraseIndex(int last, std::span<const Notification> phrases) {
    // Anything out of range starts over: with three phrases, 0 gives 1, while 2, -1 and 7 all give
    // 0. The signed size keeps the comparison right for negative values.
    return last >= 0 && last < std::ssize(phrases) - 1 ? last + 1 : 0;
}

}  // namespace

void LocalNotificationSchedulerBase::ScheduleLocalized(DateTime time, const Notification& phrase) {
    const auto& texts = *_context.Localization;
    _context.Manager.ScheduleNotification(time, texts.GetValueByKey(phrase.Title), texts.GetValueByKey(phrase.Message),
                                          _context.Ids.Next(), _priority);
}

bool LocalNotificationSchedulerBase::IsInstallDay() const {
    // The day is that of the call, not of the session's start, so leaving after midnight already
    // counts as the next day.
    const DateTime now = ETime::Now();
    return now.Month() == _context.Data->AppInstallMonth() && now.Day() == _context.Data->AppInstallDay();
}

void DailyNotificationScheduler::Schedule() {
    const DateTime now = ETime::Now();
    int index = _context.Data->LastPhraseIndexDailyNotif();
    // The texts go on turning over the five steps: a saved 1 gives 2, 0, 1, 2, 0, and 0 is saved.
    for (int days : {1, 2, 4, 7, 14}) {
        const DateTime time = now.AddDays(days);
        index = NextPhraseIndex(index, DailyPhrases);
        if (!NotificationTimeRules::IsSilentTime(time)) {
            ScheduleLocalized(time, DailyPhrases[index]);
        } else if (days > 1) {
            // A silent hour moves the reminder to 18:58 of the same day. For the first day it is
            // dropped instead, though its text is used up. Leaving at 23:30 therefore schedules
            // days 2, 4, 7 and 14 only.
            ScheduleLocalized(NotificationTimeRules::GetPrimeTime(time), DailyPhrases[index]);
        }
    }
    _context.Data->SetLastPhraseIndexDailyNotif(index);
}

void SessionRepeatNotificationScheduler::Schedule() {
    if (!IsInstallDay()) return;
    const DateTime time = NotificationTimeRules::GetSessionStartTime().AddHours(3);
    // A start at 16:20 gives 19:20. One at 19:10 gives 22:10, which is silent, and one at 21:30
    // falls on the next day; both return before the saved index moves.
    if (time.Date() != ETime::Now().Date() || NotificationTimeRules::IsSilentTime(time)) return;

    const std::span<const Notification> phrases =
        _context.LastLevel->IsLastLaunchedLevelCompleted() ? PhrasesWhenLevelCompleted : PhrasesWhenLevelNotCompleted;
    // Both sets share one saved index, which works because the range is checked against the set in
    // use.
    const int index = NextPhraseIndex(_context.Data->LastPhraseIndexSRNotif(), phrases);
    _context.Data->SetLastPhraseIndexSRNotif(index);
    ScheduleLocalized(time, phrases[index]);
}

void DailyBonusNotificationScheduler::Schedule() {
    if (!IsInstallDay()) return;
    // Date() cuts off the time of day, so a start at 23:50 on Monday still leads to Tuesday at
    // 19:39.
    const DateTime nextDay = NotificationTimeRules::GetSessionStartTime().AddDays(1).Date();
    ScheduleLocalized(nextDay + TimeSpan(19, 39, 0), {"push_notification_title_1", "push_notification_body_1"});
}

void LastNotificationScheduler::Schedule() {
    DateTime time = NotificationTimeRules::GetSessionStartTime().AddDays(21);
    // Hours 12 to 20 stay as they are, a narrower span than IsSilentTime allows. Others move to 19
    // and keep their minute, so 08:45:30 becomes 19:45:00.
    if (time.Hour() < 12 || time.Hour() > 20) time = time.Date() + TimeSpan(19, time.Minute(), 0);
    ScheduleLocalized(time, {"last_notification_title", "last_notification_description"});
}

}  // namespace vellicor::retention
