/*
 * Declares the steps that register, bind and start the services of the shell, each of which passes
 * its results on through the context.
 */
#pragma once

namespace vellicor::core {
class ContextBase;
}

// The application's shell, and how the game uses the layers below it.
namespace vellicor::start {

void InstallShellClasses();

// These functions share the signature of StartRow::Install, so each can stand as a row of the
// start order. They return nothing and can signal failure only by throwing.
void InstallApplicationUpdate(core::ContextBase& context);
void InstallAppController(core::ContextBase& context);
void InstallDeviceServices(core::ContextBase& context);
void InstallAbController(core::ContextBase& context);
void InstallHelpDesk(core::ContextBase& context);
void InstallMetrics(core::ContextBase& context);
void InstallConfigValues(core::ContextBase& context);
void InstallPreferences(core::ContextBase& context);
void InstallTexts(core::ContextBase& context);
void InstallShell(core::ContextBase& context);
void StartTexts(core::ContextBase& context);
void InstallNavigation(core::ContextBase& context);
void StartThemes(core::ContextBase& context);
void StartLoadingWindow(core::ContextBase& context);
void LoadFirstScene(core::ContextBase& context);

}  // namespace vellicor::start
