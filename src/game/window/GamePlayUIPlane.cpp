#include "game/window/GamePlayUIPlane.h"

#include "core/screen/DeviceScreen.h"

namespace vellicor::game {

namespace {

constexpr float HeaderHeight = 44;
constexpr int Padding = 8;  // points

float PointsToScreenViewportWidth(int points) {
    const float dpi = DeviceScreen::Dpi() > 0 ? DeviceScreen::Dpi() : 72;
    return static_cast<float>(points) * dpi / 160 / static_cast<float>(DeviceScreen::Width());
}

}  // namespace

float GamePlayUIPlane::GetWorldY() const {
    const auto corners = GetRectangle()->WorldCorners();
    return (corners[0].y + corners[1].y) / 2;
}

void GamePlayUIPlane::UpdateAnchors(float bottomViewportPosition) {
    const float side = PointsToScreenViewportWidth(Padding);
    const float height = _safeArea->Size().y;
    GetRectangle()->SetAnchors({side, bottomViewportPosition},
                               {1 - side, 1 - HeaderHeight / height - Padding / height});
}

}  // namespace vellicor::game
