#pragma once

namespace vellicor::screens {

// Tells the assets about the components of the game's own popups. They are listed in the settings "popups/Windows".
void InstallPopupClasses();

}  // namespace vellicor::screens
