#pragma once

#include <string>

#include "engine/DateTime.h"

namespace vellicor::retention {

// The device's service for local notifications. Times are local.
class INotificationsProvider {
public:
    virtual ~INotificationsProvider() = default;
    virtual void Init() = 0;
    virtual void ScheduleNotification(DateTime time, const std::string& title, const std::string& message, int id) = 0;
    virtual void CancelAllLocalNotifications() = 0;
    virtual void CancelLocalNotification(int id) = 0;
};

}  // namespace vellicor::retention
