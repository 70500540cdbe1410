#pragma once

#include "ui/controls/segments/SegmentedControlsV2Item.h"

namespace vellicor::ui {

struct SegmentedControlsSetupV2 {
    struct SegmentedControlsSetupItemV2 {
        std::string Title;
        std::optional<std::string> Badge{};
    };

    std::vector<SegmentedControlsSetupItemV2> Segments;
    std::function<void(int index)> OnClick{};
    int Selection = 0;
    bool Subscribed = true;  // taps are reported only while it is set
};

// A strip of equally wide tabs, with a marker that slides under the selected one. A tap only reports its index: the
// owner decides and calls SelectControl. Items, separators and the marker are anchored at their parents' left edges.
class SegmentedControlsV2 : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<SegmentedControlsV2, Component>();
        fields("root", &SegmentedControlsV2::_root);
        fields("separatorTemplate", &SegmentedControlsV2::_separatorPrefab);
        fields("separatorParent", &SegmentedControlsV2::_separatorParent);
        fields("itemTemplate", &SegmentedControlsV2::_itemPrefab);
        fields("itemParent", &SegmentedControlsV2::_itemParent);
        fields("selection", &SegmentedControlsV2::_selection);
        fields("changeSelectionDurationIn", &SegmentedControlsV2::_changeSelectionDurationIn);
        fields("changeSelectionDuration", &SegmentedControlsV2::_changeSelectionDuration);
        fields("colors", &SegmentedControlsV2::_colorSetup);
    }

    // May be called again with other segments; items and separators are reused.
    void Init(SegmentedControlsSetupV2 settings);
    void Subscribe() { _settings.Subscribed = true; }
    void Unsubscribe() { _settings.Subscribed = false; }

    int SelectedIndex() const { return _selectedIndex; }
    // These two ignore an index outside the segments.
    void SelectControl(int index, bool animated);
    void SetControlBadge(int index, const std::optional<std::string>& value);
    void SetPanelState(bool isOn) { _root->SetActive(isOn); }

    // Lays everything out for the current width.
    void OnRotate();
    void OnResized() override { OnRotate(); }

private:
    int Count() const { return static_cast<int>(_settings.Segments.size()); }
    void BuildItems();
    void BuildSeparators();
    void ShowSeparators(bool animated);
    void MoveSelection(bool animated);
    void OnClick(int index);

    Ref<Node> _root;
    std::shared_ptr<Template> _separatorPrefab, _itemPrefab;
    Ref<Rectangle> _separatorParent, _itemParent, _selection;
    float _changeSelectionDurationIn = 0.1f;  // of the press
    float _changeSelectionDuration = 0.3f;
    SegmentedControlsColorSetup _colorSetup;

    SegmentedControlsSetupV2 _settings;
    int _selectedIndex = -1;
    std::vector<Ref<SegmentedControlsV2Item>> _items;  // the spare ones last
    std::vector<Ref<Image>> _separators;
};

}  // namespace vellicor::ui
