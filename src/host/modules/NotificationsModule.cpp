#include "host/modules/NotificationsModule.h"

#include <algorithm>
#include <filesystem>

#include "engine/Application.h"
#include "engine/DateTime.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "host/NotificationBanner.h"

namespace vellicor::host {

namespace {

bool IsDue(const PendingNotification& notification) {
    return notification.Time <= DateTime::UtcNow().UnixSeconds();
}

}  // namespace

NotificationsModule::NotificationsModule(std::shared_ptr<Device> device)
    : DeviceModule(std::move(device)), _path(_device->PathOf("notifications.json")) {
    using Text = const std::string&;
    Method("RegisterChannel",
           [this](Text id, Text /*name*/, Text /*description*/, int32_t /*importance*/, bool /*canShowBadge*/) {
               if (_channels.empty()) App().GetRoutines().Start(Watch(this));
               _channels.insert(id);
           });
    Method("Send", [this](Text channel, int32_t id, Text title, Text text, Text /*smallIcon*/, Text /*largeIcon*/,
                          int64_t time) {
        if (!_channels.contains(channel)) throw NativeCallError("no notification channel " + channel);
        Add({id, time, title, text});
    });
    Method("Cancel", [this](int32_t id) { RemoveIf([id](const auto& pending) { return pending.Id == id; }); });
    Method("CancelAll", [this] { RemoveIf([](const auto&) { return true; }); });
    Load();
}

void NotificationsModule::Load() {
    std::error_code missing;
    if (!std::filesystem::exists(_path, missing)) return;
    try {
        _pending = FromJson<std::vector<PendingNotification>>(TextOf(ReadWholeFile(_path)));
    } catch (const std::exception& error) {
        LogWarning(std::string("device/notifications.json is unreadable: ") + error.what());
    }
    std::ranges::sort(_pending, {}, &PendingNotification::Time);
    RemoveIf(IsDue);
}

// As on a phone, a notification replaces the one with the same id.
void NotificationsModule::Add(PendingNotification notification) {
    RemoveIf([&](const auto& pending) { return pending.Id == notification.Id; });
    const auto place = std::ranges::upper_bound(_pending, notification.Time, {}, &PendingNotification::Time);
    _pending.insert(place, std::move(notification));
    _isChanged = true;
}

void NotificationsModule::RemoveIf(const std::function<bool(const PendingNotification&)>& isRemoved) {
    if (std::erase_if(_pending, isRemoved) > 0) _isChanged = true;
}

Routine NotificationsModule::Watch(Ref<NotificationsModule> self) {
    while (self) {
        self->ShowWhatIsDue();
        self->SaveIfChanged();
        co_await NextFrame();
    }
}

// If several have fallen due at once, as after the machine has slept, the latest is enough.
void NotificationsModule::ShowWhatIsDue() {
    const auto firstToCome = std::ranges::find_if_not(_pending, IsDue);
    if (firstToCome == _pending.begin()) return;
    const PendingNotification latest = *std::prev(firstToCome);
    _pending.erase(_pending.begin(), firstToCome);
    _isChanged = true;
    NotificationBanner::Show(latest.Title, latest.Text);
}

void NotificationsModule::SaveIfChanged() {
    if (!std::exchange(_isChanged, false) || _path.empty()) return;
    try {
        WriteWholeFile(_path, BytesOf(ToJson(_pending, true)));
    } catch (const std::exception& error) {
        IsFullDisk(error) ? ReportFullDisk() : LogWarning(std::string("Reminders were not saved: ") + error.what());
    }
}

}  // namespace vellicor::host
