/*
 * Turns angles into rotations and back, builds and inverts transforms, and compares floats with a
 * tolerance. FromEuler turns around z first, then x, then y, and Euler takes a rotation apart in
 * that same order, so a change to one needs the other. The formulas expect rotations of length one
 * and don't normalise them.
 */
#include "engine/Math.h"

#include <limits>
#include <numbers>

namespace vellicor::engine {

namespace {

constexpr float Radians = std::numbers::pi_v<float> / 180;
// Squared to save the root: it stands for a distance of 1e-5, whatever the size of the values.
constexpr float EqualSquaredDistance = 1e-10f;

float Positive(float degrees) {
    // fmod keeps the sign, so -90 becomes 270 below. A tiny negative would round to 360 itself,
    // which the last line turns into 0.
    float wrapped = std::fmod(degrees, 360.0f);
    if (wrapped < 0) wrapped += 360;
    return wrapped > 359.9999f ? 0 : wrapped;
}

bool IsFlat(Vec3 axis) {
    return axis.LengthSquared() < 1e-20f;
}

Vec3 UnitOr(Vec3 axis, Vec3 fallback) {
    return IsFlat(axis) ? fallback : axis / axis.Length();
}

}  // namespace

Quat Quat::operator*(const Quat& o) const {
    return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z,
            w * o.z + z * o.w + x * o.y - y * o.x, w * o.w - x * o.x - y * o.y - z * o.z};
}

Vec3 Quat::operator*(Vec3 v) const {
    Vec3 axis{x, y, z};
    Vec3 t = Cross(axis, v) * 2;
    return v + t * w + Cross(axis, t);
}

Quat Quat::FromEuler(Vec3 degrees) {
    Vec3 half = degrees * (Radians / 2);
    Quat qx{std::sin(half.x), 0, 0, std::cos(half.x)};
    Quat qy{0, std::sin(half.y), 0, std::cos(half.y)};
    Quat qz{0, 0, std::sin(half.z), std::cos(half.z)};
    return qy * qx * qz;
}

Vec3 Quat::Euler() const {
    float sinX = 2 * (w * x - y * z);
    // With x at a right angle, y and z turn around the same line, so y takes the whole turn and z
    // is 0. This also keeps asin from a value that rounding pushed past 1.
    if (std::abs(sinX) > 0.99999f) return {sinX > 0 ? 90.0f : 270.0f, Positive(2 * std::atan2(y, w) / Radians), 0};
    return {Positive(std::asin(sinX) / Radians),
            Positive(std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y)) / Radians),
            Positive(std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)) / Radians)};
}

Transform3 Transform3::Of(Vec3 position, const Quat& rotation, Vec3 scale) {
    if (rotation == Quat{}) return {{scale.x, 0, 0}, {0, scale.y, 0}, {0, 0, scale.z}, position};
    return {rotation * Vec3{scale.x, 0, 0}, rotation * Vec3{0, scale.y, 0}, rotation * Vec3{0, 0, scale.z}, position};
}

Transform3 Transform3::Inverse() const {
    Vec3 r = right, u = up, f = forward;
    // Unrotated, scale (2, 2, 0) leaves no forward; Cross gives (0, 0, 4), and its unit (0, 0, 1)
    // makes the determinant 4 instead of 0. The fallbacks serve when a second axis is flat too.
    if (IsFlat(f)) f = UnitOr(Cross(r, u), {0, 0, 1});
    if (IsFlat(r)) r = UnitOr(Cross(u, f), {1, 0, 0});
    if (IsFlat(u)) u = UnitOr(Cross(f, r), {0, 1, 0});
    float determinant = Dot(r, Cross(u, f));
    // Axes that lie in one plane can't be undone; the result is then the identity.
    if (determinant == 0) return {};
    Vec3 a = Cross(u, f) / determinant, b = Cross(f, r) / determinant, c = Cross(r, u) / determinant;
    return {{a.x, b.x, c.x}, {a.y, b.y, c.y}, {a.z, b.z, c.z}, {-Dot(a, origin), -Dot(b, origin), -Dot(c, origin)}};
}

int RoundToInt(float value) {
    return static_cast<int>(std::nearbyint(value));
}

bool Approximately(float a, float b) {
    float largest = std::max(std::abs(a), std::abs(b));
    // 1000 and 1000.0005 are equal within 0.001, but 0 and 1e-10 aren't: near 0 the tolerance
    // shrinks to a few of the smallest floats.
    return std::abs(a - b) < std::max(1e-6f * largest, 8 * std::numeric_limits<float>::denorm_min());
}

bool Approximately(Vec2 a, Vec2 b) {
    return (a - b).LengthSquared() < EqualSquaredDistance;
}
bool Approximately(Vec3 a, Vec3 b) {
    return (a - b).LengthSquared() < EqualSquaredDistance;
}

bool Approximately(const Color& a, const Color& b) {
    float r = a.r - b.r, g = a.g - b.g, bl = a.b - b.b, al = a.a - b.a;
    return r * r + g * g + bl * bl + al * al < EqualSquaredDistance;
}

}  // namespace vellicor::engine
