/*
 * Colours each vertex of a text's mesh by its place along a slanted line through the middle of the
 * whole text.
 */
#include "economy/ui/parts/SkewedGradientTMP.h"

#include <cmath>
#include <numbers>

namespace vellicor::economy {

void SkewedGradientTMP::ChangeMesh(Mesh& mesh) {
    if (mesh.Vertices.empty()) return;
    Vec2 low{mesh.Vertices[0].Position.x, mesh.Vertices[0].Position.y}, high = low;
    for (const MeshVertex& vertex : mesh.Vertices) {
        low = {std::min(low.x, vertex.Position.x), std::min(low.y, vertex.Position.y)};
        high = {std::max(high.x, vertex.Position.x), std::max(high.y, vertex.Position.y)};
    }
    const float radians = Angle * std::numbers::pi_v<float> / 180;
    const Vec2 direction{std::cos(radians), std::sin(radians)};
    const Vec2 middle = (low + high) / 2, size = high - low;
    // The box's extent along the direction. A box of 200 by 100 at 45 degrees gives about 212, so
    // its upper right corner, 106 from the middle, lands on 1.
    const float length = std::abs(size.x * direction.x) + std::abs(size.y * direction.y);
    for (MeshVertex& vertex : mesh.Vertices) {
        const float along = (vertex.Position.x - middle.x) * direction.x + (vertex.Position.y - middle.y) * direction.y;
        // A mesh without extent takes the gradient's middle colour.
        vertex.Colour = Gradient.At(length > 0 ? std::clamp(0.5f + along / length, 0.0f, 1.0f) : 0.5f);
    }
}

}  // namespace vellicor::economy
