/*
 * Follows one purchase task to its end and shows the player how it went. The awaiter is set up
 * first. The result then leads either to the animation and OnSuccess, or to OnFailure, with a
 * popup before it for some failures. The amounts that the animation counts up are worked out from
 * the wallet after the credit.
 */
#include "economy/purchases/IapEconomyPurchaseRunner.h"

#include "app/popups/PurchaseFailedPopup.h"
#include "engine/Log.h"
#include "ui/SortingOrders.h"
#include "ui/windows/core/IWindowsManager.h"

namespace vellicor::economy {

namespace {

constexpr int PurchaseAnimationOrder = ui::SortingOrders::Windows + 1;
constexpr int PurchaseErrorOrder = ui::SortingOrders::Windows + 4;

}  // namespace

void IapEconomyPurchaseRunner::ProcessPurchase(const PurchaseTask::Pointer& task,
                                               Ref<ui::IWindowsManager> windowsManager, PurchaseListeners listeners) {
    if (listeners.Awaiter) {
        // Await comes before Then, so that for a task which has ended already Release can't run
        // ahead of it.
        listeners.Awaiter->Await();
        task->SetAwaiter(listeners.Awaiter);
    }
    task->Then(WhileAlive(this, [this, windowsManager, listeners](const IapEconomyPurchaseResult& result) {
        if (listeners.Awaiter) listeners.Awaiter->Release();
        if (result.IsSuccess()) {
            return ShowSuccessWindow(*result.Item, windowsManager.Get(), [listeners, item = result.Item] {
                if (listeners.OnSuccess) listeners.OnSuccess(item);
            });
        }
        // Without an item there is no price type to read, so this is tested first, and such a
        // failure gets the popup too.
        if (!result.Item || result.Item->PriceType == PurchaseItemCurrencyId::InApp) {
            LogWarning("Purchase failed: " + result.ErrorMessage->ToString());
            const std::optional<int> code = result.ErrorMessage->StoreErrorCode;
            if (windowsManager) app::OpenPurchaseFailedPopup(*windowsManager, code, PurchaseErrorOrder);
        }
        if (listeners.OnFailure) listeners.OnFailure(*result.ErrorMessage);
    }));
}

std::vector<CurrencyGain> IapEconomyPurchaseRunner::GainsOf(const PurchaseItem& item) const {
    std::vector<CurrencyGain> gains;
    for (const auto [id, amount] : item.Content.Items) {
        if (!IsWalletCurrency(id) || amount <= 0) continue;
        auto gain = std::ranges::find(gains, id, &CurrencyGain::Type);
        const int count = _controller->GetCurrency(id);
        if (gain == gains.end()) gain = gains.insert(gain, {id, count, count});
        // The wallet holds the goods already, so the start is found by subtracting. With 150 coins
        // now and entries of 100 and 20, From goes from 150 to 50 to 30.
        gain->From = std::max(gain->From - amount, 0);
    }
    return gains;
}

void IapEconomyPurchaseRunner::ShowSuccessWindow(const PurchaseItem& item, ui::IWindowsManager* windowsManager,
                                                 Action onComplete) {
    _controller->UpdateCurrencyHeaderValue(item.PriceType);
    std::vector<CurrencyGain> gains = GainsOf(item);
    // With nothing to animate or no window manager, onComplete runs at once, so OnSuccess is still
    // called.
    if (gains.empty() || !windowsManager) return onComplete();
    OpenPurchaseAnimation(*windowsManager, std::move(gains), PurchaseAnimationOrder, std::move(onComplete));
}

}  // namespace vellicor::economy
