#pragma once

namespace vellicor::screens {

// Tells the assets about the components of the main screen.
void InstallMainWindowClasses();

}  // namespace vellicor::screens
