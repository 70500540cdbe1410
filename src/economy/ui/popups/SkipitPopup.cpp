#include "economy/ui/popups/SkipitPopup.h"

#include "engine/Log.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::economy {

void IapEconomyController::OpenSkipitPopup(Action onComplete) {
    PurchaseItem::Pointer item = _services.ItemConstructor->GetContentSkipitsPopup();
    if (!item) {
        ReportStoreFrontFault("Skipit popup can't be opened: config has no skipit item");
        return Call(onComplete);
    }
    ui::WindowsManager* windows = WindowsManager();
    auto openShop = [this] { OpenStorePopup(QuickPurchasePopupView::ShopOrder, ShopScrollTarget::Coins); };
    QuickPurchaseSettings settings{.PurchaseItem = std::move(item),
                                   .OnInsufficientCurrency = WhileAlive(this, openShop),
                                   .OnComplete = onComplete,
                                   .Placeholder = TopScreenId(windows)};
    bool isOpen = false;
    Contain([&] { isOpen = windows && windows->Open<SkipitPopupController>(std::move(settings), true); });
    if (!isOpen) Call(onComplete);  // the screen beneath takes no input until then
}

}  // namespace vellicor::economy
