/*
 * Rebuilds a mesh as a gradient strip. Each stop adds a pair of vertices across the rectangle, and
 * each pair after the first is joined to the one before by two triangles. Positions and texture
 * coordinates both run over their full bounds, and stops are taken in list order without sorting.
 */
#include "ui/effects/BandGradient.h"

#include <limits>

#include "engine/Rectangle.h"

namespace vellicor::ui {

namespace {

Area TextureBounds(const Mesh& mesh) {
    if (mesh.Vertices.empty()) return {};
    constexpr float Far = std::numeric_limits<float>::max();
    Vec2 min{Far, Far}, max{-Far, -Far};
    for (const MeshVertex& vertex : mesh.Vertices) {
        min = {std::min(min.x, vertex.uv0.x), std::min(min.y, vertex.uv0.y)};
        max = {std::max(max.x, vertex.uv0.x), std::max(max.y, vertex.uv0.y)};
    }
    return Area::Of(min, max);
}

}  // namespace

void JexoBaseGradientMeshEffect::ChangeMesh(Mesh& mesh) {
    const GradientPoints* points = GetGradientData();
    if (!points || points->size() < 2) return;
    JexoGradientType type = GetGradientType();
    bool isHorizontal = type == JexoGradientType::HorizontalLinear;
    if (!isHorizontal && type != JexoGradientType::VerticalLinear) throw std::out_of_range("gradient type");

    // The texture bounds must be read before the mesh is cleared, or they would be empty.
    Area place = GetRectangle()->Local(), texture = TextureBounds(mesh);
    mesh.Clear();
    for (const JexoGradientPoint& point : *points) {
        float along = Clamp01(point.Position);
        int last = 0;
        for (float across : {0.f, 1.f}) {
            Vec2 at = isHorizontal ? Vec2{along, across} : Vec2{across, along};
            last = mesh.AddVertex(place.Min() + place.Size() * at, point.Color, texture.Min() + texture.Size() * at);
        }
        // The first stop leaves last at 1 and draws nothing; the second reaches 3 and gives the
        // triangles 0, 1, 3 and 3, 2, 0.
        if (last < 3) continue;
        mesh.AddTriangle(last - 3, last - 2, last);
        mesh.AddTriangle(last, last - 1, last - 3);
    }
}

}  // namespace vellicor::ui
