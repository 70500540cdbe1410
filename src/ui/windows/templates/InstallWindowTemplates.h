#pragma once

namespace vellicor::ui {

// Tells the assets about the tab bar, the toast and the "me" window.
void InstallWindowTemplateClasses();

}  // namespace vellicor::ui
