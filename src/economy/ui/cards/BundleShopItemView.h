#pragma once

#include "economy/ui/cards/ShopItemView.h"
#include "ui/controls/Countdown.h"
#include "ui/effects/UIRadialGradient.h"

namespace vellicor::economy {

class ShopBundleGraphicProvider;

// A bundle's slot for a currency other than coins.
class BundleBoosterView : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<BundleBoosterView, Component>();
        fields("icon", &BundleBoosterView::_icon);
        fields("valueText", &BundleBoosterView::_valueText);
    }

    void Initialize(std::shared_ptr<Sprite> icon, int value);  // the icon may be null

private:
    Ref<Image> _icon;
    Ref<Text> _valueText;
};

// The wide card of a bundle, in the colours of its style. A starter pack also shows the time that is left.
class BundleShopItemView : public ShopItemView {
public:
    static void Describe(auto& fields) {
        using Self = BundleShopItemView;
        fields.template Class<Self, ShopItemView>();
        fields("backgroundGradient", &Self::_backgroundGradient);
        fields("badgeObject", &Self::_badgeObject);
        fields("badgeText", &Self::_badgeText);
        fields("timer", &Self::_timer);
        fields("titleText", &Self::_titleText);
        fields("coinsText", &Self::_coinsText);
        fields("coinsIcon", &Self::_coinsIcon);
        fields("coinsShadow", &Self::_coinsShadow);
        fields("boosters", &Self::_boosters);
        fields("mainIconContainer", &Self::_mainIconContainer);
    }

    void Initialize(const PurchaseItemBundle& data);

private:
    void ShowColors(const PurchaseItemBundle& data, const ShopBundleGraphicProvider& graphics);
    void ShowContent(const PurchaseItemRewardData& content, const ShopBundleGraphicProvider& graphics);

    Ref<ui::UIRadialGradient> _backgroundGradient;
    Ref<Node> _badgeObject;
    Ref<Text> _badgeText;
    Ref<ui::Countdown> _timer;
    Ref<Text> _titleText, _coinsText;
    Ref<Node> _coinsIcon;
    Ref<Image> _coinsShadow;  // may be missing
    std::vector<Ref<BundleBoosterView>> _boosters;
    Ref<Node> _mainIconContainer;
    Ref<Node> _mainIcon;
};

}  // namespace vellicor::economy
