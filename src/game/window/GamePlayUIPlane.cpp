/*
 * Turns sizes in points into anchors for the plane, and works out from its corners the height of
 * its middle in the world.
 */
#include "game/window/GamePlayUIPlane.h"

#include "app/device/DeviceInfo.h"

namespace vellicor::game {

namespace {

constexpr float HeaderHeight = 44;
constexpr int Padding = 8;  // points

}  // namespace

float GamePlayUIPlane::GetWorldY() const {
    const auto corners = GetRectangle()->WorldCorners();
    return (corners[0].y + corners[1].y) / 2;
}

void GamePlayUIPlane::UpdateAnchors(float bottomViewportPosition) {
    const float side = app::ScreenConversions::PointsToScreenViewportWidth(Padding);
    // The safe area must have its height by now, as it divides: at a height of 520, header and
    // padding take 52 / 520, so the top anchor is 0.9.
    const float height = _safeArea->Size().y;
    GetRectangle()->SetAnchors({side, bottomViewportPosition},
                               {1 - side, 1 - HeaderHeight / height - Padding / height});
}

}  // namespace vellicor::game
