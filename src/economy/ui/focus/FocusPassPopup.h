#pragma once

#include "economy/ui/popups/QuickPurchasePopup.h"

namespace vellicor::economy {

class FocusPassPopupView : public QuickPurchasePopupView {
public:
    static void Describe(auto& fields) { fields.template Class<FocusPassPopupView, QuickPurchasePopupView>(); }

protected:
    // Skipits buy nothing here, so their counter stays beneath the popup.
    int SkipitCounterOrder() const override { return ui::SortingOrders::Deck - 2; }
};

// Offers a focus pass to a player who taps the lotus without one.
class FocusPassPopupController
    : public QuickPurchasePopupController<FocusPassPopupView, PurchaseItemCurrencyId::FocusPass,
                                          PurchasePlacement::FocusPassStore> {
public:
    std::string ScreenId() const override { return "buy_focus_popup"; }
};

}  // namespace vellicor::economy
