#pragma once

#include "liveops/daily/DailyChallengeHost.h"
#include "platform/app/IJexoAppController.h"

namespace vellicor::adapters {

// Asks the module for its reminders in every new session. The game schedules none of them, since it has a daily
// reminder of its own.
class DailyChallengeNotificationAdapter : public Object, public daily::IDailyChallengeNotificationAdapter {
public:
    void Initialize(platform::IJexoAppController& appController) {
        appController.SessionStateChanged.Add(this, &DailyChallengeNotificationAdapter::OnSessionStateChanged);
        NotificationsRequest();
    }
    void AddNotifications(const std::vector<daily::NotificationData>&) override {}

private:
    void OnSessionStateChanged(platform::JexoSessionState state) {
        if (state == platform::JexoSessionState::started) NotificationsRequest();
    }
};

}  // namespace vellicor::adapters
