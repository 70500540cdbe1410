#pragma once

namespace vellicor::screens {

// Tells the assets about the components of the game's own popups.
void InstallPopupClasses();

}  // namespace vellicor::screens
