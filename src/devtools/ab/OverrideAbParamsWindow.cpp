/*
 * Shows one of three pages for the mode in force, and hands that mode to the overrider. OnCreated
 * fetches the record and the mode, and OnStarted then draws and applies them, as does each later
 * change of the tab. The pages edit one shared record in place. Close saves it and starts a
 * routine that reloads the gallery and ends by destroying the window.
 */
#include "devtools/ab/OverrideAbParamsWindow.h"

#include <algorithm>

#include "app/config/ConfigValueExtensions.h"
#include "app/features/FeatureExtensions.h"
#include "app/navigation/SceneHelper.h"
#include "app/navigation/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "devtools/ab/DebugAbTests.h"
#include "devtools/ab/ValueEditors.h"
#include "devtools/menu/PirkController.h"
#include "devtools/menu/views/PirkView.h"
#include "devtools/menu/widgets/DebugWidgets.h"
#include "engine/Preferences.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::devtools {

namespace {

constexpr const char* DefaultGroupsAppliedKey = "DefaultGroupsApplied";
constexpr double SecondsBeforeReload = 0.1;

// The plain values come first, since an object fills a screen. Each kind is sorted by name.
std::vector<app::ConfigValue> OfferedKeys() {
    using app::ConfigValueOptions;
    std::vector<app::ConfigValue> keys = app::FeatureExtensions::GetUsedConfigValues();
    std::erase_if(keys, [](app::ConfigValue key) { return ConfigValueOptions::Of(key).HideInDebug; });
    // False sorts before true, so a plain key named "Z" comes ahead of an object key named "A".
    std::ranges::sort(keys, {}, [](app::ConfigValue key) {
        return std::pair(ConfigValueOptions::Of(key).Type != nullptr, EnumName(key));
    });
    return keys;
}

}  // namespace

OverrideAbParamsWindow* OverrideAbParamsWindow::Open() {
    Node* host = PirkController::HostView()->GetNode();
    // A second call returns the window that is already under the host instead of stacking another
    // on it.
    if (auto* open = host->GetInChildren<OverrideAbParamsWindow>()) return open;
    return PirkUiTemplates::CreateItem<OverrideAbParamsWindow>(host, "OverrideAbParamsWindow");
}

void OverrideAbParamsWindow::OnCreated() {
    for (const Ref<Button>& button : _closeButtons) button->Clicked.Add(this, &OverrideAbParamsWindow::Close);
    _overrider = ProjectContext::GetInstance<AbParamsOverrider>();
    _record = _overrider->LoadOrCreate();
    _mode = _overrider->Selected();
}

void OverrideAbParamsWindow::OnStarted() {
    // The mode doubles as the index of the tab, so the segments must stand in the order of the
    // SelectedAbParams values.
    _tabs->Init({.Segments = {{"Default"}, {"Groups"}, {"Params"}},
                 .OnClick = WhileAlive(this, &OverrideAbParamsWindow::OnTabChanged),
                 .Selection = static_cast<int>(_mode)});
    Draw();
    ApplyMode();
}

void OverrideAbParamsWindow::OnTabChanged(int index) {
    _mode = static_cast<SelectedAbParams>(index);
    // The call may come from a row of the defaults page and not from the tabs, which then still
    // have to be moved.
    _tabs->SelectControl(index, true);
    // Drawing can change the record, by applying groups or filtering texts, so it comes before the
    // record is handed over.
    Draw();
    ApplyMode();
    OnStateChanged();
}

void OverrideAbParamsWindow::ApplyMode() {
    _mode == SelectedAbParams::Default ? _overrider->ResetAbParams() : _overrider->OverrideAbParams(_mode, _record);
}

void OverrideAbParamsWindow::Draw() {
    if (_menu) _menu->GetNode()->Destroy();
    _menu = PirkUiTemplates::GetFastMenuInstance(_container.Get(), EnumName(_mode));
    switch (_mode) {
        case SelectedAbParams::Default:
            return DrawDefaults();
        case SelectedAbParams::Groups:
            return DrawGroups();
        case SelectedAbParams::Params:
            return DrawParams();
    }
}

void OverrideAbParamsWindow::DrawDefaults() {
    _menu->CreateLabel("The remote configuration applies. An override starts from these texts:");
    // The table starts empty, so the rows below show just what FilterValues puts in. Keys that it
    // leaves out get no row.
    app::ConfigTexts texts;
    AbParamsOverrider::FilterValues(texts);
    // The step is ignored: either arrow leads to the page where the value can be edited.
    const auto edit = [this](int) { OnTabChanged(static_cast<int>(SelectedAbParams::Params)); };
    for (app::ConfigValue key : OfferedKeys()) {
        if (!texts.contains(key)) continue;
        DebugIterator::Create(_menu->Content(), EnumName(key), texts[key])->Stepped.AddCall(this, edit);
    }
}

void OverrideAbParamsWindow::DrawGroups() {
    Preferences& preferences = App().GetPreferences();
    const bool isFirstTime = preferences.Number(DefaultGroupsAppliedKey).value_or(0) == 0;
    _menu->CreateLabel("These replace the whole remote configuration.");
    for (const std::shared_ptr<DebugTestBase>& test : DebugAbTests::GetTests()) {
        // The callback holds the record and the overrider themselves, so it doesn't depend on the
        // window.
        const auto choose = [test, record = _record, overrider = _overrider](int index) {
            test->ApplyValues(index, *record);
            overrider->Store(*record);  // together with the choice, so that a kill can't part them
            App().GetPreferences().Set(test->Name, index);
        };
        const auto* selector = DebugDropdownSelector::Create(_menu->Content(), test->Name, test->GetGroupNames(),
                                                             preferences.Number(test->Name).value_or(0), choose);
        // Only the first drawing writes the shown groups into the record. Later ones leave it
        // alone, or opening this tab would overwrite what was edited under Params. A test without
        // groups has no index to apply.
        if (isFirstTime && !test->Groups.empty()) test->ApplyValues(selector->CurrentValue(), *_record);
    }
    preferences.Set(DefaultGroupsAppliedKey, 1);
}

void OverrideAbParamsWindow::DrawParams() {
    _menu->CreateLabel("These replace the whole remote configuration. Some hold from the next start.");
    // Comes before the editors are made, since they take their starting values from these texts.
    AbParamsOverrider::FilterValues(_record->Texts);
    for (app::ConfigValue key : OfferedKeys()) CreateValueEditor(_menu->Content(), key, _record);
}

void OverrideAbParamsWindow::Close() {
    // Hiding ends an edit that is under way, so it comes before the save.
    for (const auto& child : GetNode()->Children()) child->SetActive(false);
    _overrider->Save(*_record);
    StartRoutine(ReloadGallery());
}

Routine OverrideAbParamsWindow::ReloadGallery() {
    if (const auto windows = ProjectContext::GetInstance<ui::WindowsManager>()) {
        windows->CloseAll();
        windows->Unload();
    }
    co_await WaitReal(SecondsBeforeReload);
    ProjectContext::GetInstance<app::ScreenManager>()->LoadGalleryScreen({}, app::GalleryScreenType::Main, "undefined");
    // This has to be the last step, as the routine belongs to the window and uses its node after
    // the wait.
    GetNode()->Destroy();
}

}  // namespace vellicor::devtools
