#include "economy/IapEconomyController.h"
#include "economy/focus/FocusModeWindowSettings.h"

// The controller's operations whose windows don't exist yet. Each moves to the file of its window.
namespace vellicor::economy {

screens::ModulesPopupResult IapEconomyController::OpenStarterPackPopup(ui::IWindowsManager&, Action) {
    return {};
}
bool IapEconomyController::HasStarterPackNoFocusWindow() const {
    return false;
}

void IapEconomyController::OpenFocusPassPopup() {}
void IapEconomyController::OpenFocusWindow(ui::IWindowsManager&, FocusModeOpenGameWindowSettings settings) {
    Call(settings.OnPlayClick);
}
void IapEconomyController::OpenFocusWindow(ui::IWindowsManager&, FocusModeUnlockedSettings settings) {
    Call(settings.OnClose);
}

}  // namespace vellicor::economy
