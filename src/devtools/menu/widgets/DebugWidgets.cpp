/*
 * Builds the rows of an editor on top of the menu's templates and turns what is typed into JSON
 * values. Each Create makes the row from a template or a column, adds its component to the row's
 * node, sets the starting value and then connects the events. In an input field, edited text
 * passes through ConvertInput; a good value is stored, shown and handed to the callback, and a bad
 * one puts the last good text back and reports the problem.
 */
#include "devtools/menu/widgets/DebugWidgets.h"

#include <fmt/format.h>

#include <algorithm>

#include "core/data/SimpleText.h"
#include "devtools/menu/PirkFastMenu.h"
#include "engine/Log.h"

namespace vellicor::devtools {

namespace {

constexpr float NestedRowsIndent = 12;

template <class T>
std::optional<JsonValue> ConvertTo(const std::string& text, const ValueType& type) {
    // Types are compared by address, so this matches only when the caller passes the very object
    // that TypeOf returns. An empty result means that the next converter should be tried, not that
    // the text is bad.
    if (&type != &TypeOf<T>()) return std::nullopt;
    T value{};
    SimpleText::Read(text, &value, type);
    return JsonValue(value);
}

// Throws std::invalid_argument for a text of another form, and std::out_of_range for too large a number.
JsonValue ConvertInput(const std::string& text, const ValueType& type) {
    // A string is taken as typed, even when it looks like a number or like JSON.
    if (type.kind == ValueKind::String) return text;
    // At most one converter matches the type. The others return before they read the text, so the
    // parse errors that escape from here concern the right type.
    for (auto convert : {ConvertTo<bool>, ConvertTo<int>, ConvertTo<uint32_t>, ConvertTo<float>, ConvertTo<double>}) {
        if (std::optional<JsonValue> value = convert(text, type)) return *value;
    }
    // Types without a converter of their own are typed as JSON.
    const std::optional<JsonValue> value = JsonValue::TryParse(text);
    // The form must agree with the type: for a list, [1, 2] is accepted and {} is refused, while
    // for any other type reaching this point [1, 2] is refused.
    if (!value || value->IsList() != (type.kind == ValueKind::List)) throw std::invalid_argument(text);
    return *value;
}

}  // namespace

std::string PlainTextOf(const JsonValue& value) {
    if (value.IsNone()) return {};
    return value.IsText() ? value.To<std::string>() : value.ToText();
}

Node* CreateColumn(Node* parent, const std::string& name, float indent) {
    Node* column = parent->AddChild(name);
    column->Add<Rectangle>();
    auto* layout = column->Add<VerticalLayout>();
    layout->SetExpand(true, false);
    layout->SetPadding({.Left = indent});
    return column;
}

DebugDropdownSelector* DebugDropdownSelector::Create(Node* parent, const std::string& testName,
                                                     std::vector<std::string> options, int currentValue,
                                                     std::function<void(int)> onValueChanged) {
    // With three options, 7 becomes 2 and -1 becomes 0. Without options the upper bound is -1, and
    // the outer max still gives 0. The size has to be read here, before the options are moved away
    // below.
    const int index = std::max(0, std::min(currentValue, static_cast<int>(options.size()) - 1));
    Dropdown* dropdown =
        PirkUiTemplates::CreateDropdown(parent, testName, std::move(options), index, std::move(onValueChanged));
    auto* selector = dropdown->GetNode()->Add<DebugDropdownSelector>();
    selector->_dropdown = dropdown;
    return selector;
}

DebugInputField* DebugInputField::Create(Node* parent, const std::string& fieldName, const JsonValue& startValue,
                                         const ValueType& inputType, Callback onValueChanged) {
    PirkInputField* input = PirkUiTemplates::CreateInputField(parent, fieldName, "", "", {}, fieldName);
    auto* field = input->GetNode()->Add<DebugInputField>();
    // Only the address is kept, so the type description must outlive the field.
    field->_type = &inputType;
    field->_onValueChanged = std::move(onValueChanged);
    // The starting value is set before the listener is attached and through SetValue, so it never
    // reaches the callback.
    field->SetValue(startValue);
    input->Ended.Add(field, &DebugInputField::OnEditEnded);
    return field;
}

void DebugInputField::SetValue(const JsonValue& value) {
    // _currentText always holds the text of the last accepted value. OnEditEnded compares with it
    // and falls back to it.
    _currentText = PlainTextOf(value);
    Get<PirkInputField>()->SetText(_currentText);
}

void DebugInputField::OnEditEnded(std::string text) {
    // Leaving the field without a change neither converts the text nor calls the callback.
    if (text == _currentText) return;
    std::string problem;
    try {
        const JsonValue value = ConvertInput(text, *_type);
        // Showing the converted value replaces the typed text with the value's own form, so that
        // the next comparison is made with what the field displays.
        SetValue(value);
        return _onValueChanged(value);
    } catch (const std::invalid_argument&) {
        problem = fmt::format("Incorrect input value: {}. Enter value of {} type", text, EnumName(_type->kind));
    } catch (const std::out_of_range& error) {
        problem = error.what();
    }
    // _currentText was not touched when the conversion failed, so this brings back the last
    // accepted text.
    Get<PirkInputField>()->SetText(_currentText);
    LogWarning(problem);
    // The hint appears only for a field inside a PirkFastMenu; elsewhere the warning in the log is
    // the only report.
    if (auto* menu = GetInParents<PirkFastMenu>()) menu->ShowHint(problem);
}

DebugIterator* DebugIterator::Create(Node* parent, const std::string& fieldName, const std::string& startValue) {
    auto* iterator = PirkUiTemplates::CreateItem<DebugIterator>(parent, fieldName, true);
    iterator->_name->SetText(fieldName);
    iterator->SetValue(startValue);
    // The arrows only announce a direction. The shown value stays as it is until a listener of
    // Stepped calls SetValue.
    iterator->_previous->Clicked.AddCall(iterator, [iterator] { iterator->Stepped(-1); });
    iterator->_next->Clicked.AddCall(iterator, [iterator] { iterator->Stepped(1); });
    return iterator;
}

DebugObject* DebugObject::Create(Node* parent, const std::string& objectName) {
    // The search starts at the parent, before this block has its own DebugObject, so a block
    // cannot take itself for its parent.
    const bool isNested = parent->GetInParents<DebugObject>() != nullptr;
    // Each nested column is indented within the one around it, so the indents add up: 0 for the
    // outer block, 12 for the next and 24 for the third.
    Node* block = CreateColumn(parent, objectName, isNested ? NestedRowsIndent : 0);
    PirkUiTemplates::CreateLabel(block, objectName);
    return block->Add<DebugObject>();
}

DebugSlider* DebugSlider::Create(Node* parent, const std::string& fieldName, float min, float max, float startValue,
                                 bool wholeNumbers, std::function<void(float)> onSliderValueChanged) {
    PirkSlider* row = PirkUiTemplates::CreateSlider(parent, fieldName, min, max, startValue);
    auto* slider = row->GetNode()->Add<DebugSlider>();
    slider->ShowValue(startValue);
    // The listeners are attached after this, so a change of the value caused by this setting does
    // not reach the callback.
    row->GetSlider()->SetWholeNumbers(wholeNumbers);
    row->GetSlider()->Changed.Add(slider, &DebugSlider::ShowValue);
    row->GetSlider()->Changed.AddCall(slider, std::move(onSliderValueChanged));
    return slider;
}

void DebugSlider::ShowValue(float value) {
    // Four significant digits are shown, so 0.123456 reads 0.1235 and 12345.6 reads 1.235e+04.
    // Only the label is rounded; the callback gets the slider's value itself.
    Get<PirkSlider>()->Label()->SetText(fmt::format("{}: {:.4g}", GetNode()->Name(), value));
}

}  // namespace vellicor::devtools
