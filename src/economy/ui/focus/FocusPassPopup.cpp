/*
 * Opens the purchase popup for a focus pass if the economy can supply the item and there is a
 * windows manager to show it.
 */
#include "economy/ui/focus/FocusPassPopup.h"

#include "ui/windows/core/WindowsManager.h"

namespace vellicor::economy {

void OpenFocusPassPopup() {
    PurchaseItem::Pointer item = Economy().ItemConstructor()->GetContentFocusPassPopup();
    if (!item) return ReportStoreFrontFault("Focus pass popup can't be opened: config has no focus pass item");
    ui::WindowsManager* windows = Economy().Controller()->WindowsManager();
    if (!windows) return;
    // The top screen is read before Open, so the settings name the screen beneath the popup and
    // not the popup itself.
    QuickPurchaseSettings settings{std::move(item), {}, IapEconomyController::TopScreenId(windows)};
    windows->Open<FocusPassPopupController>(std::move(settings), true);
}

}  // namespace vellicor::economy
