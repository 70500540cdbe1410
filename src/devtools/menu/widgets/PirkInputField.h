#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/TextInput.h"

namespace vellicor::devtools {

// A row to type into, which grows with its text. With a label on its left, the text stands on the right.
class PirkInputField : public TextInput {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkInputField, TextInput>();
        fields("insideLabel", &PirkInputField::_insideLabel);
    }

    const std::string& InsideLabel() const { return _insideLabel->GetText(); }
    void SetInsideLabel(std::string label);
    void SetAlignment(HorizontalAlignment alignment);

private:
    Ref<Text> _insideLabel;
};

// A whole number that is typed, or stepped with two buttons.
class PirkInputFieldWithButtons : public Component {
public:
    using Validator = std::function<int(int)>;  // returns the value to take instead

    static void Describe(auto& fields) {
        fields.template Class<PirkInputFieldWithButtons, Component>();
        fields("field", &PirkInputFieldWithButtons::_field);
        fields("minus", &PirkInputFieldWithButtons::_minus);
        fields("plus", &PirkInputFieldWithButtons::_plus);
    }

    void Initialize(int value, Validator validateValue);  // shows this value without validating it
    int Value() const { return _value; }
    void SetValue(int value);
    bool Interactable() const { return _field->Interactable(); }
    void SetInteractable(bool interactable);

private:
    void Step(int direction);
    void OnEnded(std::string text);

    Ref<TextInput> _field;
    Ref<Button> _minus, _plus;
    int _value = -1;
    Validator _validate;
    bool _isInitialized = false;
};

}  // namespace vellicor::devtools
