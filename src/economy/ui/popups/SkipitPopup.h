#pragma once

#include "economy/ui/popups/QuickPurchasePopup.h"

namespace vellicor::economy {

class SkipitPopupView : public QuickPurchasePopupView {
public:
    static void Describe(auto& fields) { fields.template Class<SkipitPopupView, QuickPurchasePopupView>(); }
};

// Offers a skipit to a player who wants the win screen's boost and has the coins for one.
class SkipitPopupController : public QuickPurchasePopupController<SkipitPopupView, PurchaseItemCurrencyId::Skipit,
                                                                  PurchasePlacement::SkipitStore> {
public:
    std::string ScreenId() const override { return "buy_skipit_popup"; }
};

}  // namespace vellicor::economy
