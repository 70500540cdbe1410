/*
 * Lays out a leaderboards screen from the top down. ConfigureView first places the tabs, then the
 * panel beneath them, and gives the lists what is left above the button. Each step returns the
 * height that it takes, or 0 when its part is hidden or absent, and the next step starts from
 * there. It can be called again whenever the parts on show change, since the tabs and the panel
 * are kept once created.
 */
#include "liveops/leaderboards/LeaderboardsLayoutConfigurator.h"

#include <algorithm>

#include "core/screen/ScreenUtils.h"

namespace vellicor::leaderboards {

float LeaderboardsMaintenancePanel::Configure(float widthLimit) {
    Rectangle& panel = *GetRectangle();
    const bool isTablet = ScreenUtils::IsTablet();
    // On a tablet the panel hangs from the top centre with a width of its own. On a phone it is
    // anchored to both sides, where a size delta of 0 means the full width of the parent.
    panel.SetAnchors({isTablet ? 0.5f : 0, 1}, {isTablet ? 0.5f : 1, 1});
    panel.SetSizeDelta({isTablet ? std::min(widthLimit, _tabletWidth) : 0, panel.SizeDelta().y});
    _text->SetWraps(true);
    // Measured only after the width and the wrapping are set, as both decide how many lines the
    // text takes. With the default sizes, a text 40 high gives 24 + 54 = 78, and one 70 high gives
    // 94.
    const float height = _innerOffsetsY + std::max(_text->PreferredHeight(), _minTextHeight);
    panel.SetHeight(height);
    return height;
}

void LeaderboardsLayoutConfigurator::ConfigureView(bool hasSegmentedControls, bool hasMaintenancePanel) {
    const float controls = ConfigureSegmentedControls(hasSegmentedControls);
    const float panel = ConfigureMaintenancePanel(hasMaintenancePanel, controls);
    // The panel replaces the usual gap above the lists. On a phone with the default layout, tabs
    // 40 high take 52: the lists start at 52 + 16 = 68 without a panel, and at 130 under a panel
    // of 78.
    const float top = controls + (panel > 0 ? panel : GetLeaderboardTopOffset(hasSegmentedControls));
    _leaderboards->SetOffsetMax({_leaderboards->OffsetMax().x, -top});
    if (!_button) return;
    // A button 56 high that stands at 24 leaves the lists 96 from the bottom, with the default
    // space of 16.
    const float bottom = _button->Size().y + _button->AnchoredPosition().y + _layout.SpaceHeight;
    _leaderboards->SetOffsetMin({_leaderboards->OffsetMin().x, bottom});
    _button->SetWidth(ScreenUtils::IsTablet() ? _layout.ButtonWidthTab : _layout.ButtonWidth);
}

float LeaderboardsLayoutConfigurator::ConfigureSegmentedControls(bool isShown) {
    if (isShown && !_segmentedControls && _segmentedControlsTemplate) {
        _segmentedControls =
            _segmentedControlsTemplate->Instantiate<ui::SegmentedControlsV2>(_segmentedControlsParent->GetNode());
    }
    if (!_segmentedControls) return 0;
    _segmentedControls->GetNode()->SetActive(isShown);
    if (!isShown) return 0;
    Rectangle& place = *_segmentedControls->GetRectangle();
    place.SetAnchoredPosition({0, -_layout.ControlsTopOffset});
    return place.Size().y + _layout.ControlsTopOffset;
}

float LeaderboardsLayoutConfigurator::ConfigureMaintenancePanel(bool isShown, float top) {
    if (isShown && !_maintenancePanel && _maintenancePanelTemplate) {
        _maintenancePanel =
            _maintenancePanelTemplate->Instantiate<LeaderboardsMaintenancePanel>(_maintenancePanelParent->GetNode());
        // Raised on creation only. Later calls reuse the panel and measure whatever text it then
        // holds.
        PanelCreated(*_maintenancePanel);
    }
    if (!_maintenancePanel) return 0;
    _maintenancePanel->GetNode()->SetActive(isShown);
    if (!isShown) return 0;
    _maintenancePanel->GetRectangle()->SetAnchoredPosition({0, -top});
    return _maintenancePanel->Configure(_maintenancePanelParent->Size().x);
}

float LeaderboardsLayoutConfigurator::GetLeaderboardTopOffset(bool hasSegments) const {
    const bool isTablet = ScreenUtils::IsTablet();
    if (hasSegments) return isTablet ? _layout.LeaderboardsControlsOffsetTab : _layout.LeaderboardsControlsOffset;
    // The orientation matters only on a tablet without tabs.
    if (!isTablet) return _layout.LeaderboardsTopOffset;
    return ScreenUtils::IsLandscape() ? _layout.LeaderboardsTopOffsetTabLandscape : _layout.LeaderboardsTopOffsetTab;
}

}  // namespace vellicor::leaderboards
