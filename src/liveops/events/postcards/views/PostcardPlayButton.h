#pragma once

#include "engine/drawing/Image.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "presentation/themes/IColorSource.h"

namespace vellicor::postcards {

// The wide button under the postcards. Its label says what a press will do; the screen decides that.
class PostcardPlayButton : public Component, public presentation::IColorSourceUser {
public:
    enum class States { None, GoNext, Current, GoBack, Open };

    static void Describe(auto& fields) {
        using Self = PostcardPlayButton;
        fields.template Class<Self, Component>();
        fields("button", &Self::Control);
        fields("label", &Self::_mainText);
        fields("key", &Self::_imageCurrency);
        fields("price", &Self::_priceText);
        fields("keyGoNext", &Self::_keyGoNext);
        fields("keyCurrent", &Self::_keyCurrent);
        fields("keyGoBack", &Self::_keyGoBack);
        fields("keyGoOpen", &Self::_keyGoOpen);
        fields("spacing1", &Self::_spacing1);
        fields("spacing2", &Self::_spacing2);
        fields("textColorKey", &Self::_textColorKey);
        fields("disabledTextColorKey", &Self::_disabledTextColorKey);
        fields("fadesKey", &Self::_fadesKey);
    }

    Ref<Button> Control;

    States State() const { return _state; }
    bool IsInteractable() const { return Control->Interactable(); }
    void SetInteractable(bool isInteractable);

    void SetPlayIndex(int playIndex) { _playIndex = playIndex; }
    void SetCurrentIndex(int currentIndex);  // of the card that is shown
    void SetWon() { ShowPlain(States::GoNext); }
    void SetPrice(uint32_t price);

    void SetColorSource(std::shared_ptr<const presentation::IColorSource> source) override;

private:
    void SetState(States state);
    void SetTextColor();
    void ShowPlain(States state);
    void ShowPriceParts(bool isShown);

    Ref<Text> _mainText, _priceText;  // these and the key hang on the button's middle
    Ref<Image> _imageCurrency;
    std::string _keyGoNext, _keyCurrent, _keyGoBack, _keyGoOpen = "um_postcard_es_open_button";
    float _spacing1 = 6, _spacing2 = 4;  // before and after the key
    std::string _textColorKey, _disabledTextColorKey;
    bool _fadesKey = false;  // the key takes the opacity of the text's colour

    std::shared_ptr<const presentation::IColorSource> _colors;
    States _state = States::None;
    int _playIndex = 0;
};

}  // namespace vellicor::postcards
