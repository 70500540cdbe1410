/*
 * Passes a number typed for one goal to the callback given in Initialize. The goal's id is kept
 * only in the visible label, so what the label holds at the tap is what goes out as the id.
 */
#pragma once

#include "core/extensions/ParseWhole.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextInput.h"

namespace vellicor::goals {

// Lets a tester set the count of one goal.
class TodaysGoalDebugInputField : public Component {
public:
    using OnChangeData = std::function<void(const std::string& id, int value)>;

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalDebugInputField, Component>();
        fields("idText", &TodaysGoalDebugInputField::_idText);
        fields("inputField", &TodaysGoalDebugInputField::_inputField);
        fields("applyButton", &TodaysGoalDebugInputField::_applyButton);
    }

    void Initialize(std::string id, OnChangeData onChangeData) {
        _idText->SetText(std::move(id));
        _onChangeData = std::move(onChangeData);
    }

    void OnCreated() override { _applyButton->Clicked.Add(this, &TodaysGoalDebugInputField::Apply); }

private:
    void Apply() {
        int value = 0;  // for a text that is no number
        ParseWhole(_inputField->GetText(), value);
        // The field is overwritten with the parsed number, so the tester sees what is sent: for
        // "abc" both the field and the callback get 0.
        _inputField->SetText(std::to_string(value));
        if (_onChangeData) _onChangeData(_idText->GetText(), value);
    }

    Ref<Text> _idText;
    Ref<TextInput> _inputField;
    Ref<Button> _applyButton;
    OnChangeData _onChangeData;
};

}  // namespace vellicor::goals
