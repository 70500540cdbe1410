#pragma once

#include "engine/Rectangle.h"

namespace vellicor::game {

// Places what stands in the bar at the top of the game screen: as usual, or closer together, with a wider hint button.
// Lengths are units of the bar; insets are the invisible margins of the buttons.
class NavBarProgressExpandLayout : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<NavBarProgressExpandLayout, Component>();
        fields("navBar", &NavBarProgressExpandLayout::_navBar);
        fields("backButton", &NavBarProgressExpandLayout::_backButton);
        fields("progressBlock", &NavBarProgressExpandLayout::_progressBlock);
        fields("progressSlider", &NavBarProgressExpandLayout::_progressSlider);
        fields("presentContainer", &NavBarProgressExpandLayout::_presentContainer);
        fields("hintButton", &NavBarProgressExpandLayout::_hintButton);
        fields("gap", &NavBarProgressExpandLayout::_gap);
        fields("minBarWidth", &NavBarProgressExpandLayout::_minBarWidth);
        fields("backVisualInset", &NavBarProgressExpandLayout::_backVisualInset);
        fields("hintVisualInset", &NavBarProgressExpandLayout::_hintVisualInset);
        fields("presentVisualInset", &NavBarProgressExpandLayout::_presentVisualInset);
        fields("collapsedBarCenterOffset", &NavBarProgressExpandLayout::_collapsedBarCenterOffset);
        fields("collapsedBarWidth", &NavBarProgressExpandLayout::_collapsedBarWidth);
        fields("collapsedPresentRightMargin", &NavBarProgressExpandLayout::_collapsedPresentRightMargin);
        fields("collapsedHintWidth", &NavBarProgressExpandLayout::_collapsedHintWidth);
        fields("hintRightMargin", &NavBarProgressExpandLayout::_hintRightMargin);
        fields("expandedHintWidth", &NavBarProgressExpandLayout::_expandedHintWidth);
        fields("expandProgress", &NavBarProgressExpandLayout::_expandProgress);
        fields("preferredBarWidth", &NavBarProgressExpandLayout::_preferredBarWidth);
    }

    float ExpandProgress() const { return _expandProgress; }  // 0 to 1
    float HintRightX() const;
    bool HasPresent() const;
    float MaxHintWidth() const;
    void SetPreferredBarWidth(float width);
    void SetExpandedHintWidth(float width);  // as far as there is room
    void SetExpandProgress(float progress);
    void Solve();
    void CaptureCollapsedPose();  // takes what is seen now for the usual places

    void OnEnabled() override { Solve(); }
    void OnResized() override { Solve(); }
    void OnUpdate() override;

private:
    Ref<Rectangle> _navBar, _backButton, _progressBlock, _progressSlider, _presentContainer, _hintButton;
    float _gap = 8, _minBarWidth = 102;
    float _backVisualInset = 6, _hintVisualInset = 6, _presentVisualInset = 0;
    float _collapsedBarCenterOffset = -4.5f, _collapsedBarWidth = 135, _collapsedPresentRightMargin = 59,
          _collapsedHintWidth = 44;
    float _hintRightMargin = 9, _expandedHintWidth = 155;
    float _expandProgress = 0, _preferredBarWidth = -1;
    bool _lastHasPresent = false;
};

}  // namespace vellicor::game
