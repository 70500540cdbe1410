/*
 * Fills one offer tile and keeps its price state up to date. Initialize stores the data and draws
 * the tile, and TrySetPrice can run again whenever products arrive. _isPriceLoaded decides whether
 * a click reaches the offer or asks the store to load again.
 */
#include "variants/hints/offer/HintOffer.h"

#include "core/di/ProjectContext.h"
#include "core/extensions/TextMask.h"
#include "engine/Node.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/ShowText.h"

namespace vellicor::variants {

void HintOffer::Initialize(HintOfferData data) {
    _data = std::move(data);
    UpdateUi();
}

void HintOffer::UpdateUi() {
    const auto texts = ProjectContext::GetInstance<presentation::LocalizationController>();
    const std::string amount = texts->GetValueByKey("more_hints_popup_hints_amount");
    // The count is a uint8_t, a character type, so the cast makes sure it is passed as a number.
    _countText->SetText(FillMask(amount.empty() ? "+{0}" : amount, static_cast<int>(_data.Count)));
    _adIcon->SetActive(_data.RewardedItem);
    if (_discountText) {
        std::string discount = texts->GetValueByKey("more_hints_popup_offer");
        // The text holds a backslash and an n as two characters. Each pass shortens it by one, so
        // the loop ends.
        for (size_t at; (at = discount.find("\\n")) != std::string::npos;) discount.replace(at, 2, "\n");
        presentation::ShowText(*_discountText, discount);
    }
    TrySetPrice();
}

void HintOffer::TrySetPrice() {
    const std::string price = !_data.RewardedItem && _data.GetPrice ? _data.GetPrice() : "";
    // A rewarded tile has no price to wait for and counts as loaded with an empty text.
    _isPriceLoaded = _data.RewardedItem || !price.empty();
    _loadingIndicator->SetActive(!_isPriceLoaded);
    _priceText->GetNode()->SetActive(!price.empty());
    _priceText->SetText(price);
    if (_isPriceLoaded && _priceButton) _priceButton->UpdateSize();
}

void HintOffer::Show() {
    if (!_priceButton) return;
    _priceButton->Initialize();
    _priceButton->Subscribe();
    _priceButton->UpdateSize();
}

void HintOffer::Hide() {
    if (_priceButton) _priceButton->Unsubscribe();
}

void HintOffer::Subscribe(Action playClickSound) {
    _button->Subscribe(std::move(playClickSound));
    _button->Subscribe(this, &HintOffer::OnClick);
}

void HintOffer::OnClick() {
    // Calls a copy, which survives if the handler initializes this tile again.
    if (_isPriceLoaded) return Call(Action(_data.OnClick));
    _data.Store->LoadProducts();
}

}  // namespace vellicor::variants
