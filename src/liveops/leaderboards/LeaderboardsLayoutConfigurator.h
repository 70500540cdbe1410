#pragma once

#include "engine/assets/Template.h"
#include "engine/text/Text.h"
#include "ui/controls/segments/SegmentedControlsV2.h"

namespace vellicor::leaderboards {

// Tells the player that the places may be out of date. It is as high as its text needs.
class LeaderboardsMaintenancePanel : public Component {
public:
    static void Describe(auto& fields) {
        using Self = LeaderboardsMaintenancePanel;
        fields.template Class<Self, Component>();
        fields("text", &Self::_text);
        fields("minTextHeight", &Self::_minTextHeight);
        fields("innerOffsetsY", &Self::_innerOffsetsY);
        fields("tabletWidth", &Self::_tabletWidth);
    }

    float Configure(float widthLimit);  // returns the height

private:
    Ref<Text> _text;
    float _minTextHeight = 54, _innerOffsetsY = 24;
    float _tabletWidth = 500;
};

struct LeaderboardsLayoutConfiguratorConfig {
    static void Describe(auto& fields) {
        using Self = LeaderboardsLayoutConfiguratorConfig;
        fields.template Class<Self>();
        fields("controlsTopOffset", &Self::ControlsTopOffset);
        fields("leaderboardsControlsOffset", &Self::LeaderboardsControlsOffset);
        fields("leaderboardsControlsOffsetTab", &Self::LeaderboardsControlsOffsetTab);
        fields("leaderboardsTopOffset", &Self::LeaderboardsTopOffset);
        fields("leaderboardsTopOffsetTab", &Self::LeaderboardsTopOffsetTab);
        fields("leaderboardsTopOffsetTabLandscape", &Self::LeaderboardsTopOffsetTabLandscape);
        fields("buttonWidth", &Self::ButtonWidth);
        fields("buttonWidthTab", &Self::ButtonWidthTab);
        fields("spaceHeight", &Self::SpaceHeight);
    }

    float ControlsTopOffset = 12;
    float LeaderboardsControlsOffset = 16, LeaderboardsControlsOffsetTab = 12;  // below the tabs
    float LeaderboardsTopOffset = 4, LeaderboardsTopOffsetTab = 24, LeaderboardsTopOffsetTabLandscape = 16;
    float ButtonWidth = 295, ButtonWidthTab = 343;
    float SpaceHeight = 16;  // above the button
};

// Stacks the content of a leaderboards screen: the tabs, the maintenance panel, the lists and the button. Only the
// lists are required. The tabs and the panel are created when they are first needed.
class LeaderboardsLayoutConfigurator : public Component {
public:
    static void Describe(auto& fields) {
        using Self = LeaderboardsLayoutConfigurator;
        fields.template Class<Self, Component>();
        fields("layout", &Self::_layout);
        fields("segmentedControlsTemplate", &Self::_segmentedControlsTemplate);
        fields("segmentedControlsParent", &Self::_segmentedControlsParent);
        fields("leaderboards", &Self::_leaderboards);
        fields("button", &Self::_button);
        fields("maintenancePanelTemplate", &Self::_maintenancePanelTemplate);
        fields("maintenancePanelParent", &Self::_maintenancePanelParent);
    }

    Event<LeaderboardsMaintenancePanel&> PanelCreated;  // raised before the panel is measured

    void ConfigureView(bool hasSegmentedControls, bool hasMaintenancePanel);
    ui::SegmentedControlsV2* SegmentedControls() const { return _segmentedControls.Get(); }  // may be null

private:
    // These two return the height that they take.
    float ConfigureSegmentedControls(bool isShown);
    float ConfigureMaintenancePanel(bool isShown, float top);
    float GetLeaderboardTopOffset(bool hasSegments) const;

    LeaderboardsLayoutConfiguratorConfig _layout;
    std::shared_ptr<Template> _segmentedControlsTemplate, _maintenancePanelTemplate;
    Ref<Rectangle> _segmentedControlsParent, _leaderboards, _button, _maintenancePanelParent;

    Ref<ui::SegmentedControlsV2> _segmentedControls;
    Ref<LeaderboardsMaintenancePanel> _maintenancePanel;
};

}  // namespace vellicor::leaderboards
