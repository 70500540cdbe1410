#pragma once

namespace vellicor::ui {

// Tells the assets about the shared popups, their pages, and the loading screens.
void InstallPopupClasses();

}  // namespace vellicor::ui
