#pragma once

#include "economy/ui/cards/ShopItemView.h"

namespace vellicor::economy {

// A small card with a count, a store price and perhaps a badge.
class PackShopItemView : public ShopItemView {
public:
    static void Describe(auto& fields) {
        fields.template Class<PackShopItemView, ShopItemView>();
        fields("badge", &PackShopItemView::_badge);
        fields("badgeText", &PackShopItemView::_badgeText);
        fields("countText", &PackShopItemView::_countText);
        fields("pictures", &PackShopItemView::_pictures);
    }

    // Chooses the picture by the card's place in its row, so that the packs grow from one to the next.
    void ShowPicture(size_t place);

protected:
    void Initialize(const PurchaseItem& data, std::string count, bool hasBadge, std::string badgeText);

private:
    Ref<Node> _badge;
    Ref<Text> _badgeText, _countText;
    std::vector<Ref<Node>> _pictures;
};

class SkipitShopItemView : public PackShopItemView {
public:
    static void Describe(auto& fields) { fields.template Class<SkipitShopItemView, PackShopItemView>(); }
    void Initialize(const PurchaseItemSkipits& data);
};

class HintShopItemView : public PackShopItemView {
public:
    static void Describe(auto& fields) { fields.template Class<HintShopItemView, PackShopItemView>(); }
    void Initialize(const PurchaseItemHint& data);
};

}  // namespace vellicor::economy
