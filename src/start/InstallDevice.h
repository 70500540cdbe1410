/*
 * Declares the start steps for device services, each of which takes what it needs from the context
 * and binds its results there.
 */
#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::start {

// The services that the device brings.

void InstallApplicationUpdate(core::ContextBase& context);
void InstallAppController(core::ContextBase& context);
void InstallDeviceServices(core::ContextBase& context);
void InstallHelpDesk(core::ContextBase& context);
void InstallMetrics(core::ContextBase& context);
void InstallPreferences(core::ContextBase& context);
void InstallDateAndStatusBar(core::ContextBase& context);
void InstallOrientation(core::ContextBase& context);
// Call it after InstallDeviceServices and InstallDateAndStatusBar, whose bindings it reads.
void StartStatusBar(core::ContextBase& context);

}  // namespace vellicor::start
