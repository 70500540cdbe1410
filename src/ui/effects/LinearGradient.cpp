/*
 * Colours a mesh by a linear gradient. ChangeMesh treats each stop as a line y = K x + B; all
 * lines share one slope, so a stop is known by its B alone. It cuts the triangles along one line
 * after another, each pass reading the triangles that the pass before it wrote, while vertices are
 * only added. Colours come last, once every stop has its final offset.
 */
#include "ui/effects/LinearGradient.h"

#include <array>

namespace vellicor::ui {

namespace {

constexpr float CutTolerance = 0.001f;

// y = K x + B
struct StopLine {
    float K, B;
};

// The slope of the stops' lines. A vertical line has none, so the angle is kept a little away from it.
float CalculateK(float angle) {
    constexpr float Margin = 0.2f;
    float rest = std::abs(std::fmod(angle, 90.f));
    bool isNearAxis = rest < Margin || std::abs(rest - 90) < Margin;
    // 90 becomes 90.2, whose tangent is about -286. Angles at a multiple of 180 stay as they are,
    // since their tangent is 0.
    if (isNearAxis && std::abs(std::fmod(angle, 180.f)) > Margin) {
        angle += std::copysign(Margin, angle) * (rest < Margin ? 1.f : -1.f);
    }
    return std::tan(angle * 0.017453292f);
}

bool LiesBetween(float value, float a, float b, float tolerance) {
    return value >= std::min(a, b) - tolerance && value <= std::max(a, b) + tolerance;
}

std::optional<Vec2> CheckSegmentIntersection(Vec2 start, Vec2 end, StopLine line) {
    // An edge this close to vertical has no usable slope, so the line is evaluated at the edge's x
    // instead.
    if (std::abs(start.x - end.x) < CutTolerance) {
        Vec2 point{start.x, line.K * start.x + line.B};
        return LiesBetween(point.y, start.y, end.y, 0) ? std::optional(point) : std::nullopt;
    }
    // A steep line magnifies every rounding error in x, hence the doubles.
    double slope = (double(end.y) - start.y) / (double(end.x) - start.x);
    if (std::abs(slope - line.K) < CutTolerance) return std::nullopt;
    // Sets both lines equal: the edge from (0, 0) to (10, 10) meets y = 4 at x = (4 - 0) / (1 - 0)
    // = 4.
    double x = (line.B - (start.y - slope * start.x)) / (slope - line.K);
    Vec2 point{static_cast<float>(x), static_cast<float>(line.K * x + line.B)};
    bool isOnEdge =
        LiesBetween(point.x, start.x, end.x, CutTolerance) && LiesBetween(point.y, start.y, end.y, CutTolerance);
    return isOnEdge ? std::optional(point) : std::nullopt;
}

// Adds a vertex where the line crosses the edge between its corners, and returns its index.
std::optional<uint32_t> SplitEdge(Mesh& mesh, uint32_t from, uint32_t to, StopLine line) {
    const MeshVertex a = mesh.Vertices[from], b = mesh.Vertices[to];
    std::optional<Vec2> point = CheckSegmentIntersection(a.Position.XY(), b.Position.XY(), line);
    auto isAt = [&](const MeshVertex& corner) {
        Vec2 away = *point - corner.Position.XY();
        return std::abs(away.x) < CutTolerance && std::abs(away.y) < CutTolerance;
    };
    // A cut at a corner would leave a triangle without area, so it counts as none. The test for a
    // missing point has to come first, because isAt reads the point.
    if (!point || isAt(a) || isAt(b)) return std::nullopt;
    float share = Distance(Vec3(*point), a.Position) / Distance(b.Position, a.Position);
    // White only fills the field until ChangeMesh colours all vertices. Triangles that share an
    // edge each add their own vertex here.
    return mesh.AddVertex(*point, White, Lerp(Vec2{a.uv0.x, a.uv0.y}, Vec2{b.uv0.x, b.uv0.y}, share));
}

// Appends the one, two or three triangles that the line leaves of one.
void CutTriangle(Mesh& mesh, std::array<uint32_t, 3> corners, StopLine line) {
    std::array<std::array<uint32_t, 3>, 3> pieces{corners};
    size_t count = 1, firstEdge = 0;
    uint32_t firstCut = 0;
    for (size_t edge = 0; edge < 3 && count < 3; ++edge) {
        uint32_t from = corners[edge], to = corners[(edge + 1) % 3];
        std::optional<uint32_t> cut = SplitEdge(mesh, from, to, line);
        if (!cut) continue;
        bool isFirst = count == 1;
        uint32_t tip = isFirst ? corners[(edge + 2) % 3] : firstCut;
        // After a first cut on edge 0, edge 2 belongs to piece 0. Edge 1, or edge 2 after a cut on
        // edge 1, belongs to piece 1. That piece is split again from the first cut, and the order
        // of the corners keeps the winding.
        size_t replaced = isFirst || (firstEdge == 0 && edge == 2) ? 0 : 1;
        pieces[replaced] = {from, *cut, tip};
        pieces[count++] = {*cut, to, tip};
        firstEdge = edge;
        firstCut = *cut;
    }
    for (size_t i = 0; i < count; ++i) mesh.Triangles.insert(mesh.Triangles.end(), pieces[i].begin(), pieces[i].end());
}

void IntersectLine(Mesh& mesh, StopLine line, std::vector<uint32_t>& uncut) {
    uncut.swap(mesh.Triangles);
    mesh.Triangles.clear();
    auto part = mesh.Parts.begin();
    for (size_t i = 0; i + 2 < uncut.size(); i += 3) {
        // Parts have to be sorted by FirstIndex. If a part began at 6 and the two triangles before
        // it became three and two, it now begins at 15.
        for (; part != mesh.Parts.end() && part->FirstIndex <= i; ++part) {
            part->FirstIndex = static_cast<uint32_t>(mesh.Triangles.size());
        }
        CutTriangle(mesh, {uncut[i], uncut[i + 1], uncut[i + 2]}, line);
    }
}

Color ColorAtOffset(float offset, const GradientPoints& stops) {
    auto next = std::ranges::find_if(stops, [&](const JexoGradientPoint& stop) { return stop.Position >= offset; });
    if (next == stops.end()) return stops.back().Color;
    if (next == stops.begin()) return next->Color;
    auto last = next - 1;
    // The last stop lies below the offset and the next one at or above it, so the divisor is above
    // 0 even where stops share a position.
    return Lerp(last->Color, next->Color, (offset - last->Position) / (next->Position - last->Position));
}

}  // namespace

GradientPoints JexoThemedLinearGradientData::Points(const presentation::IColorSource& source) const {
    GradientPoints points;
    for (const JexoThemedGradientPoint& point : ThemePoints) {
        std::optional<Color> color = source.FindColor(point.ColorKey);
        points.push_back(color ? JexoGradientPoint{point.Position, *color} : JexoGradientPoint());
    }
    return points;
}

void JexoLinearGradientBase::ChangeMesh(Mesh& mesh) {
    auto [stops, angle] = GetGradientData();
    if (stops.size() < 2 || mesh.Vertices.empty()) return;

    float k = CalculateK(angle);
    auto offsetOf = [k](const MeshVertex& vertex) { return vertex.Position.y - k * vertex.Position.x; };
    // The result holds copies of the two vertices, so it stays valid while the cuts add more.
    auto [lowest, highest] = std::ranges::minmax(mesh.Vertices, {}, offsetOf);
    std::vector<uint32_t> scratch;
    for (JexoGradientPoint& stop : stops) {
        // From here on Position is an offset: with ends at -50 and 50, 0.25 becomes -25.
        stop.Position = Lerp(offsetOf(lowest), offsetOf(highest), stop.Position);
        IntersectLine(mesh, {k, stop.Position}, scratch);
    }
    for (MeshVertex& vertex : mesh.Vertices) vertex.Colour = ColorAtOffset(offsetOf(vertex), stops);
}

}  // namespace vellicor::ui
