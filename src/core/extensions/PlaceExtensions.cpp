/*
 * Compares boxes by their lowest and highest corners in x and y. The distance function knows the
 * four axis directions and gives zero for others.
 */
#include "core/extensions/PlaceExtensions.h"

namespace vellicor::core {

namespace {

// Kept between the boxes after a shortened move, since touching edges already count as an
// intersection.
constexpr float Gap = 0.0085f;

}  // namespace

bool ContainsXY(const Bounds& bounds, Vec3 point) {
    Vec3 min = bounds.Min(), max = bounds.Max();
    return point.x >= min.x && point.x <= max.x && point.y >= min.y && point.y <= max.y;
}

bool IntersectsXY(const Bounds& bounds1, const Bounds& bounds2, Vec3 addPosition) {
    Vec3 min1 = bounds1.Min(), max1 = bounds1.Max();
    Vec3 min2 = bounds2.Min() + addPosition, max2 = bounds2.Max() + addPosition;
    return min1.x <= max2.x && max1.x >= min2.x && min1.y <= max2.y && max1.y >= min2.y;
}

Vec3 AllowableDistanceXY(const Bounds& bounds1, const Bounds& bounds2, Vec3 addPosition, Vec2 direction) {
    Vec3 min1 = bounds1.Min(), max1 = bounds1.Max(), min2 = bounds2.Min(), max2 = bounds2.Max();
    // The first box stands and the second moves. With min1.x 5, max2.x 2 and a step of 4, 5 <= 6
    // holds and the answer is 5 - 0.0085 - 2 = 2.9915. Only this axis is compared.
    if (Approximately(direction, {1, 0}) && min1.x <= addPosition.x + max2.x) return {min1.x - Gap - max2.x, 0, 0};
    if (Approximately(direction, {-1, 0}) && max1.x >= addPosition.x + min2.x) return {max1.x + Gap - min2.x, 0, 0};
    if (Approximately(direction, {0, 1}) && min1.y <= addPosition.y + max2.y) return {0, min1.y - Gap - max2.y, 0};
    if (Approximately(direction, {0, -1}) && max1.y >= addPosition.y + min2.y) return {0, max1.y + Gap - min2.y, 0};
    return {};
}

}  // namespace vellicor::core
