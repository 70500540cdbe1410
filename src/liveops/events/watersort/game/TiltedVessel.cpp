/*
 * Works out where liquid stands in a rectangle tilted against gravity. A filled share goes through
 * LevelOf to become a level, and levels go to Band for a layer's polygon or to SurfaceAt for its
 * top line. Levels are measured along the up direction from the lower left corner, so they can be
 * negative.
 */
#include "liveops/events/watersort/game/TiltedVessel.h"

#include <limits>
#include <numbers>

namespace vellicor::watersort {

namespace {

TiltedVessel::Polygon KeepBelow(const TiltedVessel::Polygon& polygon, Vec2 up, float level) {
    TiltedVessel::Polygon kept;
    for (size_t i = 0; i < polygon.Count; ++i) {
        const Vec2 from = polygon.Points[i], to = polygon.Points[(i + 1) % polygon.Count];
        const float fromAbove = Dot(from, up) - level, toAbove = Dot(to, up) - level;
        // A corner exactly on the level is kept once, since its zero product adds no crossing.
        // Cutting a convex polygon adds at most one corner, so Band's two cuts reach at most 6 of
        // the 8 places.
        if (fromAbove <= 0) kept.Points[kept.Count++] = from;
        if (fromAbove * toAbove < 0) kept.Points[kept.Count++] = Lerp(from, to, fromAbove / (fromAbove - toAbove));
    }
    return kept;
}

}  // namespace

TiltedVessel::TiltedVessel(Vec2 size, float tiltDegrees) : _size(size) {
    const float radians = tiltDegrees * std::numbers::pi_v<float> / 180;
    _up = {std::sin(radians), std::cos(radians)};
}

// As the level rises, the liquid is first a triangle in the lowest corner, then reaches from wall to wall, and at last
// leaves only a triangle of air.
float TiltedVessel::LevelOf(float share) const {
    share = Clamp01(share);
    const Vec2 rise = _size * _up;
    const float lowest = std::min(rise.x, 0.f) + std::min(rise.y, 0.f);
    const float shorter = std::min(std::abs(rise.x), std::abs(rise.y));
    const float longer = std::max(std::abs(rise.x), std::abs(rise.y));
    // A triangle's share grows with the square of its height: in a unit square at 45 degrees, a
    // share of 0.125 gives sqrt(0.25 * 0.5), about 0.35.
    if (2 * share * longer < shorter) return lowest + std::sqrt(2 * share * shorter * longer);
    if (2 * (1 - share) * longer < shorter) {
        return lowest + shorter + longer - std::sqrt(2 * (1 - share) * shorter * longer);
    }
    return lowest + share * longer + shorter / 2;
}

TiltedVessel::Polygon TiltedVessel::Band(float bottom, float top, float fromX, float toX) const {
    const Polygon strip{{{{fromX, 0}, {fromX, _size.y}, {toX, _size.y}, {toX, 0}}}, 4};
    // With up and level both negated, the same cut keeps what lies above the bottom.
    return KeepBelow(KeepBelow(strip, _up, top), -_up, -bottom);
}

TiltedVessel::Line TiltedVessel::SurfaceAt(float level) const {
    const Vec2 origin = _up * level, right{_up.y, -_up.x};
    float from = std::numeric_limits<float>::lowest(), to = std::numeric_limits<float>::max();
    for (float Vec2::*axis : {&Vec2::x, &Vec2::y}) {
        if (std::abs(right.*axis) < 1e-4f) continue;  // the surface never meets these two walls
        const float near = -(origin.*axis) / right.*axis, far = (_size.*axis - origin.*axis) / right.*axis;
        from = std::max(from, std::min(near, far));
        to = std::min(to, std::max(near, far));
    }
    // If the level misses the rectangle, the line shrinks to a point.
    return {origin + right * from, origin + right * std::max(from, to)};
}

}  // namespace vellicor::watersort
