/*
 * Shows the chosen text and, when opened, builds a list with one button for each option. The list
 * given in SetParts is a pattern: Open copies it onto a new full-screen node under the root
 * canvas, and Close destroys that node with everything on it. _opened tells whether a list is
 * open. Choosing an item goes through SetValue, which raises Changed if the value differs.
 */
#include "engine/ui/Dropdown.h"

#include <algorithm>

#include "engine/drawing/Canvas.h"
#include "engine/ui/TouchArea.h"

namespace vellicor::engine {

namespace {
constexpr int AboveEverything = 30000;
}

void Dropdown::SetOptions(std::vector<std::string> options) {
    // The buttons of an open list hold indices into the old options.
    Close();
    _options = std::move(options);
    SetValueQuietly(_value);
}

void Dropdown::SetValue(int value) {
    int before = _value;
    SetValueQuietly(value);
    if (_value != before) Changed(_value);
}

void Dropdown::SetValueQuietly(int value) {
    // Without options the index is 0, so Show checks for an empty list before it uses the index.
    _value = std::clamp(value, 0, std::max(static_cast<int>(_options.size()) - 1, 0));
    Show();
}

void Dropdown::SetParts(Text* caption, Node* list, Button* item) {
    _caption = caption;
    _list = list;
    _item = item;
    Show();
}

void Dropdown::Show() {
    if (_caption) _caption->SetText(_options.empty() ? "" : _options[static_cast<size_t>(_value)]);
}

void Dropdown::Open() {
    const Canvas* canvas = GetNode()->GetInParents<Canvas>();
    if (IsOpen() || !_list || !_item || !canvas || !IsActive()) return;
    auto known = _list->GetAllInChildren<Button>(true);
    // Finds the item's position among the list's buttons, inactive ones included, because the copy
    // has buttons of its own and can be searched by position alone.
    auto place = std::ranges::find(known, _item.Get());
    if (place == known.end())
        throw std::logic_error("the item of a drop-down is no part of its list: " + GetNode()->Path());
    Node* screen = canvas->RootCanvas()->GetNode()->AddChild("Dropdown");
    _opened = screen;
    screen->Add<Rectangle>()->Stretch();
    auto* above = screen->Add<Canvas>();
    above->SetOverrideSorting(true);
    above->SetSortingOrder(AboveEverything);
    screen->Add<TouchArea>();
    // Covers the screen behind the list, so a tap beside the list closes it.
    auto* beside = screen->Add<Button>();
    beside->Clicked.Add(this, &Dropdown::Close);

    // The copy stands where the list would be, and outside whatever clips the control.
    Node* list = _list->Copy(_list->Parent());
    auto item = list->GetAllInChildren<Button>(true);
    Node* first = item[static_cast<size_t>(place - known.begin())]->GetNode();
    list->SetParent(screen);
    for (size_t i = 0; i < _options.size(); ++i) {
        Node* made = first->Copy(first->Parent());
        made->SetActive(true);
        if (auto* text = made->GetInChildren<Text>(true)) text->SetText(_options[i]);
        made->Get<Button>()->Clicked.AddCall(this, [this, i] {
            // Closes first, so that handlers of Changed find the list closed and may set new
            // options or open it again.
            Close();
            SetValue(static_cast<int>(i));
        });
    }
    // The copied item has served as the pattern and stands for no option.
    first->DestroyNow();
    list->SetActive(true);
}

void Dropdown::Close() {
    // Emptied before the node is destroyed, so a second call does nothing.
    if (Ref<Node> opened = std::exchange(_opened, nullptr)) opened->Destroy();
}

void Dropdown::OnPointerClick(PointerEvent& event) {
    if (event.Button == PointerButton::Primary && IsInteractable()) Open();
}

void Dropdown::OnEnabled() {
    Selectable::OnEnabled();
    SetValueQuietly(_value);
}

void Dropdown::OnDisabled() {
    Selectable::OnDisabled();
    // The open list hangs under the root canvas, not under this node, and would otherwise stay on
    // the screen.
    Close();
}

}  // namespace vellicor::engine
