#pragma once

#include "engine/text/Text.h"
#include "screens/common/PriceButtonConfigurator.h"
#include "ui/controls/JexoButton.h"
#include "variants/hints/offer/HintOfferController.h"

namespace vellicor::variants {

// One tile of the hint offer. A pack shows a spinner until its price is known, and cannot be bought before.
class HintOffer : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<HintOffer, Component>();
        fields("button", &HintOffer::_button);
        fields("countText", &HintOffer::_countText);
        fields("priceText", &HintOffer::_priceText);
        fields("adIcon", &HintOffer::_adIcon);
        fields("loadingIndicator", &HintOffer::_loadingIndicator);
        fields("priceButton", &HintOffer::_priceButton);
        fields("discountText", &HintOffer::_discountText);
    }

    void Initialize(HintOfferData data);
    void TrySetPrice();

    void Show();
    void Hide();
    void Subscribe(Action playClickSound);
    void Unsubscribe() { _button->UnsubscribeAll(); }

private:
    void UpdateUi();
    void OnClick();

    Ref<ui::JexoButton> _button;
    Ref<Text> _countText, _priceText;
    Ref<Node> _adIcon, _loadingIndicator;
    Ref<screens::PriceButtonConfigurator> _priceButton;  // may be null
    Ref<Text> _discountText;                             // may be null

    HintOfferData _data;
    bool _isPriceLoaded = false;
};

}  // namespace vellicor::variants
