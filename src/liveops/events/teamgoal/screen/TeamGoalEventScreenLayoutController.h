#pragma once

#include "engine/Rectangle.h"

namespace vellicor::teamgoal {

struct TeamGoalEventScreenLayoutSettings {
    float BottomContentTopOffsetPortrait = 289, BottomContentTopOffsetLandscape = 230;
    float MinWidgetWidth = 304, MaxWidgetWidth = -1;  // 0 or less sets no limit
    float WidgetPaddings = 16;
    float DefaultFieldHeight = 537;  // the room that the field and the animal need at scale 1
    float DefaultFieldWidth = 0;     // the same across; 0 leaves the scale to the height
    float DefaultFieldOffset = 0;

    float WidgetWidth(float screenWidth) const;
    float FieldScale(Vec2 room) const;

    static void Describe(auto& fields) {
        using Self = TeamGoalEventScreenLayoutSettings;
        fields.template Class<Self>();
        fields("bottomContentTopOffsetPortrait", &Self::BottomContentTopOffsetPortrait);
        fields("bottomContentTopOffsetLandscape", &Self::BottomContentTopOffsetLandscape);
        fields("minWidgetWidth", &Self::MinWidgetWidth);
        fields("maxWidgetWidth", &Self::MaxWidgetWidth);
        fields("widgetPaddings", &Self::WidgetPaddings);
        fields("defaultFieldHeight", &Self::DefaultFieldHeight);
        fields("defaultFieldWidth", &Self::DefaultFieldWidth);
        fields("defaultFieldOffset", &Self::DefaultFieldOffset);
    }
};

// Shares its rectangle out: the widgets keep their height at the top, and the field is scaled to fill the rest.
class TeamGoalEventScreenLayoutController : public Component {
public:
    static void Describe(auto& fields) {
        using Self = TeamGoalEventScreenLayoutController;
        fields.template Class<Self, Component>();
        fields("settings", &Self::_layoutSettings);
        fields("widgets", &Self::_widgetsContent);
        fields("bottom", &Self::_bottomContent);
        fields("fieldContent", &Self::_fieldContentRect);
        fields("fieldFrame", &Self::_fieldFrameRect);
        fields("currency", &Self::_currencyContent);
    }

    void UpdateLayout();
    void OnEnabled() override { UpdateLayout(); }
    void OnResized() override { UpdateLayout(); }

private:
    TeamGoalEventScreenLayoutSettings _layoutSettings;
    Ref<Rectangle> _widgetsContent, _bottomContent;
    Ref<Rectangle> _fieldContentRect;  // it holds the next two
    Ref<Rectangle> _fieldFrameRect;
    Ref<Rectangle> _currencyContent;  // it stands below the frame, with its pivot at its bottom
};

// Drifts to the left, and starts again at the right. Its pivot should be at its right edge.
class TeamGoalEventScreenCloudMoveBehaviour : public Component {
public:
    static void Describe(auto& fields) {
        using Self = TeamGoalEventScreenCloudMoveBehaviour;
        fields.template Class<Self, Component>();
        fields("speed", &Self::_speed);
        fields("offset", &Self::_offset);
    }

    void OnStarted() override;
    void OnUpdate() override;

private:
    float _speed = 0;   // points a second
    float _offset = 0;  // how far it jumps back
};

}  // namespace vellicor::teamgoal
