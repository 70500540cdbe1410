#pragma once

#include "engine/Rectangle.h"
#include "engine/text/Text.h"
#include "presentation/localization/LocalizedTmpComponent.h"

namespace vellicor::screens {

// Fits the width of a button to its price.
class PriceButtonConfigurator : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PriceButtonConfigurator, Component>();
        fields("button", &PriceButtonConfigurator::_button);
        fields("font", &PriceButtonConfigurator::_font);
        fields("text", &PriceButtonConfigurator::_text);
        fields("minSize", &PriceButtonConfigurator::_minSize);
        fields("maxSize", &PriceButtonConfigurator::_maxSize);
        fields("buttonInnerOffset", &PriceButtonConfigurator::_buttonInnerOffset);
    }

    // Gives the price the language's font, so that it can be measured.
    void Initialize() {
        if (_font) _font->OnFirstActivated();
    }
    // Between these two, the width follows changes of the font.
    void Subscribe() {
        Unsubscribe();
        if (_font) _font->Changed.Add(this, &PriceButtonConfigurator::UpdateSize);
    }
    void Unsubscribe() {
        if (_font) _font->Changed.RemoveAll(this);
    }
    void UpdateSize() {
        _button->SetWidth(std::min(std::max(_text->PreferredWidth() + 2 * _buttonInnerOffset, _minSize), _maxSize));
    }

private:
    Ref<Rectangle> _button;
    Ref<presentation::LocalizedTmpComponent> _font;  // may be missing
    Ref<Text> _text;
    float _minSize = 72, _maxSize = 72, _buttonInnerOffset = 8;
};

}  // namespace vellicor::screens
