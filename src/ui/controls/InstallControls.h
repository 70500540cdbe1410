#pragma once

namespace vellicor::ui {

// Tells the assets about the controls and effects, and their settings.
void InstallControlClasses();

}  // namespace vellicor::ui
