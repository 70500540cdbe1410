/*
 * Colours fill and handle alike, and turns the finger's release into an event that carries the
 * slider's value at that moment.
 */
#include "devtools/menu/widgets/PirkSlider.h"

namespace vellicor::devtools {

void PirkSlider::SetAccentColor(const Color& color) {
    _fill->SetColor(color);
    _handle->SetColor(color);
}

void PirkSlider::OnCreated() {
    _slider->Get<PirkSliderPointerUpHandler>()->OnEndEditing.AddCall(this,
                                                                     [this] { OnEndSliderDrag(_slider->Value()); });
}

}  // namespace vellicor::devtools
