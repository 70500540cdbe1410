#pragma once

#include "core/json/JsonValue.h"
#include "host/modules/NotificationsModule.h"
#include "tests/support/Files.h"
#include "tests/support/Player.h"

namespace vellicor::tests {

// What the device is to show later. The game schedules it when the player leaves.
inline std::vector<host::PendingNotification> PendingNotifications(const Player& player) {
    return FromJson<std::vector<host::PendingNotification>>(
        ReadText(player.DataFolder() / "device/notifications.json"));
}

}  // namespace vellicor::tests
