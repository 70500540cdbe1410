#pragma once

#include "economy/ui/cards/ShopItemView.h"
#include "engine/drawing/TwoColorGradient.h"
#include "ui/effects/UIRadialGradient.h"

namespace vellicor::economy {

struct SingleHintColorMapping;

// The hint shop's offer that needs no real money: a hint for coins, a skipit or a video.
class HintShopSingleItemView : public ShopItemView {
public:
    static void Describe(auto& fields) {
        using Self = HintShopSingleItemView;
        fields.template Class<Self, ShopItemView>();
        fields("rewardedButton", &Self::_rewardedButton);
        fields("coinsButton", &Self::_coinsButton);
        fields("coinsPriceText", &Self::_coinsPriceText);
        fields("skipitButton", &Self::_skipitButton);
        fields("skipitPriceText", &Self::_skipitPriceText);
        fields("countText", &Self::_countText);
        fields("buttons", &Self::_buttons);
        fields("frameGradient", &Self::_frameGradient);
        fields("backgroundGradient", &Self::_backgroundGradient);
        fields("mainText", &Self::_mainText);
    }

    // Without a style the card keeps its colours.
    void Initialize(const PurchaseItemHint& data, const SingleHintColorMapping* style);

private:
    void UpdateStyle(const SingleHintColorMapping& style);
    static const char* GetTextKey(PurchaseItemCurrencyId priceType, const SingleHintColorMapping* style);

    Ref<Node> _rewardedButton, _coinsButton, _skipitButton;
    Ref<Text> _coinsPriceText, _skipitPriceText, _countText;
    std::vector<Ref<PriceButtonView>> _buttons;
    Ref<TwoColorGradient> _frameGradient;
    Ref<ui::UIRadialGradient> _backgroundGradient;
    Ref<Text> _mainText;  // may be missing
};

}  // namespace vellicor::economy
