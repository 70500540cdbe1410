#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::start {

// The services that the device brings, and how the game reacts to its reports.

void InstallApplicationUpdate(core::ContextBase& context);
void InstallAppController(core::ContextBase& context);
void InstallDeviceServices(core::ContextBase& context);
void InstallHelpDesk(core::ContextBase& context);
void InstallMetrics(core::ContextBase& context);
void InstallPreferences(core::ContextBase& context);
void InstallDateAndStatusBar(core::ContextBase& context);
void InstallOrientation(core::ContextBase& context);
void StartStatusBar(core::ContextBase& context);
// Looks for a deep link whenever the game regains the focus.
void FollowFocus(core::ContextBase& context);
// Reports the active screen on every return to the foreground, and the device at every session start.
void FollowAppState(core::ContextBase& context);

}  // namespace vellicor::start
