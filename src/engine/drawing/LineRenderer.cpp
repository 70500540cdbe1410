/*
 * Turns a list of points into a flat strip with two vertices at each point, after half discs for
 * the ends if caps are wanted. BuildGeometry works on a filtered copy and leaves the stored points
 * as they were given. Directions, lengths and widths are measured in x and y alone; z is only
 * carried along.
 */
#include "engine/drawing/LineRenderer.h"

#include <numbers>

#include "engine/drawing/Texture.h"

namespace vellicor::engine {

void LineRenderer::SetPoints(std::vector<Vec3> points) {
    _points = std::move(points);
    MarkGeometryDirty();
}

void LineRenderer::SetPoint(int index, Vec3 point) {
    // An index outside the list, negative ones included, throws std::out_of_range.
    _points.at(static_cast<size_t>(index)) = point;
    MarkGeometryDirty();
}

void LineRenderer::SetWidth(float start, float end) {
    _startWidth = start;
    _endWidth = end;
    MarkGeometryDirty();
}

void LineRenderer::SetColor(const Color& start, const Color& end) {
    _startColor = start;
    _endColor = end;
    MarkGeometryDirty();
}

void LineRenderer::SetCapVertices(int count) {
    _capVertices = count;
    MarkGeometryDirty();
}

void LineRenderer::SetInWorldSpace(bool world) {
    _worldSpace = world;
    MarkGeometryDirty();
}

Texture* LineRenderer::MainTexture() const {
    return _texture.get();
}

namespace {
// Gives a zero vector for points that coincide, which BuildGeometry takes as "no direction".
Vec2 Direction(Vec3 from, Vec3 to) {
    Vec2 way = (to - from).XY();
    float length = way.Length();
    return length > 1e-9f ? way / length : Vec2{};
}
// Half a disc that bulges in the given direction.
void AddLineCap(Mesh& mesh, Vec3 end, Vec2 outwards, float width, const Color& color, int vertices) {
    constexpr int MostVertices = 90;
    // Three vertices between the two sides make four steps of 45 degrees.
    int steps = std::min(vertices, MostVertices) + 1;
    int center = mesh.AddVertex(end, color, {0.5f, 0.5f});
    for (int i = 0; i <= steps; ++i) {
        float angle = std::numbers::pi_v<float> * static_cast<float>(i) / static_cast<float>(steps);
        // Goes from the right side over the tip to the left side, counter-clockwise.
        Vec2 way = Vec2{outwards.y, -outwards.x} * std::cos(angle) + outwards * std::sin(angle);
        int rim = mesh.AddVertex(end + Vec3(way * (width / 2)), color, {0.5f, 0.5f});
        if (i > 0) mesh.AddTriangle(center, rim - 1, rim);
    }
}

}  // namespace

// At each point the line's sides meet on the bisector of its two directions, so that its width stays the same.
void LineRenderer::BuildGeometry(Mesh& mesh) {
    std::vector<Vec3> points;
    for (Vec3 point : _points) {
        // Dropping repeated points gives every segment a direction, and keeps the length, a
        // divisor below, above zero.
        if (points.empty() || Distance(points.back().XY(), point.XY()) > 1e-6f) points.push_back(point);
    }
    if (_loop && points.size() > 2) {
        if (Distance(points.front().XY(), points.back().XY()) > 1e-6f) points.push_back(points.front());
    }
    if (_capVertices > 0 && !_loop && !points.empty()) {
        bool isDot = points.size() == 1;
        Vec2 back = isDot ? Vec2{-1, 0} : Direction(points[1], points.front());
        Vec2 ahead = isDot ? Vec2{1, 0} : Direction(points[points.size() - 2], points.back());
        AddLineCap(mesh, points.front(), back, _startWidth, _startColor, _capVertices);
        AddLineCap(mesh, points.back(), ahead, _endWidth, _endColor, _capVertices);
    }
    if (points.size() < 2) return;
    // The first point was repeated at the end, so a triangle has four entries here. Fewer enclose
    // nothing.
    bool closed = _loop && points.size() > 3;
    float length = 0;
    for (size_t i = 1; i < points.size(); ++i) length += Distance(points[i - 1].XY(), points[i].XY());

    float way = 0;
    for (size_t i = 0; i < points.size(); ++i) {
        if (i > 0) way += Distance(points[i - 1].XY(), points[i].XY());
        bool first = i == 0, last = i + 1 == points.size();
        // In a closed line the first and last entries are the same place, so the neighbours are
        // the last but one and the second.
        Vec2 in = !first   ? Direction(points[i - 1], points[i])
                  : closed ? Direction(points[points.size() - 2], points[i])
                           : Vec2{};
        Vec2 out = !last ? Direction(points[i], points[i + 1]) : closed ? Direction(points[i], points[1]) : Vec2{};
        Vec2 tangent = Direction({}, in + out);
        // The sum cancels out where the line turns straight back; the way ahead then serves.
        if (tangent == Vec2{}) tangent = out == Vec2{} ? in : out;
        Vec2 one = out == Vec2{} ? in : out;
        constexpr float sharpest = 0.25f;  // beyond four times its width a corner is cut
        // On a bisector the sides lie further out: a right-angled corner has a cosine of 0.707 and
        // stretches by 1.41.
        float stretch = 1 / std::max(sharpest, tangent.x * one.x + tangent.y * one.y);
        // The share of the length, not of the points: with points at 0, 1 and 4, the middle one
        // has 0.25.
        float t = way / length;
        Vec2 side = Vec2{-tangent.y, tangent.x} * (Lerp(_startWidth, _endWidth, t) / 2 * stretch);
        Color32 colour = Lerp(_startColor, _endColor, t);
        int left = mesh.AddVertex(points[i] + Vec3(side), colour, {t, 1});
        int right = mesh.AddVertex(points[i] - Vec3(side), colour, {t, 0});
        if (first) continue;
        // Counts back to the previous point's pair, so nothing else may add vertices during this
        // loop; the caps come before it.
        mesh.AddTriangle(left - 2, right - 2, left);
        mesh.AddTriangle(right - 2, right, left);
    }
}

}  // namespace vellicor::engine
