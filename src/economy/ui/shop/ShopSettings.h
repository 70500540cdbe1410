#pragma once

#include "economy/IapEconomyController.h"
#include "economy/ui/EconomyWindows.h"

namespace vellicor::economy {

// What the shop sells at one moment.
struct ShopOffers {
    ItemList<PurchaseItemBundle> Bundles;
    ItemList<PurchaseItemSkipits> Skipits;  // empty in an economy without them
    ItemList<PurchaseItemCoins> Coins;

    static ShopOffers Now();
};

struct ShopSettings : ShopOffers {
    ShopScrollTarget ScrollTarget = ShopScrollTarget::None;  // the shop always opens at its top
    std::string Placeholder;                                 // the screen from which it was opened
    bool OverrideSortOrder = false;
    int SortOrder = 0;
    bool IsPopup = false;  // with a done button in place of the tab bar
    bool HasFocusFeature = true;

    bool HasSkipits() const { return !Skipits.empty(); }
};

}  // namespace vellicor::economy
