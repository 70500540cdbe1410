#pragma once

#include "liveops/daily/DailyChallengeHost.h"

namespace vellicor::presentation {
class LocalizationControllerBase;
}

namespace vellicor::daily {

// Answers the host's request for reminders with one for each of the next seven days.
class DailyChallengeNotificationController : public Object {
public:
    DailyChallengeNotificationController(Ref<IDailyChallengeNotificationAdapter> notificationAdapter,
                                         Ref<presentation::LocalizationControllerBase> localization)
        : _notificationAdapter(std::move(notificationAdapter)), _localization(std::move(localization)) {}

    void OnNotificationRequest();
    // Moves a time at night or in the early morning to the evening of the same day.
    static DateTime GetNotificationTime(const DateTime& time);

private:
    Ref<IDailyChallengeNotificationAdapter> _notificationAdapter;
    Ref<presentation::LocalizationControllerBase> _localization;
};

}  // namespace vellicor::daily
