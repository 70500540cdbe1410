/*
 * Converts points by way of world space. Without a camera, pixels and world units are the same and
 * x and y pass through unchanged.
 */
#include "engine/ui/Places.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/Canvas.h"

namespace vellicor::engine {

Vec3 PixelToWorld(Vec2 pixel, const Camera* eye) {
    return eye ? eye->ScreenToWorld(pixel) : Vec3(pixel);
}

Vec2 WorldToPixel(Vec3 point, const Camera* eye) {
    return eye ? eye->WorldToScreen(point) : point.XY();
}

Vec2 PixelToLocal(Vec2 pixel, const Rectangle& rectangle, const Camera* eye) {
    Vec3 world = PixelToWorld(pixel, eye);
    const Node* node = rectangle.GetNode();
    // The depth that came from the pixel is replaced by the node's own before going into local
    // space.
    return node->ToLocal({world.x, world.y, node->WorldPosition().z}).XY();
}

bool ContainsPixel(const Rectangle& rectangle, Vec2 pixel, const Camera* eye) {
    // The area is tested first, so no point is converted into a node flattened to nothing.
    return rectangle.GetNode()->World().HasArea() && rectangle.Local().Contains(PixelToLocal(pixel, rectangle, eye));
}

Camera* EyeOf(const Node* node) {
    const Canvas* canvas = node->GetInParents<Canvas>();
    // The main camera serves only nodes outside a canvas. A canvas without a camera yields null,
    // which the functions above accept.
    return canvas ? canvas->GetCamera() : Camera::Main();
}

}  // namespace vellicor::engine
