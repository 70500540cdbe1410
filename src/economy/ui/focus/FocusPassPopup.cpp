#include "economy/ui/focus/FocusPassPopup.h"

#include "ui/windows/core/WindowsManager.h"

namespace vellicor::economy {

void IapEconomyController::OpenFocusPassPopup() {
    PurchaseItem::Pointer item = _services.ItemConstructor->GetContentFocusPassPopup();
    if (!item) return ReportStoreFrontFault("Focus pass popup can't be opened: config has no focus pass item");
    ui::WindowsManager* windows = WindowsManager();
    if (!windows) return;
    auto openShop = [this] { OpenStorePopup(QuickPurchasePopupView::ShopOrder, ShopScrollTarget::Coins); };
    windows->Open<FocusPassPopupController>(QuickPurchaseSettings{.PurchaseItem = std::move(item),
                                                                  .OnInsufficientCurrency = WhileAlive(this, openShop),
                                                                  .Placeholder = TopScreenId(windows)},
                                            true);
}

}  // namespace vellicor::economy
