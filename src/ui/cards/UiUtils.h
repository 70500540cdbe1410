#pragma once

#include <array>

#include "engine/Rectangle.h"

namespace vellicor::engine {
class Camera;
}

namespace vellicor::ui::cards {

// Carries a rectangle's place over to another canvas, by way of the viewport.
struct UiUtils {
    using Corners = std::array<Vec2, 2>;  // bottom left, top right

    // Returns zeros without a camera. For Arabic the result is mirrored, as the other canvas will be.
    static Corners GetRectCorners(const Rectangle& rect, const Camera* camera, bool isArabic);
    // Returns the lower left corner and the size, in the units of a rectangle that fills the screen.
    static Area SetRectByCorners(const Corners& corners, const Rectangle& fullScreenRect);
};

}  // namespace vellicor::ui::cards
