/*
 * Fits the screen to its size: widths and scales come from the settings, and UpdateLayout applies
 * them in order. A separate behaviour moves a cloud across in a loop.
 */
#include "liveops/events/teamgoal/screen/TeamGoalEventScreenLayoutController.h"

#include "core/screen/ScreenUtils.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Node.h"

namespace vellicor::teamgoal {

float TeamGoalEventScreenLayoutSettings::WidgetWidth(float screenWidth) const {
    // With the default settings a screen of 360 gives 328, and one of 320 gives the minimum of
    // 304. A positive maximum is applied last, and so wins over the minimum.
    const float width = std::max(screenWidth - 2 * WidgetPaddings, MinWidgetWidth);
    return MaxWidgetWidth > 0 ? std::min(width, MaxWidgetWidth) : width;
}

float TeamGoalEventScreenLayoutSettings::FieldScale(Vec2 room) const {
    constexpr float Smallest = 0.1f;
    const float scale = room.y / std::max(DefaultFieldHeight, 1.f);
    // The tighter direction decides. The lower bound also keeps the scale above zero, since
    // UpdateLayout divides by it.
    return std::max(DefaultFieldWidth > 0 ? std::min(scale, room.x / DefaultFieldWidth) : scale, Smallest);
}

void TeamGoalEventScreenLayoutController::UpdateLayout() {
    const TeamGoalEventScreenLayoutSettings& settings = _layoutSettings;
    _widgetsContent->SetWidth(settings.WidgetWidth(GetRectangle()->Size().x));
    _bottomContent->SetOffsetMax({0, ScreenUtils::IsLandscape() ? -settings.BottomContentTopOffsetLandscape
                                                                : -settings.BottomContentTopOffsetPortrait});
    // The offset above changes the size of this rectangle, so it has to be set before the size is
    // read.
    const float scale = settings.FieldScale(_bottomContent->Size());
    _fieldContentRect->GetNode()->SetScale({scale, scale, 1});

    // The counter stays large enough for a finger, and the field makes way for it.
    const float counterScale = std::max(1 / scale, 1.f);
    // At scale 0.5 the counter is scaled by 2 to cancel that out. If it is 80 high, it grows by
    // 80, and the frame moves up by as much. From scale 1 upwards nothing is added.
    const float growth = _currencyContent->Size().y * (counterScale - 1);
    _currencyContent->GetNode()->SetScale({counterScale, counterScale, 1});
    _fieldFrameRect->SetAnchoredPosition({_fieldFrameRect->AnchoredPosition().x, settings.DefaultFieldOffset + growth});
}

void TeamGoalEventScreenCloudMoveBehaviour::OnStarted() {
    Rectangle& rect = *GetRectangle();
    // Now x is measured from the left edge, which OnUpdate relies on; the vertical anchors stay.
    rect.SetAnchors({0, rect.AnchorMin().y}, {0, rect.AnchorMax().y});
}

void TeamGoalEventScreenCloudMoveBehaviour::OnUpdate() {
    Vec2 position = GetRectangle()->AnchoredPosition();
    position.x -= _speed * App().GetClock().DeltaTime();
    // With the pivot at the right edge, the cloud is out of sight below 0. Adding the offset keeps
    // the overshoot, so the drift stays even.
    if (position.x < 0) position.x += _offset;
    GetRectangle()->SetAnchoredPosition(position);
}

}  // namespace vellicor::teamgoal
