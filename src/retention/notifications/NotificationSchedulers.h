#pragma once

#include <string>

#include "engine/Object.h"
#include "retention/notifications/LocalNotificationsManager.h"

namespace vellicor::levels {
class ILastLaunchedLevelCompletedProvider;
}
namespace vellicor::presentation {
class ILocalizationController;
}
namespace vellicor::savedata {
class NotificationsDataController;
}

// The game's own reminders, which are scheduled anew each time the player leaves.
namespace vellicor::retention {

// The text keys of a reminder.
struct Notification {
    const char* Title;
    const char* Message;
};

class LocalNotificationIdSequence {
public:
    int Next() { return ++_last; }

private:
    int _last = 0;
};

// What all schedulers work with. The notifications controller owns both it and them.
struct SchedulerContext {
    LocalNotificationsManager Manager;
    LocalNotificationIdSequence Ids;
    std::shared_ptr<savedata::NotificationsDataController> Data;
    Ref<presentation::ILocalizationController> Localization;
    Ref<levels::ILastLaunchedLevelCompletedProvider> LastLevel;
};

class LocalNotificationSchedulerBase {
public:
    virtual ~LocalNotificationSchedulerBase() = default;
    virtual void Schedule() = 0;

protected:
    LocalNotificationSchedulerBase(SchedulerContext& context, int priority) : _context(context), _priority(priority) {}

    void ScheduleLocalized(DateTime time, const Notification& phrase);
    bool IsInstallDay() const;  // of any year

    SchedulerContext& _context;

private:
    int _priority;
};

// Reminds after 1, 2, 4, 7 and 14 days, with three texts in turn.
class DailyNotificationScheduler : public LocalNotificationSchedulerBase {
public:
    explicit DailyNotificationScheduler(SchedulerContext& context)
        : LocalNotificationSchedulerBase(context, NotificationPriority::Daily) {}
    void Schedule() override;
};

// On the day of the installation, reminds three hours after the start.
class SessionRepeatNotificationScheduler : public LocalNotificationSchedulerBase {
public:
    explicit SessionRepeatNotificationScheduler(SchedulerContext& context)
        : LocalNotificationSchedulerBase(context, NotificationPriority::SessionRepeat) {}
    void Schedule() override;
};

// On the day of the installation, reminds on the next evening.
class DailyBonusNotificationScheduler : public LocalNotificationSchedulerBase {
public:
    explicit DailyBonusNotificationScheduler(SchedulerContext& context)
        : LocalNotificationSchedulerBase(context, NotificationPriority::DailyBonus) {}
    void Schedule() override;
};

// Reminds a last time after three weeks.
class LastNotificationScheduler : public LocalNotificationSchedulerBase {
public:
    explicit LastNotificationScheduler(SchedulerContext& context)
        : LocalNotificationSchedulerBase(context, NotificationPriority::Last) {}
    void Schedule() override;
};

}  // namespace vellicor::retention
