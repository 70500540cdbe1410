#pragma once

namespace vellicor::app {

// Tells the assets about the components of the game's own popups.
void InstallPopupClasses();

}  // namespace vellicor::app
