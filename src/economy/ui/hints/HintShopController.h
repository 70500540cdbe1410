/*
 * Declares the controller that links the economy's offers and balance to the hint shop view, on
 * top of a base class that tracks whether a purchase is pending.
 */
#pragma once

#include "economy/ui/hints/HintShopView.h"
#include "economy/ui/parts/PurchasingWindowController.h"

namespace vellicor::economy {

// Sells hints in the middle of a level, and closes when some were bought.
class HintShopController : public PurchasingWindowController<HintShopView>, public ui::IOpen<HintShopSettings> {
public:
    std::string ScreenId() const override { return "hints_shop_popup"; }
    void Open(HintShopSettings settings) override;

protected:
    void OnShow(bool playAnimation, Action onComplete) override;
    void OnSubscribe() override;
    void OnHide(bool playAnimation, Action onComplete) override;
    void OnWaitingChanged(bool isWaiting) override { _view->SetPurchaseAwaiterActive(isWaiting); }

private:
    PurchaseItem::Pointer FindItem(const std::string& productId) const;
    void OnItemClicked(const std::string& productId);
    void SendActionAnalytics(const PurchaseItem& item) const;
    // Both arguments are ignored: a change in any currency rebuilds the single hint's offer from a
    // fresh balance snapshot.
    void OnCurrencyCountChanged(PurchaseItemCurrencyId, int) { RefreshHintSingle(); }
    void RefreshHintSingle();
    void Close();

    // The offers on display, where FindItem looks up clicks.
    HintShopSettings _settings;
};

}  // namespace vellicor::economy
