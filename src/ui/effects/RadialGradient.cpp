/*
 * Replaces the mesh by a centre vertex and one ring of vertices for each later stop, joining each
 * ring to the one inside it. All checks come before the mesh is cleared, so unusable settings
 * leave it whole.
 */
#include "ui/effects/RadialGradient.h"

#include <numbers>

#include "engine/Rectangle.h"

namespace vellicor::ui {

void JexoBaseRadialGradientMeshEffect::ChangeMesh(Mesh& mesh) {
    constexpr uint32_t MostRingVertices = 4096;  // settings also come in downloaded packages
    const GradientPoints* points = GetGradientData();
    // The limit is applied before the cast, so a huge setting can't become a negative int.
    int count = static_cast<int>(std::min(GetPointsCount(), MostRingVertices));
    if (!points || points->size() < 2 || count < 3) return;

    Area place = GetRectangle()->Local();
    Vec2 half = place.Size() / 2;
    mesh.Clear();
    mesh.AddVertex(place.Center(), points->front().Color);
    for (size_t ring = 1; ring < points->size(); ++ring) {
        const JexoGradientPoint& point = (*points)[ring];
        int first = static_cast<int>(mesh.Vertices.size());
        // The first ring joins the centre, vertex 0. With 72 vertices to a ring, the second starts
        // at 73 and its inner ones at 1.
        auto inner = [&](int j) { return ring == 1 ? 0 : first - count + j; };
        for (int j = 0; j < count; ++j) {
            // The ellipse's own angle differs from the direction in which its point is seen.
            float direction = 2 * std::numbers::pi_v<float> * static_cast<float>(j) / static_cast<float>(count);
            // With half sizes 200 and 100, direction 45 degrees gives an angle of about 63.4 and
            // the point (89, 89), which is seen at 45 degrees.
            float angle = std::atan2(half.x * std::sin(direction), half.y * std::cos(direction));
            Vec2 offset = half * Vec2{std::cos(angle), std::sin(angle)} * Clamp01(point.Position);
            mesh.AddVertex(place.Center() + offset, point.Color);

            int next = (j + 1) % count;
            mesh.AddTriangle(inner(next), first + next, first + j);
            mesh.AddTriangle(first + j, inner(j), inner(next));
        }
    }
}

}  // namespace vellicor::ui
