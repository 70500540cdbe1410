/*
 * Turns one request of the host into a batch of reminders and hands them over in a single call.
 * Each one starts from the present time, shifted by whole days and then moved into the permitted
 * hours.
 */
#include "liveops/daily/DailyChallengeNotificationController.h"

#include "liveops/daily/Constants.h"
#include "liveops/daily/DailyChallengeTime.h"
#include "net/kiv/HashValue.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::daily {

void DailyChallengeNotificationController::OnNotificationRequest() {
    const DateTime now = DailyChallengeTimeManager::Now();
    std::vector<NotificationData> notifications;
    for (int i = 0; i < Constants::NotificationsCount; ++i) {
        // With i + 1 the series starts tomorrow.
        const DateTime time = GetNotificationTime(now.AddDays(i + 1));
        // The same index gives the same id at every request. The icon follows the reminder's own
        // month: on 30 March, the one for 2 April ends in 4.
        notifications.push_back({.Id = net::HashValue::Hash(Constants::NotificationTitle + std::to_string(i)),
                                 .Title = _localization->GetValueByKey(Constants::NotificationTitle),
                                 .Body = _localization->GetValueByKey(Constants::NotificationBody),
                                 .LargeIcon = Constants::NotificationLargeIconName + std::to_string(time.Month()),
                                 .TimeToShow = time});
    }
    _notificationAdapter->AddNotifications(notifications);
}

DateTime DailyChallengeNotificationController::GetNotificationTime(const DateTime& time) {
    // The lower hour is included, the upper one is not.
    if (time.Hour() >= Constants::NotificationsMinHour && time.Hour() < Constants::NotificationsMaxHour) return time;
    return time.Date() +
           TimeSpan(Constants::NotificationsPreferredHours, Constants::NotificationsPreferredMinutes, time.Second());
}

}  // namespace vellicor::daily
