#pragma once

namespace vellicor::screens {

// Tells the assets about the components of the win screen.
void InstallWinScreenClasses();

}  // namespace vellicor::screens
