#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::app {

void InstallLoadingClasses();
void InstallLoadingTexts(core::ContextBase& context);
void InstallLoadingWindow(core::ContextBase& context);
// Starts the windows manager that lives through all scenes, and hands it to the loading window.
void StartLoadingWindow(core::ContextBase& context);

}  // namespace vellicor::app
