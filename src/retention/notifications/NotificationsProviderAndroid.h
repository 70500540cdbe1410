#pragma once

#include <memory>

#include "retention/notifications/INotificationsProvider.h"

namespace vellicor::platform {
class IAndroidNativeInvoker;
}

namespace vellicor::retention {

// Sends notifications through the device's native service, on the game's only channel.
class NotificationsProviderAndroid : public INotificationsProvider {
public:
    void Init() override;
    // Does nothing unless the time is in the future.
    void ScheduleNotification(DateTime time, const std::string& title, const std::string& message, int id) override;
    void CancelAllLocalNotifications() override;
    void CancelLocalNotification(int id) override;

private:
    std::shared_ptr<platform::IAndroidNativeInvoker> _service;
};

}  // namespace vellicor::retention
