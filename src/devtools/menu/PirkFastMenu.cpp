/*
 * Builds a scrolling debug page row by row and keeps the values on it up to date. The Create calls
 * pass the content node to PirkUiTemplates as the parent of the new row. StartRefresh starts a
 * routine that works once per real second; hiding the panel stops it, and showing the panel starts
 * it again because `_refreshes` stays set. The guard attaches or removes the scroll bar as the
 * controller's setting demands, which the panel reads each time it is started or enabled.
 */
#include "devtools/menu/PirkFastMenu.h"

#include "devtools/menu/PirkController.h"
#include "devtools/menu/widgets/PirkSplitable.h"
#include "engine/Application.h"
#include "engine/input/Input.h"

namespace vellicor::devtools {

void PirkScrollInputGuard::OnEnabled() {
    _scrollBar->GetNode()->SetActive(true);
    Get<ScrollView>()->SetBars(nullptr, _scrollBar.Get(), ScrollBarMode::AutoHideAndExpand);
}

// Removes the bar only when the component itself was switched off, as ApplyScrollSetting does it.
// If the node merely went inactive, the bar stays attached for the next time.
void PirkScrollInputGuard::OnDisabled() {
    if (Enabled() || !_scrollBar) return;  // the whole page is being hidden or destroyed
    auto* view = Get<ScrollView>();
    view->SetBars(nullptr, nullptr, ScrollBarMode::Permanent);
    // Moves the right edge back to the full width, so that no gap stays where the bar was. The y
    // offset is kept.
    view->Viewport()->SetOffsetMax({0, view->Viewport()->OffsetMax().y});
    _scrollBar->GetNode()->SetActive(false);
}

void PirkScrollInputGuard::OnBeginDrag(PointerEvent&) {
    App().GetInput().Select(nullptr);
}

PirkButton* PirkFastMenu::CreateButton(const std::string& text, Action clicked, bool splitable) {
    return PirkUiTemplates::CreateButton(Content(), text, std::move(clicked), splitable);
}

PirkLabel* PirkFastMenu::CreateLabel(const std::string& text, bool splitable) {
    return PirkUiTemplates::CreateLabel(Content(), text, splitable);
}

Text* PirkFastMenu::CreateText(const std::string& text, bool splitable) {
    return PirkUiTemplates::CreateText(Content(), text, splitable);
}

Rectangle* PirkFastMenu::CreateSpace(float height, bool splitable) {
    return PirkUiTemplates::CreateSpace(Content(), height, splitable);
}

Dropdown* PirkFastMenu::CreateDropdown(const std::string& caption, std::vector<std::string> options, int selected,
                                       std::function<void(int)> changed, bool splitable) {
    return PirkUiTemplates::CreateDropdown(Content(), caption, std::move(options), selected, std::move(changed),
                                           splitable);
}

Toggle* PirkFastMenu::CreateToggle(const std::string& text, bool isOn, std::function<void(bool)> changed,
                                   bool splitable) {
    return PirkUiTemplates::CreateToggle(Content(), text, isOn, std::move(changed), splitable);
}

PirkInputField* PirkFastMenu::CreateInputField(const std::string& text, const std::string& startValue,
                                               const std::string& placeholder, std::function<void(std::string)> ended,
                                               const std::string& label, bool splitable) {
    return PirkUiTemplates::CreateInputField(Content(), text, startValue, placeholder, std::move(ended), label,
                                             splitable);
}

PirkSlider* PirkFastMenu::CreateSlider(const std::string& text, float min, float max, float value,
                                       std::function<void(float)> dragEnded, bool splitable) {
    return PirkUiTemplates::CreateSlider(Content(), text, min, max, value, std::move(dragEnded), splitable);
}

HorizontalLayout* PirkFastMenu::CreateHorizontLay(float height, bool splitable) {
    return PirkUiTemplates::CreateHorizontLay(Content(), height, splitable);
}

PirkColorPicker* PirkFastMenu::CreateColorPicker(const std::string& label, Color initial,
                                                 std::function<void(Color)> changed) {
    return PirkUiTemplates::CreateColorPicker(Content(), label, initial, std::move(changed));
}

void PirkFastMenu::Clear() {
    // The callbacks of the values point at the rows.
    _values.clear();
    // `_refreshes` stays set and a running routine goes on, so values added for the new rows are
    // updated without another StartRefresh.
    _everySecond = nullptr;
    DestroyRows(*_content);
    // Without this, the new rows would start at the scroll position of the old ones.
    _content->GetRectangle()->SetAnchoredPosition({});
}

void PirkFastMenu::StartRefresh(Action everySecond) {
    _refreshes = true;
    _everySecond = std::move(everySecond);
    ForEachValue(_values, &IPirkValueUpdatable::ForceValueChanged);
    // A second call replaces the earlier routine. Otherwise two of them would run side by side and
    // update everything twice a second.
    _refreshing.Stop();
    // An inactive panel starts nothing here. OnEnabled does it once the panel is shown.
    if (IsActive()) _refreshing = StartRoutine(Refresh());
}

void PirkFastMenu::OnStarted() {
    Call(OnMenuStart);
    ApplyScrollSetting();
}

void PirkFastMenu::OnEnabled() {
    Call(OnMenuEnable);
    // Reads the setting again, so that a change made while the page was hidden takes effect now.
    ApplyScrollSetting();
    // OnMenuEnable may have called StartRefresh just before, in which case the routine is running
    // already.
    if (_refreshes && !_refreshing.IsRunning()) _refreshing = StartRoutine(Refresh());
}

void PirkFastMenu::OnDisabled() {
    _refreshing.Stop();
    Call(OnMenuDisable);
}

void PirkFastMenu::OnDestroyed() {
    Call(OnMenuDestroy);
    // Releases whatever the page's callbacks have captured.
    OnMenuStart = OnMenuEnable = OnMenuDisable = OnMenuDestroy = _everySecond = nullptr;
    _values.clear();
}

void PirkFastMenu::ApplyScrollSetting() {
    if (_guard) _guard->SetEnabled(PirkController::IsVerticalScrollBar());
}

Routine PirkFastMenu::Refresh() {
    while (true) {
        // Calls a copy, because the action may call Clear or StartRefresh. Both overwrite
        // `_everySecond`, which would destroy the function while it runs.
        Call(Action(_everySecond));
        ForEachValue(_values, &IPirkValueUpdatable::Update);
        // The wait comes last, so each new routine does its work once before it first pauses.
        co_await WaitReal(1);
    }
}

}  // namespace vellicor::devtools
