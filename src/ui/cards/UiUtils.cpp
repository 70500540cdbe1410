/*
 * Turns a rectangle's corners into viewport fractions with GetRectCorners, and such fractions into
 * an area of a full-screen rectangle with SetRectByCorners.
 */
#include "ui/cards/UiUtils.h"

#include "engine/drawing/Camera.h"

namespace vellicor::ui::cards {

UiUtils::Corners UiUtils::GetRectCorners(const Rectangle& rect, const Camera* camera, bool isArabic) {
    if (!camera) return {};
    auto world = rect.WorldCorners();
    Corners corners{camera->WorldToViewport(world[0]), camera->WorldToViewport(world[2])};
    if (isArabic) {
        for (Vec2& corner : corners) corner.x = 1 - corner.x;
    }
    return corners;
}

Area UiUtils::SetRectByCorners(const Corners& corners, const Rectangle& fullScreenRect) {
    // On a rectangle of 1000 x 500, the corners (0.2, 0.4) and (0.5, 0.6) give the area 200, 200,
    // 300, 100.
    Vec2 first = corners[0] * fullScreenRect.Size(), second = corners[1] * fullScreenRect.Size();
    return {first.x, first.y, std::abs(second.x - first.x), std::abs(second.y - first.y)};
}

}  // namespace vellicor::ui::cards
