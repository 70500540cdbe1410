#pragma once

#include "devtools/menu/PirkHint.h"
#include "devtools/menu/PirkUiTemplates.h"
#include "devtools/menu/PirkValues.h"
#include "engine/ui/ScrollView.h"

namespace vellicor::devtools {

// Gives the scroll view on its node a scroll bar while it is enabled, and ends the editing of a text when a drag begins.
class PirkScrollInputGuard : public Component, public IDragHandler {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkScrollInputGuard, Component>();
        fields("scrollBar", &PirkScrollInputGuard::_scrollBar);
    }

    void OnEnabled() override;
    void OnDisabled() override;
    void OnBeginDrag(PointerEvent& event) override;

private:
    Ref<ScrollBar> _scrollBar;
};

// The panel of a page: a scrolling column to which each Create call appends a row. PirkUiTemplates explains the
// arguments. Rows are grouped by default; a label or a space begins a new group.
//
//     menu->CreateToggle("Storage is Full", false, [](bool isOn) { … });
//     PirkUiExtensions::AddIntValue(menu->Values(), PirkMessages::SessionNumber, menu->CreateButton("Session"));
//     menu->StartRefresh();
class PirkFastMenu : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkFastMenu, Component>();
        fields("content", &PirkFastMenu::_content);
        fields("hint", &PirkFastMenu::_hint);
        fields("guard", &PirkFastMenu::_guard);
    }

    Node* Content() const { return _content.Get(); }
    Rectangle* ScrollArea() const { return _guard->GetRectangle(); }  // shorten it to make room for a bar

    PirkButton* CreateButton(const std::string& text, Action clicked = {}, bool splitable = true);
    PirkLabel* CreateLabel(const std::string& text, bool splitable = false);
    Text* CreateText(const std::string& text, bool splitable = false);
    Rectangle* CreateSpace(float height, bool splitable = false);
    Dropdown* CreateDropdown(const std::string& caption, std::vector<std::string> options, int selected,
                             std::function<void(int)> changed = {}, bool splitable = true);
    Toggle* CreateToggle(const std::string& text, bool isOn, std::function<void(bool)> changed = {},
                         bool splitable = true);
    PirkInputField* CreateInputField(const std::string& text, const std::string& startValue,
                                     const std::string& placeholder, std::function<void(std::string)> ended = {},
                                     const std::string& label = {}, bool splitable = true);
    PirkSlider* CreateSlider(const std::string& text, float min, float max, float value,
                             std::function<void(float)> dragEnded = {}, bool splitable = true);
    HorizontalLayout* CreateHorizontLay(float height, bool splitable = false);
    PirkColorPicker* CreateColorPicker(const std::string& label, Color initial, std::function<void(Color)> changed);
    void Clear();  // destroys all rows

    void ShowHint(const std::string& message, const Action& action = {}) { _hint->ShowHint(message, action); }
    void HideHint() { _hint->HideHint(); }

    // The values that this panel shows. They end with it.
    PirkValueList& Values() { return _values; }
    // Makes every value report now. From then on, while the panel is enabled, it runs the action and updates the
    // values once every real second.
    void StartRefresh(Action everySecond = {});

    // A panel under an active parent is already enabled when its page gets it.
    Action OnMenuStart, OnMenuEnable, OnMenuDisable, OnMenuDestroy;

    void OnStarted() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    void ApplyScrollSetting();
    Routine Refresh();

    Ref<Node> _content;
    Ref<PirkHint> _hint;
    Ref<PirkScrollInputGuard> _guard;

    PirkValueList _values;
    bool _refreshes = false;
    Action _everySecond;
    RoutineHandle _refreshing;
};

}  // namespace vellicor::devtools
