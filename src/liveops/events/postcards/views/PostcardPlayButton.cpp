/*
 * Switches the wide button between a plain centred label and a label with a key and a price.
 * SetPlayIndex has to come before SetCurrentIndex, which compares the shown card with it. Text is
 * changed only when the state changes, while the layout is redone on each call.
 */
#include "liveops/events/postcards/views/PostcardPlayButton.h"

#include "engine/Rectangle.h"
#include "liveops/events/core/EventsController.h"
#include "liveops/events/ui/SubControllerLocalization.h"
#include "liveops/events/ui/popups/CommonEventCorePopupVcBase.h"

namespace vellicor::postcards {

void PostcardPlayButton::SetInteractable(bool isInteractable) {
    Control->SetInteractable(isInteractable);
    // The colour depends on whether the button can be pressed, so it is chosen after the change.
    SetTextColor();
}

void PostcardPlayButton::SetColorSource(std::shared_ptr<const presentation::IColorSource> source) {
    _colors = std::move(source);
    SetTextColor();
}

void PostcardPlayButton::SetTextColor() {
    if (!_colors) return;
    const std::optional<Color> color = _colors->FindColor(IsInteractable() ? _textColorKey : _disabledTextColorKey);
    // A key without a colour leaves the texts as they are.
    if (!color) return;
    _mainText->SetColor(*color);
    _priceText->SetColor(*color);
    if (_fadesKey) _imageCurrency->SetAlpha(color->a);
}

void PostcardPlayButton::SetState(States state) {
    // An equal state keeps its text, so the translation isn't fetched again.
    if (std::exchange(_state, state) == state) return;
    const std::string& key = state == States::GoNext    ? _keyGoNext
                             : state == States::Current ? _keyCurrent
                             : state == States::GoBack  ? _keyGoBack
                                                        : _keyGoOpen;
    const events::SubControllerLocalization& texts = Ref(events::EventsController::Instance())->Localization();
    events::ShowEventText(*_mainText, texts.GetTranslation(key, 0, 0, true, true));
}

void PostcardPlayButton::SetCurrentIndex(int currentIndex) {
    // With a play index of 2, card 2 gives Current, card 0 GoNext and card 3 GoBack.
    ShowPlain(currentIndex == _playIndex  ? States::Current
              : currentIndex < _playIndex ? States::GoNext
                                          : States::GoBack);
}

void PostcardPlayButton::ShowPriceParts(bool isShown) {
    _imageCurrency->GetNode()->SetActive(isShown);
    _priceText->GetNode()->SetActive(isShown);
}

void PostcardPlayButton::ShowPlain(States state) {
    SetState(state);
    ShowPriceParts(false);
    // Takes the label back to the middle, from where SetPrice may have moved it.
    _mainText->GetRectangle()->SetAnchoredPosition({0, 0});
    _mainText->GetRectangle()->SetWidth(_mainText->PreferredWidth());
}

void PostcardPlayButton::SetPrice(uint32_t price) {
    SetState(States::Open);
    ShowPriceParts(true);
    events::ShowEventText(*_priceText, std::to_string(std::max(price, 1u)));  // no level is free

    // Measured after both texts are set, as the widths depend on them.
    const float label = _mainText->PreferredWidth(), number = _priceText->PreferredWidth();
    const float key = _imageCurrency->GetRectangle()->Size().x;
    // Centres the row as a whole. Widths of 60, 20 and 10 with gaps of 6 and 4 make 100, so it
    // starts at -50 and the parts are centred at -20, 26 and 45.
    float left = -(label + _spacing1 + key + _spacing2 + number) / 2;
    const auto place = [&left](const Component& part, float width, float gapAfter) {
        part.GetRectangle()->SetWidth(width);
        part.GetRectangle()->SetAnchoredPosition({left + width / 2, 0});
        left += width + gapAfter;
    };
    place(*_mainText, label, _spacing1);
    place(*_imageCurrency, key, _spacing2);
    place(*_priceText, number, 0);
}

}  // namespace vellicor::postcards
