#pragma once

#include "engine/Rectangle.h"

namespace vellicor::engine {

class Camera;

// Points between the screen (device pixels, origin at the lower left), the world and rectangles. The camera is the one
// that shows the thing in question; there is none for a canvas that lies on the screen itself.
Vec3 PixelToWorld(Vec2 pixel, const Camera* eye);
Vec2 WorldToPixel(Vec3 point, const Camera* eye);
Vec2 PixelToLocal(Vec2 pixel, const Rectangle& rectangle, const Camera* eye);
bool ContainsPixel(const Rectangle& rectangle, Vec2 pixel, const Camera* eye);

// The camera that shows the node.
Camera* EyeOf(const Node* node);
// The place in one rectangle that is seen where the point of the other is, also across canvases with cameras of their
// own.
Vec2 ConvertPoint(Vec2 point, const Rectangle& from, const Rectangle& to);

}  // namespace vellicor::engine
