/*
 * Opens the popup that sells a skipit. If the config has no such item or the window doesn't open,
 * onComplete is called at once; otherwise it goes along in the popup's settings.
 */
#include "economy/ui/popups/SkipitPopup.h"

#include "engine/Log.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::economy {

void OpenSkipitPopup(Action onComplete) {
    PurchaseItem::Pointer item = Economy().ItemConstructor()->GetContentSkipitsPopup();
    if (!item) {
        ReportStoreFrontFault("Skipit popup can't be opened: config has no skipit item");
        return Call(onComplete);
    }
    ui::WindowsManager* windows = Economy().Controller()->WindowsManager();
    // Here onComplete is copied, not moved, because the last line still needs it when the window
    // fails to open.
    QuickPurchaseSettings settings{std::move(item), onComplete, IapEconomyController::TopScreenId(windows)};
    bool isOpen = false;
    Contain([&] { isOpen = windows && windows->Open<SkipitPopupController>(std::move(settings), true); });
    if (!isOpen) Call(onComplete);  // the screen beneath takes no input until then
}

}  // namespace vellicor::economy
