#pragma once

namespace vellicor::ui {

// Tells the assets about the components and settings of this layer.
void InstallUiClasses();

}  // namespace vellicor::ui
