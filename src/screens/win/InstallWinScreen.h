#pragma once

namespace vellicor::screens {

// Tells the assets about the components of the win screen. Its window is listed in the settings "win/Windows".
void InstallWinScreenClasses();

}  // namespace vellicor::screens
