/*
 * Shows a single hint offer with a button for a video, coins or a skipit, and recolours the card
 * when a style is given. The style also takes part in the choice of the main text.
 */
#include "economy/ui/cards/HintShopSingleItemView.h"

#include "economy/ui/parts/ShopTools.h"

namespace vellicor::economy {

void HintShopSingleItemView::Initialize(const PurchaseItemHint& data, const SingleHintColorMapping* style) {
    using enum PurchaseItemCurrencyId;
    ShopItemView::Initialize(data);
    // At most one of the three buttons is active, and a price type of Free shows none of them.
    _rewardedButton->SetActive(data.PriceType == Rewarded);
    _coinsButton->SetActive(data.PriceType == Coin);
    _skipitButton->SetActive(data.PriceType == Skipit);
    // Both texts get the price, which needs no case for the price type because the button that
    // does not apply is hidden.
    for (const Ref<Text>& price : {_coinsPriceText, _skipitPriceText}) price->SetText(GroupedNumber(data.Price));
    _countText->SetText("<size=11>" + std::to_string(data.Content.AmountOf(Hint)) + "</size>");
    if (_mainText) _mainText->SetText(LabelText(GetTextKey(data.PriceType, style)));
    if (style) UpdateStyle(*style);
}

// The gradients are told to refresh only after their new values are in place, so an added value
// belongs before the matching update call.
void HintShopSingleItemView::UpdateStyle(const SingleHintColorMapping& style) {
    for (const Ref<PriceButtonView>& button : _buttons) {
        button->SetColors(style.ButtonShadowImageFirstColor, style.ButtonShadowImageSecondColor,
                          style.ButtonHighlightImageColor);
    }
    _frameGradient->Color1 = style.FrameInnerGradientColor;
    _frameGradient->Color2 = style.FrameOuterGradientColor;
    _frameGradient->ManualUpdate();
    _backgroundGradient->InnerColor = style.BackgroundInnerGradientColor;
    _backgroundGradient->OuterColor = style.BackgroundOuterGradientColor;
    _backgroundGradient->Center = style.BackgroundGradientCenter;
    _backgroundGradient->Size = style.BackgroundGradientSize;
    _backgroundGradient->UpdateGradient();
}

// The special text needs both conditions: a Rewarded offer in PurpleNewDesign gets
// "get_hints_popup_free_hint", while the same offer without a style, or a Coin offer in that
// style, gets "get_hints".
const char* HintShopSingleItemView::GetTextKey(PurchaseItemCurrencyId priceType, const SingleHintColorMapping* style) {
    const bool isFree = priceType == PurchaseItemCurrencyId::Free || priceType == PurchaseItemCurrencyId::Rewarded;
    const bool isNewDesign = style && style->StyleType == SingleHintShopStyleType::PurpleNewDesign;
    return isFree && isNewDesign ? "get_hints_popup_free_hint" : "get_hints";
}

}  // namespace vellicor::economy
