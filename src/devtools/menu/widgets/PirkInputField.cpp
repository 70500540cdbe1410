/*
 * Arranges a text field with an optional label, and runs a number field with two step buttons.
 * Typed numbers and steps both end in SetValue, which applies the validator, stores the result and
 * writes it back to the field. Initialize has to run before the buttons and typed text have any
 * effect.
 */
#include "devtools/menu/widgets/PirkInputField.h"

#include <climits>

#include "core/extensions/ParseWhole.h"
#include "core/extensions/TextExtensions.h"

namespace vellicor::devtools {

void PirkInputField::SetInsideLabel(std::string label) {
    _insideLabel->GetNode()->SetActive(!label.empty());
    // The emptiness is tested before the label is moved away in the next line.
    SetAlignment(label.empty() ? HorizontalAlignment::Left : HorizontalAlignment::Right);
    _insideLabel->SetText(std::move(label));
}

void PirkInputField::SetAlignment(HorizontalAlignment alignment) {
    Label()->SetAlignment(alignment);
    // The placeholder need not be a Text, and any other kind keeps its own alignment.
    if (auto* placeholder = dynamic_cast<Text*>(Placeholder())) placeholder->SetAlignment(alignment);
}

void PirkInputFieldWithButtons::Initialize(int value, Validator validateValue) {
    // An earlier validator is cleared first, or a repeated call would apply it to the new starting
    // value.
    _validate = nullptr;
    SetValue(value);
    _validate = std::move(validateValue);
    // Listeners are attached on the first call only. Attached twice, one click on plus would add
    // 2.
    if (std::exchange(_isInitialized, true)) return;
    _field->Ended.Add(this, &PirkInputFieldWithButtons::OnEnded);
    _minus->Clicked.AddCall(this, [this] { Step(-1); });
    _plus->Clicked.AddCall(this, [this] { Step(1); });
}

void PirkInputFieldWithButtons::SetValue(int value) {
    _value = _validate ? _validate(value) : value;
    _field->SetText(std::to_string(_value));
}

void PirkInputFieldWithButtons::SetInteractable(bool interactable) {
    _field->SetInteractable(interactable);
    _minus->SetInteractable(interactable);
    _plus->SetInteractable(interactable);
}

void PirkInputFieldWithButtons::Step(int direction) {
    // The sum is made in 64 bits and then clamped, so a step up from INT_MAX stays there instead
    // of overflowing. The validator sees the clamped number.
    SetValue(static_cast<int>(std::clamp<int64_t>(int64_t{_value} + direction, INT_MIN, INT_MAX)));
}

void PirkInputFieldWithButtons::OnEnded(std::string text) {
    if (int typed = 0; ParseWhole(Trim(text), typed)) return SetValue(typed);
    // Text that is not a whole number is replaced by the last value, without running the
    // validator.
    _field->SetText(std::to_string(_value));
}

}  // namespace vellicor::devtools
