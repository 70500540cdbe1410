/*
 * Tints a mesh with a blend of two colours along a direction; a change of settings only marks the
 * drawable's geometry dirty.
 */
#include "engine/drawing/TwoColorGradient.h"

#include <numbers>

#include "engine/Rectangle.h"
#include "engine/drawing/Drawable.h"

namespace vellicor::engine {

void TwoColorGradient::ManualUpdate() {
    if (auto* drawable = GetNode() ? Get<Drawable>() : nullptr) drawable->MarkGeometryDirty();
}

void TwoColorGradient::ChangeMesh(Mesh& mesh) {
    Rectangle* rectangle = GetRectangle();
    if (!rectangle) return;
    Area area = rectangle->Local();
    float angle = Angle * std::numbers::pi_v<float> / 180;
    Vec2 up{std::sin(angle), std::cos(angle)};
    // From one corner's height along that direction to the opposite one's.
    float reach = (std::abs(up.x * area.width) + std::abs(up.y * area.height)) / 2;
    for (MeshVertex& vertex : mesh.Vertices) {
        Vec2 from = vertex.Position.XY() - area.Center();
        // Runs from -1 to 1 across the area. At angle 0 and a height of 100, reach is 50, so the
        // top edge gives 1 and Color1, the bottom edge -1 and Color2. An area without extent
        // counts as top.
        float height = reach > 0 ? (from.x * up.x + from.y * up.y) / reach : 1;
        vertex.Colour = Color(vertex.Colour) * Lerp(Color2, Color1, Clamp01(height / 2 + 0.5f));
    }
}

}  // namespace vellicor::engine
