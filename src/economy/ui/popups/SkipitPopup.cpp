#include "economy/ui/popups/SkipitPopup.h"

#include "ui/windows/core/WindowsManager.h"

namespace vellicor::economy {

void IapEconomyController::OpenSkipitPopup(Action onComplete) {
    PurchaseItem::Pointer item = _services.ItemConstructor->GetContentSkipitsPopup();
    if (!item) {
        ReportStoreFrontFault("Skipit popup can't be opened: config has no skipit item");
        return Call(onComplete);
    }
    ui::WindowsManager* windows = WindowsManager();
    if (!windows) return;
    auto openShop = [this] { OpenStorePopup(QuickPurchasePopupView::ShopOrder, ShopScrollTarget::Coins); };
    windows->Open<SkipitPopupController>(QuickPurchaseSettings{.PurchaseItem = std::move(item),
                                                               .OnInsufficientCurrency = WhileAlive(this, openShop),
                                                               .OnComplete = std::move(onComplete),
                                                               .Placeholder = TopScreenId(windows)},
                                         true);
}

}  // namespace vellicor::economy
