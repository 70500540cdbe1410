#pragma once

#include "devtools/ab/AbParamsOverrider.h"
#include "devtools/menu/PirkFastMenu.h"
#include "ui/controls/segments/SegmentedControlsV2.h"

namespace vellicor::devtools {

// The window in which a tester overrides the game's tunable values. Its tab is the mode, which holds at once. A tap
// beside the window saves the edits, and loads the gallery anew so that they show.
class OverrideAbParamsWindow : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<OverrideAbParamsWindow, Component>();
        fields("container", &OverrideAbParamsWindow::_container);
        fields("closeButtons", &OverrideAbParamsWindow::_closeButtons);
        fields("tabs", &OverrideAbParamsWindow::_tabs);
    }

    static OverrideAbParamsWindow* Open();  // over the debug menu, which must be on

    Event<> OnStateChanged;  // raised after every change of the tab

    void OnCreated() override;
    void OnStarted() override;

private:
    void OnTabChanged(int index);
    void ApplyMode();
    void Draw();
    void DrawDefaults();
    void DrawGroups();
    void DrawParams();
    void Close();
    Routine ReloadGallery();

    Ref<Node> _container;
    std::vector<Ref<Button>> _closeButtons;
    Ref<ui::SegmentedControlsV2> _tabs;
    Ref<PirkFastMenu> _menu;
    Ref<AbParamsOverrider> _overrider;
    AbParamsOverrider::Record _record;
    SelectedAbParams _mode = SelectedAbParams::Default;
};

}  // namespace vellicor::devtools
