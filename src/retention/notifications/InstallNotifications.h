#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::retention {

void InstallNotifications(core::ContextBase& context);
// Asks for the player's permission. Reminders begin once it is given.
void StartNotifications(core::ContextBase& context);

}  // namespace vellicor::retention
