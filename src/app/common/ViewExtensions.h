#pragma once

#include <array>

#include "engine/Math.h"
#include "engine/Object.h"

namespace vellicor::engine {
class Canvas;
class ColorGradient;
class Node;
class Rectangle;
}  // namespace vellicor::engine

// Small changes to what is on screen, beside those that the engine's own classes offer.
namespace vellicor::app {

struct TransformExtensions {
    static void SetLocalY(Node& node, float y);
};

struct GradientExtensions {
    static void SetColorForAllKeys(ColorGradient& gradient, const Color& color);
    // Throws std::out_of_range when there is no such key.
    static void SetTimeForColorKeyByIndex(ColorGradient& gradient, float time, int index);
};

struct LayoutRectExtensions {
    // Bottom-left, top-left, top-right, bottom-right, in the other rectangle's space.
    static std::array<Vec3, 4> GetLocalCorners(const Rectangle& rectangle, const Rectangle& inRectangle);
    static void SetAnchorsWithSize(Rectangle& rectangle, Vec2 min, Vec2 max, Vec2 size);
    static void SetAnchorsWithCurrentSize(Rectangle& rectangle, Vec2 min, Vec2 max);
    static Canvas* GetRootCanvas(const Rectangle& rectangle);  // none outside every canvas
};

}  // namespace vellicor::app
