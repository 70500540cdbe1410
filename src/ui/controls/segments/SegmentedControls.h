/*
 * Declares a strip of segments with titles and counters, along with a small interface for asking a
 * component for a colour. The owner fills a SegmentedControlsSetup, hands it to
 * SegmentedControls::Init and then calls SelectControl, as the strip starts without a selection. A
 * segment inherits its titles, click and cross-fade from SegmentTitles and adds the counter. The
 * colour provider shares nothing with the strip.
 */
#pragma once

#include "engine/assets/Template.h"
#include "engine/drawing/Image.h"
#include "engine/ui/LineLayout.h"
#include "ui/controls/segments/SegmentTitles.h"

// The first version of the segmented control: layout groups place its items, which can be hidden one by one and carry
// counters. New screens use SegmentedControlsV2.
namespace vellicor::ui {

struct SegmentedControlsSetup {
    std::vector<std::pair<std::string, int>> Segments;  // title and counter
    // Gets the clicked segment's place in Segments, counted from 0; may be left empty.
    std::function<void(int index)> OnClick{};
};

class SegmentedControlsItem : public SegmentTitles {
public:
    static void Describe(auto& fields) {
        fields.template Class<SegmentedControlsItem, SegmentTitles>();
        fields("counterText", &SegmentedControlsItem::_counterText);
        fields("counter", &SegmentedControlsItem::_counterObject);
    }

    void Init(const std::string& title, int counterValue, Action onClick);
    void SetSelection(bool isSelected, float seconds, Ease ease);  // at once for 0 seconds
    void SetCounter(int count);                                    // 0 hides it

private:
    Ref<Text> _counterText;
    Ref<Node> _counterObject;
};

class SegmentedControls : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<SegmentedControls, Component>();
        fields("root", &SegmentedControls::_root);
        fields("itemTemplate", &SegmentedControls::_itemPrefab);
        fields("separatorTemplate", &SegmentedControls::_separatorPrefab);
        fields("itemParent", &SegmentedControls::_layoutGroup);
        fields("separatorParent", &SegmentedControls::_parentSeparators);
        fields("selection", &SegmentedControls::_selectionRT);
        fields("changeSelectionDuration", &SegmentedControls::_changeSelectionDuration);
        fields("selectionEase", &SegmentedControls::_selectionEase);
    }

    // Builds everything anew; nothing is selected until SelectControl.
    void Init(const SegmentedControlsSetup& settings);
    // Ignores an index that is out of range or already selected. Without animation a running slide
    // of the marker is stopped and it jumps.
    void SelectControl(int index, bool animated);
    void SetControlsPanelState(bool isOn) { _root->SetActive(isOn); }
    // Hides or shows a segment without renumbering the others, so indices keep the meaning they
    // had in Init.
    void SetControlsItemState(int index, bool isOn);
    void SetControlsItemCount(int index, int count);

private:
    // False for -1 too, which lets SelectControl skip the deselection when nothing is selected
    // yet.
    bool Has(int index) const { return index >= 0 && index < std::ssize(_controls); }
    void FadeSeparators(float seconds);

    Ref<Node> _root, _parentSeparators;
    std::shared_ptr<Template> _itemPrefab, _separatorPrefab;
    Ref<LineLayout> _layoutGroup;
    Ref<Rectangle> _selectionRT;
    float _changeSelectionDuration = 0.3f;
    Ease _selectionEase = Ease::InOutQuart;

    // In the order of the setup, so a segment's index is its place here. There is one separator
    // fewer: three segments have two.
    std::vector<Ref<SegmentedControlsItem>> _controls;
    std::vector<Ref<Image>> _separators;
    int _selectedIndex = -1;
    // The template's opacity, taken in Init; separators away from the selection return to it.
    float _separatorAlpha = 1;
};

// Lets code take a colour without knowing which component supplies it.
class IColorProvider {
public:
    virtual ~IColorProvider() = default;
    virtual Color GetColor() const = 0;
};

// Tells the colour of a graphic, the node's own by default; clear without one.
class ColorProviderGraphic : public Component, public IColorProvider {
public:
    static void Describe(auto& fields) {
        fields.template Class<ColorProviderGraphic, Component>();
        fields("graphic", &ColorProviderGraphic::_graphic);
    }

    Color GetColor() const override {
        const Graphic* graphic = _graphic ? _graphic.Get() : Get<Graphic>();
        return graphic ? graphic->GetColor() : Clear;
    }

private:
    Ref<Graphic> _graphic;
};

}  // namespace vellicor::ui
