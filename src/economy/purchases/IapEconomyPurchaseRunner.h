#pragma once

#include "economy/IapEconomyController.h"
#include "economy/purchases/PurchaseTask.h"
#include "economy/ui/EconomyWindows.h"

namespace vellicor::economy {

// Who hears of a purchase. Every member may be empty.
struct PurchaseListeners {
    Ref<IPurchaseAwaiter> Awaiter;
    std::function<void(const PurchaseItem::Pointer&)> OnSuccess;  // after the animation
    std::function<void(const IapEconomyPurchaseErrorMessage&)> OnFailure;
};

// Shows how a purchase goes: the window waits, and then the goods fly to their counters. A failed payment with real
// money gets a popup; other failures are left to the window.
class IapEconomyPurchaseRunner : public Object {
public:
    explicit IapEconomyPurchaseRunner(Ref<IapEconomyController> controller) : _controller(std::move(controller)) {}

    void ProcessPurchase(const PurchaseTask::Pointer& task, Ref<ui::IWindowsManager> windowsManager,
                         PurchaseListeners listeners);

    // Returns one entry for each currency that the item, which is credited already, has brought.
    std::vector<CurrencyGain> GainsOf(const PurchaseItem& item) const;

private:
    void ShowSuccessWindow(const PurchaseItem& item, ui::IWindowsManager* windowsManager, Action onComplete);

    Ref<IapEconomyController> _controller;
};

}  // namespace vellicor::economy
