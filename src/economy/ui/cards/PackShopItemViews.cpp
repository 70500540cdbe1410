/*
 * Fills the small cards for packs of skipits and hints. Each derived Initialize turns its own item
 * type into a count and a badge text, and the shared one stores the item, shows both and then sets
 * up the price button.
 */
#include "economy/ui/cards/PackShopItemViews.h"

#include "economy/ui/parts/ShopTools.h"

namespace vellicor::economy {

void PackShopItemView::Initialize(const PurchaseItem& data, std::string count, bool hasBadge, std::string badgeText) {
    ShopItemView::Initialize(data);
    ShowBadge(*_badge, *_badgeText, hasBadge, std::move(badgeText));
    _countText->SetText(std::move(count));
    InitializePriceButton();
}

void PackShopItemView::ShowPicture(size_t place) {
    // Places past the end keep the last picture: with three pictures, place 5 becomes min(5, 2) =
    // 2. With no pictures the loop body never runs, so the subtraction is not reached.
    for (size_t i = 0; i < _pictures.size(); ++i) _pictures[i]->SetActive(i == std::min(place, _pictures.size() - 1));
}

void SkipitShopItemView::Initialize(const PurchaseItemSkipits& data) {
    PackShopItemView::Initialize(data, "x" + std::to_string(data.Content.AmountOf(PurchaseItemCurrencyId::Skipit)),
                                 data.IsBestValue, InSmallPrint(LabelText(data.BestValueBadgeLocKey)));
}

void HintShopItemView::Initialize(const PurchaseItemHint& data) {
    PackShopItemView::Initialize(data, std::to_string(data.Content.AmountOf(PurchaseItemCurrencyId::Hint)),
                                 data.HasBadge, LabelText(data.BadgeLocKey, data.BadgeValue));
}

}  // namespace vellicor::economy
