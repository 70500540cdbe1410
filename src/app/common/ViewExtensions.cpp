/*
 * Changes one aspect of a node, gradient or rectangle and keeps the rest. Gradient keys are
 * copied, edited and set again as a whole, and corners pass from world space into another
 * rectangle's space.
 */
#include "app/common/ViewExtensions.h"

#include "engine/Node.h"
#include "engine/Rectangle.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/ColorGradient.h"

namespace vellicor::app {

void TransformExtensions::SetLocalY(Node& node, float y) {
    Vec3 position = node.Position();
    node.SetPosition({position.x, y, position.z});
}

void GradientExtensions::SetColorForAllKeys(ColorGradient& gradient, const Color& color) {
    std::vector<ColorGradient::Key> keys = gradient.Keys();
    for (ColorGradient::Key& key : keys) key.Value = color;
    gradient.SetKeys(std::move(keys));
}

void GradientExtensions::SetTimeForColorKeyByIndex(ColorGradient& gradient, float time, int index) {
    std::vector<ColorGradient::Key> keys = gradient.Keys();
    // A negative index becomes a huge size_t, so at() throws for it too, before the gradient is
    // touched.
    keys.at(static_cast<size_t>(index)).Position = time;
    gradient.SetKeys(std::move(keys));
}

std::array<Vec3, 4> LayoutRectExtensions::GetLocalCorners(const Rectangle& rectangle, const Rectangle& inRectangle) {
    std::array<Vec3, 4> corners = rectangle.WorldCorners();
    for (Vec3& corner : corners) corner = inRectangle.GetNode()->ToLocal(corner);
    return corners;
}

// The size is set after the anchors, so that it holds whatever the new anchors do to it.
void LayoutRectExtensions::SetAnchorsWithSize(Rectangle& rectangle, Vec2 min, Vec2 max, Vec2 size) {
    rectangle.SetAnchors(min, max);
    rectangle.SetSize(size);
}

void LayoutRectExtensions::SetAnchorsWithCurrentSize(Rectangle& rectangle, Vec2 min, Vec2 max) {
    // Size() is read into the argument before the anchors change, which is what preserves it.
    SetAnchorsWithSize(rectangle, min, max, rectangle.Size());
}

Canvas* LayoutRectExtensions::GetRootCanvas(const Rectangle& rectangle) {
    auto* canvas = rectangle.GetInParents<Canvas>();
    return canvas ? canvas->RootCanvas() : nullptr;
}

}  // namespace vellicor::app
