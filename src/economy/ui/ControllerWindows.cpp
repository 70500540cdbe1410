#include "economy/IapEconomyController.h"
#include "economy/focus/FocusModeWindowSettings.h"

// The controller's operations whose windows don't exist yet. Each moves to the file of its window.
namespace vellicor::economy {

void IapEconomyController::OpenStoreWindow(ShopScrollTarget) {}
void IapEconomyController::OpenStoreWindow(bool, int, bool, std::shared_ptr<ui::IWindowTransition>, ShopScrollTarget) {}
void IapEconomyController::OpenStoreFromHeader(ShopScrollTarget) {}

void IapEconomyController::OpenHintShopWindow(bool, int) {}

void IapEconomyController::OpenSkipitPopup(Action onComplete) {
    Call(onComplete);
}

void IapEconomyController::OpenPurchaseAnimation(ui::IWindowsManager&, std::vector<CurrencyGain>, int,
                                                 Action onComplete) {
    Call(onComplete);
}

StoreCurrencyHeader* IapEconomyController::GetOrCreateStoreHeader() {
    return nullptr;
}
void IapEconomyController::UpdateCurrencyHeaderValue(PurchaseItemCurrencyId) {}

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
