/*
 * Passes notifications on to the device's provider and remembers which one holds each second, so
 * that two never share it.
 */
#include "retention/notifications/LocalNotificationsManager.h"

#include "core/extensions/DateTimeExtensions.h"

namespace vellicor::retention {

void LocalNotificationsManager::Init(std::unique_ptr<INotificationsProvider> provider) {
    // The provider is stored only after its own Init has returned, so IsInited cannot be true too
    // early. It must not be null.
    provider->Init();
    _provider = std::move(provider);
}

void LocalNotificationsManager::ScheduleNotification(DateTime time, const std::string& title,
                                                     const std::string& message, int id, int priority) {
    if (!IsInited()) return;
    const int64_t second = ToSecondsPrecision(time);
    if (auto rival = _scheduledNotifications.find(second); rival != _scheduledNotifications.end()) {
        // On equal priority the earlier one stays. If a daily reminder (10) holds the second, a
        // daily bonus (30) cancels and replaces it; in the reverse order the daily one is dropped.
        if (rival->second.Id == id || rival->second.Priority >= priority) return;
        _provider->CancelLocalNotification(rival->second.Id);
    }
    _scheduledNotifications[second] = {id, priority};
    _provider->ScheduleNotification(time, title, message, id);
}

void LocalNotificationsManager::CancelAllLocalNotifications() {
    if (IsInited()) _provider->CancelAllLocalNotifications();
    // Old entries would otherwise keep blocking their seconds for the next round of scheduling.
    _scheduledNotifications.clear();
}

}  // namespace vellicor::retention
