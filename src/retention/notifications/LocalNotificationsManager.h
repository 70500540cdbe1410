#pragma once

#include <cstdint>
#include <map>
#include <memory>

#include "retention/notifications/INotificationsProvider.h"

namespace vellicor::retention {

// Decides between notifications that fall on the same second. The higher one wins.
struct NotificationPriority {
    static constexpr int Daily = 10, SessionRepeat = 20, DailyBonus = 30, Last = 40, Test = 50;
    static constexpr int TodaysGoals = 997, EventsCoreWorldMap = 998, EventsCore = 999;
};

// Hands notifications to the device, at most one for each second. Until it is initialised it drops them.
class LocalNotificationsManager {
public:
    void Init(std::unique_ptr<INotificationsProvider> provider);
    bool IsInited() const { return _provider != nullptr; }

    void ScheduleNotification(DateTime time, const std::string& title, const std::string& message, int id,
                              int priority);
    void CancelAllLocalNotifications();

private:
    struct NotificationData {
        int Id = 0, Priority = 0;
    };

    std::unique_ptr<INotificationsProvider> _provider;
    std::map<int64_t, NotificationData> _scheduledNotifications;  // by the second of their time
};

}  // namespace vellicor::retention
