#pragma once

namespace vellicor::screens {

// Tells the assets about the components of the main screen. Its window is listed in the settings "main/Windows".
void InstallMainWindowClasses();

}  // namespace vellicor::screens
