#pragma once

#include "engine/Rectangle.h"

namespace vellicor::engine {

class Camera;

// These convert points between the screen (device pixels, origin at the lower left), the world and rectangles. Pass the
// camera that draws the object, or null for an overlay canvas.
Vec3 PixelToWorld(Vec2 pixel, const Camera* eye);
Vec2 WorldToPixel(Vec3 point, const Camera* eye);
Vec2 PixelToLocal(Vec2 pixel, const Rectangle& rectangle, const Camera* eye);
bool ContainsPixel(const Rectangle& rectangle, Vec2 pixel, const Camera* eye);

// Returns the camera that draws the node.
Camera* EyeOf(const Node* node);

}  // namespace vellicor::engine
