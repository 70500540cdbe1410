/*
 * Packs float colours into bytes and turns a built mesh into the form that is kept for drawing.
 * Geometry is first appended to a Mesh as quads and triangles; DrawnMesh::Take then copies it,
 * splitting off the extra coordinates and measuring the bounds on the way.
 */
#include "engine/drawing/Mesh.h"

namespace vellicor::engine {

Color32::Color32(const Color& color) {
    // Clamping comes first, since a float outside a byte's range has no defined conversion. Adding
    // 0.5 rounds to the nearest: 0.5 becomes 128, not 127.
    auto byte = [](float channel) { return static_cast<uint8_t>(Clamp01(channel) * 255 + 0.5f); };
    r = byte(color.r);
    g = byte(color.g);
    b = byte(color.b);
    a = byte(color.a);
}

void Mesh::AddQuad(Area place, Area uv, Color32 colour) {
    int first = AddVertex({place.x, place.y}, colour, uv.Min());
    AddVertex({place.x, place.MaxY()}, colour, {uv.x, uv.MaxY()});
    AddVertex({place.MaxX(), place.MaxY()}, colour, uv.Max());
    AddVertex({place.MaxX(), place.y}, colour, {uv.MaxX(), uv.y});
    AddTriangle(first, first + 1, first + 2);
    AddTriangle(first + 2, first + 3, first);
}

void DrawnMesh::Take(const Mesh& mesh) {
    Vertices.clear();
    More.clear();
    Triangles = mesh.Triangles;
    Parts = mesh.Parts;
    if (mesh.Vertices.empty()) {
        Triangles.clear();
        Bounds = {};
        return;
    }
    bool more = false;
    // Starting from a vertex keeps the origin out of the bounds.
    Vec2 min = mesh.Vertices.front().Position.XY(), max = min;
    Vertices.reserve(mesh.Vertices.size());
    for (const MeshVertex& vertex : mesh.Vertices) {
        Vertices.push_back({vertex.Position, vertex.Colour, vertex.uv0});
        more = more || !(vertex.uv1 == Vec4{}) || !(vertex.uv2 == Vec4{}) || !(vertex.uv3 == Vec4{});
        min = {std::min(min.x, vertex.Position.x), std::min(min.y, vertex.Position.y)};
        max = {std::max(max.x, vertex.Position.x), std::max(max.y, vertex.Position.y)};
    }
    Bounds = Area::Of(min, max);
    // More is either empty or matches Vertices index for index.
    if (!more) return;
    More.reserve(mesh.Vertices.size());
    for (const MeshVertex& vertex : mesh.Vertices) More.push_back({vertex.uv1, vertex.uv2, vertex.uv3});
}

}  // namespace vellicor::engine
