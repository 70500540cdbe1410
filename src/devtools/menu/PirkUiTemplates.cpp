#include "devtools/menu/PirkUiTemplates.h"

#include "devtools/menu/PirkFastMenu.h"
#include "devtools/menu/widgets/PirkSplitable.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"

namespace vellicor::devtools {

namespace {

const PirkUiTemplates& Catalogue() {
    struct LoadedCatalogue {
        std::shared_ptr<PirkUiTemplates> Asset;
    };
    auto& catalogue = App().Shared<LoadedCatalogue>().Asset;
    if (!catalogue) catalogue = App().GetAssets().Get<PirkUiTemplates>(PirkUiTemplates::Shipped);
    return *catalogue;
}

Component* ComponentOfKind(const Node& node, const ClassInfo& kind) {
    for (const auto& component : node.Components()) {
        if (component->Type().Class == &kind) return component.get();
    }
    return nullptr;
}

// Throws NoneError if the catalogue lacks the kind.
template <class T>
T* CreateRequired(Node* parent, const std::string& text, bool splitable) {
    return &*Ref(PirkUiTemplates::CreateItem<T>(parent, text, splitable));
}

template <class... Args>
void ListenIfGiven(Event<Args...>& event, Component* control, std::function<void(Args...)> listener) {
    if (listener) event.AddCall(control, std::move(listener));
}

// A height of 0 or less keeps the template's.
void SetRowHeight(Component& row, float height) {
    if (height <= 0) return;
    row.GetRectangle()->SetHeight(height);
    row.Get<LayoutElement>()->SetPreferredHeight(height);
}

}  // namespace

const Template* FindTemplateOfKind(const std::vector<std::shared_ptr<Template>>& templates, const ClassInfo& kind) {
    for (const auto& candidate : templates) {
        if (candidate && ComponentOfKind(candidate->Prototype(), kind)) return candidate.get();
    }
    return nullptr;
}

Component* PirkUiTemplates::CreateItem(const ClassInfo& kind, Node* parent, const std::string& text, bool splitable) {
    const Template* source = FindTemplateOfKind(Catalogue().Templates, kind);
    if (!source) return nullptr;
    Node* node =
        splitable && parent ? PirkSplitable::AppendRow(source->Prototype(), parent) : source->Instantiate(parent);
    node->SetName(text);
    return ComponentOfKind(*node, kind);
}

PirkFastMenu* PirkUiTemplates::GetFastMenuInstance(Node* parent, const std::string& name) {
    return CreateRequired<PirkFastMenu>(parent, name, false);
}

PirkButton* PirkUiTemplates::CreateButton(Node* parent, const std::string& text, Action clicked, bool splitable) {
    auto* button = CreateRequired<PirkButton>(parent, text, splitable);
    ListenIfGiven(button->Clicked, button, std::move(clicked));
    return button->SetMainText(text);
}

PirkLabel* PirkUiTemplates::CreateLabel(Node* parent, const std::string& text, bool splitable) {
    auto* label = CreateRequired<PirkLabel>(parent, text, splitable);
    label->Label()->SetText(text);
    return label;
}

Text* PirkUiTemplates::CreateText(Node* parent, const std::string& text, bool splitable) {
    return CreateLabel(parent, text, splitable)->Label();
}

Rectangle* PirkUiTemplates::CreateSpace(Node* parent, float height, bool splitable) {
    auto* space = CreateRequired<PirkSpace>(parent, "PirkSpace", splitable);
    SetRowHeight(*space, height);
    return space->GetRectangle();
}

Dropdown* PirkUiTemplates::CreateDropdown(Node* parent, const std::string& caption, std::vector<std::string> options,
                                          int selected, std::function<void(int)> changed, bool splitable) {
    auto* dropdown = CreateRequired<Dropdown>(parent, caption, splitable);
    dropdown->GetInChildren<Text>(true)->SetText(caption);
    std::erase(options, "");
    dropdown->SetOptions(std::move(options));
    dropdown->SetValue(selected);
    ListenIfGiven(dropdown->Changed, dropdown, std::move(changed));
    return dropdown;
}

Toggle* PirkUiTemplates::CreateToggle(Node* parent, const std::string& text, bool isOn,
                                      std::function<void(bool)> changed, bool splitable) {
    auto* row = CreateRequired<PirkToggleSwitch>(parent, text, splitable);
    row->SetTitle(text);
    row->SetIsOn(isOn);
    auto* toggle = row->Get<Toggle>();
    ListenIfGiven(toggle->Changed, toggle, std::move(changed));
    return toggle;
}

PirkInputField* PirkUiTemplates::CreateInputField(Node* parent, const std::string& text, const std::string& startValue,
                                                  const std::string& placeholder,
                                                  std::function<void(std::string)> ended, const std::string& label,
                                                  bool splitable) {
    auto* field = CreateRequired<PirkInputField>(parent, text, splitable);
    field->SetText(startValue);
    if (auto* hint = dynamic_cast<Text*>(field->Placeholder())) hint->SetText(placeholder);
    field->SetInsideLabel(label);
    ListenIfGiven(field->Ended, field, std::move(ended));
    return field;
}

PirkSlider* PirkUiTemplates::CreateSlider(Node* parent, const std::string& text, float min, float max, float value,
                                          std::function<void(float)> dragEnded, bool splitable) {
    auto* row = CreateRequired<PirkSlider>(parent, text, splitable);
    row->Label()->SetText(text);
    row->GetSlider()->SetRange(min, max);
    row->GetSlider()->SetValue(value);
    ListenIfGiven(row->OnEndSliderDrag, row, std::move(dragEnded));
    return row;
}

HorizontalLayout* PirkUiTemplates::CreateHorizontLay(Node* parent, float height, bool splitable) {
    auto* row = CreateRequired<PirkHorizontLay>(parent, "PirkHorizontLay", splitable);
    SetRowHeight(*row, height);
    return row->LayoutGroup();
}

PirkColorPicker* PirkUiTemplates::CreateColorPicker(Node* parent, const std::string& label, Color initial,
                                                    std::function<void(Color)> changed, bool splitable) {
    auto* picker = CreateRequired<PirkColorPicker>(parent, "PirkColorPicker_" + label, splitable);
    picker->Initialize(label, initial, std::move(changed));
    return picker;
}

}  // namespace vellicor::devtools
