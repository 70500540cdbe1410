/*
 * Declares a tab of the segmented control with its badge, and the colours and settings they are
 * given. A SegmentedControlsColorSetup is resolved through Apply and then copied into the setup of
 * a tab, which passes it on to the badge. The tab gets its titles and cross-fade from
 * SegmentTitles and adds the badge and the reaction to the pointer.
 */
#pragma once

#include "engine/assets/Template.h"
#include "engine/drawing/Image.h"
#include "ui/controls/segments/SegmentTitles.h"

namespace vellicor::ui {

// The colours of one segmented control.
struct SegmentedControlsColorSetup {
    static void Describe(auto& fields) {
        using Self = SegmentedControlsColorSetup;
        fields.template Class<Self>();
        fields("needUpdateColors", &Self::NeedUpdateColors);
        fields("separator", &Self::SeparatorColor);
        fields("textSelected", &Self::TextSelectedColor);
        fields("textDeselected", &Self::TextDeselectedColor);
        fields("badge", &Self::BadgeColor);
        fields("badgeText", &Self::BadgeTextColor);
        fields("separatorKey", &Self::SeparatorKey);
        fields("textSelectedKey", &Self::TextSelectedKey);
        fields("textDeselectedKey", &Self::TextDeselectedKey);
        fields("badgeKey", &Self::BadgeKey);
        fields("badgeTextKey", &Self::BadgeTextKey);
    }

    bool NeedUpdateColors = true;  // false: the colours stay as the template has them
    Color SeparatorColor, TextSelectedColor, TextDeselectedColor, BadgeColor, BadgeTextColor;
    // The keys are read by Apply alone; with NeedUpdateColors unset they have no effect.
    std::string SeparatorKey = "segmented_controls_separator";
    std::string TextSelectedKey = "CalloutText";
    std::string TextDeselectedKey = "segmented_controls_deselect_text";
    std::string BadgeKey = "segmented_controls_counter_bg";
    std::string BadgeTextKey = "segmented_controls_counter_text";

    // Looks the keys up; one that the theme lacks gives a clear colour.
    void Apply();
};

class SegmentedControlsV2Badge : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<SegmentedControlsV2Badge, Component>();
        fields("text", &SegmentedControlsV2Badge::_text);
        fields("background", &SegmentedControlsV2Badge::_background);
    }

    // Takes the finished colours and not the keys, so Apply has to have run before if the theme is
    // to count.
    void Configure(const SegmentedControlsColorSetup& colors);
    void Setup(const std::optional<std::string>& text);  // null hides the badge

private:
    Ref<Text> _text;
    Ref<Image> _background;
};

struct SegmentedControlsV2ItemSetup {
    // The state at Init only; later changes go to _selectionIsOn and leave this as it was.
    bool IsOn = false;
    Action OnClick;
    std::string Text;
    // Null means no badge, while an empty string still shows one, without text.
    std::optional<std::string> BadgeValue;
    // In seconds: the first is for the cross-fade and for growing back, the second for shrinking
    // under the finger.
    float SelectionDuration = 0, SelectionDurationIn = 0;
    // The size of a pressed title, where 1 is the full one. SegmentedControlsV2 doesn't set it, so
    // its tabs use this value.
    float MinScale = 0.9f;
    SegmentedControlsColorSetup Colors;
};

// One segment. Its title shrinks under the finger while it isn't selected.
class SegmentedControlsV2Item : public SegmentTitles, public IPointerDownHandler, public IPointerExitHandler {
public:
    static void Describe(auto& fields) {
        fields.template Class<SegmentedControlsV2Item, SegmentTitles>();
        fields("badgeTemplate", &SegmentedControlsV2Item::_badgePrefab);
        fields("badgeParent", &SegmentedControlsV2Item::_badgeParent);
    }

    // May be called again on the same tab, which then reuses its badge.
    void Init(SegmentedControlsV2ItemSetup setup);
    // Does nothing if the state is the same, so the strip can call it on all its tabs.
    void SetSelection(bool isSelected, bool animated);
    void SetBadge(const std::optional<std::string>& value);

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    void OnEnabled() override;

private:
    void ScaleTitles(float scale, float seconds);

    std::shared_ptr<Template> _badgePrefab;
    Ref<Node> _badgeParent;

    // Kept after Init, because a badge made later still needs the colours and the pointer handlers
    // need the durations.
    SegmentedControlsV2ItemSetup _settings;
    Ref<SegmentedControlsV2Badge> _badge;  // made when it is first needed
    float _titleScale = 1;                 // that the titles have, or are on their way to
    std::shared_ptr<Sequence> _sequenceClick;
};

}  // namespace vellicor::ui
