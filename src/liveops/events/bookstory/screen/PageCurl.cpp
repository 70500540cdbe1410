/*
 * Works out how a lifted leaf is folded, from the point that its corner should follow.
 */
#include "liveops/events/bookstory/screen/PageCurl.h"

#include <algorithm>

namespace vellicor::bookstory {

namespace {

Vec2 WithinReach(Vec2 point, Vec2 center, float radius) {
    const float distance = Distance(point, center);
    return distance > radius ? center + (point - center) * (radius / distance) : point;
}

}  // namespace

PageCurl PageCurl::Of(Vec2 bookSize, FlipMode mode, Vec2 followPoint) {
    constexpr float Tiny = 0.01f;
    const Vec2 spineBottom(0, -bookSize.y / 2), spineTop(0, bookSize.y / 2);
    const Vec2 rest(RestingX(bookSize, mode), spineBottom.y);
    const Vec2 corner =
        WithinReach(WithinReach(followPoint, spineBottom, bookSize.x / 2), spineTop, Distance(rest, spineTop));

    const Vec2 way = corner - rest;
    // A corner that has hardly moved sideways has no fold yet, and the division by way.x below
    // would blow up.
    if (std::abs(way.x) < Tiny) return {rest, rest, {rest.x > 0 ? -1.f : 1.f, 0}};

    // The fold is the perpendicular bisector of the corner's way.
    const Vec2 middle = rest + way / 2;
    // In a book of 200 by 100 turned forwards, a corner at (0, 0) gives way (-100, 50) and middle
    // (50, -25), so footX is 50 - 12.5 = 37.5, which is 62.5 from both corner and rest. The clamp
    // stops the foot at the spine.
    const float footX = middle.x + way.y / 2 * way.y / way.x;
    return {corner, {rest.x > 0 ? std::max(footX, 0.f) : std::min(footX, 0.f), rest.y}, way / way.Length()};
}

// For a height of 100, y is -50 at the outer edges and rises to -25 at the spine.
Vec2 PageCurl::PointOnArc(Vec2 bookSize, float x) {
    const float fromSpine = x / (bookSize.x / 2);
    return {x, -bookSize.y / 4 * (1 + fromSpine * fromSpine)};
}

}  // namespace vellicor::bookstory
