#pragma once

#include "economy/purchases/PurchaseItem.h"

namespace vellicor::ui {
class IWindowsManager;
}

// Opens the economy's windows. Without a windows manager, or while the economy's bundle is missing, nothing opens.
namespace vellicor::economy {

enum class ShopScrollTarget { None = 0, Bundles = 1, Skipits = 2, Coins = 3 };

// A currency that has grown, for the purchase animation.
struct CurrencyGain {
    PurchaseItemCurrencyId Type{};
    int From = 0, To = 0;
    bool operator==(const CurrencyGain&) const = default;
};

void OpenStoreWindow(ShopScrollTarget scrollTarget);
void OpenStorePopup(int sortOrder, ShopScrollTarget scrollTarget);  // it slides in from below
void OpenStoreFromHeader(ShopScrollTarget scrollTarget);
void OpenHintShopWindow(int sortOrder);
void OpenSkipitPopup(Action onComplete);
void OpenFocusPassPopup();
// Coins and skipits fly to the header, if there is one; other currencies get counters of their own.
void OpenPurchaseAnimation(ui::IWindowsManager& windowsManager, std::vector<CurrencyGain> gains, int sortingOrder,
                           Action onComplete);

}  // namespace vellicor::economy
