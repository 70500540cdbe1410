#pragma once

#include <vector>

#include "engine/Event.h"
#include "liveops/goals/TodaysGoalsNotification.h"
#include "retention/notifications/NotificationSchedulers.h"

namespace vellicor::savedata {
class SaveDataStorage;
}

namespace vellicor::retention {

// Schedules all reminders when the player leaves, and cancels them when the player is back. Without the player's
// permission it is never initialised, and then it schedules nothing.
class VellicorNotificationsController : public Object {
public:
    explicit VellicorNotificationsController(savedata::SaveDataStorage& storage);

    // Only the first call has an effect.
    void Init(Ref<levels::ILastLaunchedLevelCompletedProvider> lastLaunchedLevelCompletedProvider);
    savedata::NotificationsDataController& DataController() { return *_context.Data; }

    // Raised after the game's own reminders are scheduled. Modules answer it with the two calls below.
    Event<> ScheduleNotificationsRequest;
    void ScheduleEventsCoreNotification(DateTime time, const std::string& title, const std::string& message, int id,
                                        int priority);
    void ScheduleTodayGoalsNotification(const goals::TodaysGoalsNotification& notification);

private:
    void OnFocusChanged(bool hasFocus);
    void OnQuitting();

    SchedulerContext _context;
    std::vector<std::unique_ptr<LocalNotificationSchedulerBase>> _notificationSchedulers;
    bool _hasLeft = false;
};

}  // namespace vellicor::retention
