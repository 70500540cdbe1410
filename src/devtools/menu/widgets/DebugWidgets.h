#pragma once

#include <functional>
#include <string>

#include "core/json/JsonValue.h"
#include "devtools/menu/PirkUiTemplates.h"

// The rows of which the game's own tools build their editors. `Create` appends one to the parent.
namespace vellicor::devtools {

class DebugDropdownSelector : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<DebugDropdownSelector, Component>(); }

    // The index is clamped to the options. The callback hears only of the tester's choices.
    static DebugDropdownSelector* Create(Node* parent, const std::string& testName, std::vector<std::string> options,
                                         int currentValue, std::function<void(int)> onValueChanged);
    int CurrentValue() const { return _dropdown->Value(); }

private:
    Ref<Dropdown> _dropdown;
};

// A field for a value of one type. A text that gives no such value is reported, and the last value comes back.
class DebugInputField : public Component {
public:
    using Callback = std::function<void(const JsonValue&)>;

    static void Describe(auto& fields) { fields.template Class<DebugInputField, Component>(); }

    static DebugInputField* Create(Node* parent, const std::string& fieldName, const JsonValue& startValue,
                                   const ValueType& inputType, Callback onValueChanged);
    void SetValue(const JsonValue& value);  // without the callback

private:
    void OnEditEnded(std::string text);

    const ValueType* _type = nullptr;
    std::string _currentText;
    Callback _onValueChanged;
};

// A value between two arrows.
class DebugIterator : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<DebugIterator, Component>();
        fields("name", &DebugIterator::_name);
        fields("value", &DebugIterator::_value);
        fields("previous", &DebugIterator::_previous);
        fields("next", &DebugIterator::_next);
    }

    static DebugIterator* Create(Node* parent, const std::string& fieldName, const std::string& startValue);
    void SetValue(const std::string& text) { _value->SetText(text); }

    Event<int> Stepped;  // by -1 or 1

private:
    Ref<Text> _name, _value;
    Ref<Button> _previous, _next;
};

// A titled block of nested rows.
class DebugObject : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<DebugObject, Component>(); }

    static DebugObject* Create(Node* parent, const std::string& objectName);
    Node* Content() const { return GetNode(); }
};

// A slider whose label shows its value.
class DebugSlider : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<DebugSlider, Component>(); }

    static DebugSlider* Create(Node* parent, const std::string& fieldName, float min, float max, float startValue,
                               bool wholeNumbers, std::function<void(float)> onSliderValueChanged);

private:
    void ShowValue(float value);
};

// Returns a value as a tester types it: a text without quotes, nothing for null, and JSON for the rest.
std::string PlainTextOf(const JsonValue& value);

// Appends a column that is as wide as its parent and as high as its rows.
Node* CreateColumn(Node* parent, const std::string& name, float indent = 0);

}  // namespace vellicor::devtools
