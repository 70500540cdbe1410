/*
 * Declares a labelled slider row with access to its colours, and the helper that hears the
 * release. PirkSlider looks the helper up through the slider when it is created, so it must be
 * there by then. Lifting the finger raises OnEndEditing, which PirkSlider answers with
 * OnEndSliderDrag.
 */
#pragma once

#include "engine/text/Text.h"
#include "engine/ui/Slider.h"

namespace vellicor::devtools {

// Stands beside a slider and tells when the finger leaves it.
class PirkSliderPointerUpHandler : public Component, public IPointerUpHandler {
public:
    static void Describe(auto& fields) { fields.template Class<PirkSliderPointerUpHandler, Component>(); }

    Event<> OnEndEditing;

    void OnPointerUp(PointerEvent&) override { OnEndEditing(); }
};

// A row with a label and a slider.
class PirkSlider : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkSlider, Component>();
        fields("label", &PirkSlider::_label);
        fields("slider", &PirkSlider::_slider);
        fields("back", &PirkSlider::_back);
        fields("fill", &PirkSlider::_fill);
        fields("handle", &PirkSlider::_handle);
    }

    Text* Label() const { return _label.Get(); }
    Slider* GetSlider() const { return _slider.Get(); }  // its Changed is raised during the drag

    const Color& LabelColor() const { return _label->GetColor(); }
    void SetLabelColor(const Color& color) { _label->SetColor(color); }
    // Read from the fill alone. The handle can differ until SetAccentColor has set both.
    const Color& AccentColor() const { return _fill->GetColor(); }
    void SetAccentColor(const Color& color);
    const Color& BackgroundColor() const { return _back->GetColor(); }
    void SetBackgroundColor(const Color& color) { _back->SetColor(color); }

    // Also raised by a release that left the value as it was.
    Event<float> OnEndSliderDrag;

    void OnCreated() override;

private:
    Ref<Text> _label;
    Ref<Slider> _slider;
    Ref<Graphic> _back, _fill, _handle;
};

}  // namespace vellicor::devtools
