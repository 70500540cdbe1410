/*
 * Gives the engine small value types for places, rotations, transforms, colours and areas, with
 * arithmetic that mostly works component by component. Defaults are neutral: zero vectors, a Quat
 * and a Transform3 that change nothing, a Color that tints nothing. In products of Quat or
 * Transform3 the right one applies first, so a parent stands left of its child. Divisors aren't
 * checked, and == is exact; Approximately is for computed values.
 */
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "engine/Namespaces.h"

// Small vector mathematics for a 2D world with depth. Angles are degrees, y points up.
namespace vellicor::engine {

struct Vec2 {
    float x = 0, y = 0;
    constexpr bool operator==(const Vec2&) const = default;
    constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    // This is no dot product: {2, 3} * {4, 5} is {8, 15}.
    constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vec2 operator/(Vec2 o) const { return {x / o.x, y / o.y}; }
    constexpr Vec2 operator*(float s) const { return {x * s, y * s}; }
    constexpr Vec2 operator/(float s) const { return {x / s, y / s}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    constexpr Vec2& operator*=(float s) { return *this = *this * s; }
    constexpr float LengthSquared() const { return x * x + y * y; }
    float Length() const { return std::sqrt(LengthSquared()); }
};

struct Vec3 {
    float x = 0, y = 0, z = 0;
    constexpr Vec3() = default;
    constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    // Not explicit, so that a Vec2 can stand where a Vec3 is expected and gets z 0. The way back
    // drops z and has to be asked for with XY().
    constexpr Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
    constexpr bool operator==(const Vec3&) const = default;
    constexpr Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vec3 operator*(Vec3 o) const { return {x * o.x, y * o.y, z * o.z}; }
    constexpr Vec3 operator*(float s) const { return {x * s, y * s, z * s}; }
    constexpr Vec3 operator/(float s) const { return {x / s, y / s, z / s}; }
    constexpr Vec3 operator-() const { return {-x, -y, -z}; }
    constexpr Vec3& operator+=(Vec3 o) { return *this = *this + o; }
    constexpr Vec3& operator-=(Vec3 o) { return *this = *this - o; }
    constexpr float LengthSquared() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(LengthSquared()); }
    constexpr Vec2 XY() const { return {x, y}; }
};

struct Vec4 {
    float x = 0, y = 0, z = 0, w = 0;
    constexpr bool operator==(const Vec4&) const = default;
};

struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    constexpr bool operator==(const Color&) const = default;
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    // Tints: alpha 0.5 times alpha 0.5 gives 0.25. Nothing is clamped, so channels may pass 1.
    constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
};

inline constexpr Color White{1, 1, 1, 1};
inline constexpr Color Black{0, 0, 0, 1};
inline constexpr Color Clear{0, 0, 0, 0};

// An axis-aligned area; it contains its left and bottom edges, not its right and top ones.
struct Area {
    // A negative width or height makes Contains false for any point. Of returns such an area when
    // min lies beyond max.
    float x = 0, y = 0, width = 0, height = 0;
    constexpr bool operator==(const Area&) const = default;
    constexpr float MaxX() const { return x + width; }
    constexpr float MaxY() const { return y + height; }
    constexpr Vec2 Min() const { return {x, y}; }
    constexpr Vec2 Max() const { return {MaxX(), MaxY()}; }
    constexpr Vec2 Size() const { return {width, height}; }
    constexpr Vec2 Center() const { return {x + width / 2, y + height / 2}; }
    constexpr bool Contains(Vec2 p) const { return p.x >= x && p.x < MaxX() && p.y >= y && p.y < MaxY(); }
    constexpr bool Overlaps(const Area& o) const {
        // Touching isn't overlapping: 0..10 and 10..20 fail at 10 < 10.
        return o.x < MaxX() && o.MaxX() > x && o.y < MaxY() && o.MaxY() > y;
    }
    static constexpr Area Of(Vec2 min, Vec2 max) { return {min.x, min.y, max.x - min.x, max.y - min.y}; }
};

// A rotation, which must have length one: turning a vector and Inverse would be wrong for other
// lengths, as neither divides by it.
struct Quat {
    float x = 0, y = 0, z = 0, w = 1;
    constexpr bool operator==(const Quat&) const = default;
    Quat operator*(const Quat& o) const;
    Vec3 operator*(Vec3 v) const;
    constexpr Quat Inverse() const { return {-x, -y, -z, w}; }
    // Each angle reads back within 0..360.
    Vec3 Euler() const;
    static Quat FromEuler(Vec3 degrees);
    static Quat AroundZ(float degrees) { return FromEuler({0, 0, degrees}); }
};

// An affine transform: three axes and an origin.
struct Transform3 {
    // The axes are where (1, 0, 0), (0, 1, 0) and (0, 0, 1) end up without the origin, so their
    // lengths carry the scale.
    Vec3 right{1, 0, 0}, up{0, 1, 0}, forward{0, 0, 1}, origin;

    // Scales, then rotates, then moves. With scale 2, a quarter turn around z and position (5, 0),
    // the point (1, 0) goes to (2, 0), (0, 2) and at last (5, 2).
    static Transform3 Of(Vec3 position, const Quat& rotation, Vec3 scale);
    Vec3 Point(Vec3 p) const { return Direction(p) + origin; }
    Vec3 Direction(Vec3 d) const { return right * d.x + up * d.y + forward * d.z; }
    Transform3 operator*(const Transform3& o) const {
        // The axes are directions and must not pick up this transform's origin; the origin of o is
        // a place and must.
        return {Direction(o.right), Direction(o.up), Direction(o.forward), Point(o.origin)};
    }
    // A flattened axis (scale 0) counts as unscaled, so that parts squashed in depth still convert points.
    Transform3 Inverse() const;
    // Returns false if the plane is squashed to a line or seen edge-on, so that nothing on it can be seen or touched.
    bool HasArea() const { return right.x * up.y != right.y * up.x; }
    // Lengths have no sign, so a mirrored axis of scale -1 reads as 1.
    Vec3 Scale() const { return {right.Length(), up.Length(), forward.Length()}; }
};

// t isn't clamped: Lerp(0, 10, 1.5) gives 15. Pass it through Clamp01 to stay between a and b.
constexpr float Lerp(float a, float b, float t) {
    return a + (b - a) * t;
}
constexpr Vec2 Lerp(Vec2 a, Vec2 b, float t) {
    return a + (b - a) * t;
}
constexpr Vec3 Lerp(Vec3 a, Vec3 b, float t) {
    return a + (b - a) * t;
}
constexpr Color Lerp(Color a, Color b, float t) {
    return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}
constexpr float Clamp01(float v) {
    return std::clamp(v, 0.0f, 1.0f);
}
constexpr float Dot(Vec3 a, Vec3 b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}
// The result stands at right angles to both, and Cross(right, up) is forward for the default axes.
// Swapping the arguments flips its sign.
constexpr Vec3 Cross(Vec3 a, Vec3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float Distance(Vec2 a, Vec2 b) {
    return (a - b).Length();
}
inline float Distance(Vec3 a, Vec3 b) {
    return (a - b).Length();
}

// Halves round to the even neighbour.
int RoundToInt(float value);
// Numbers are compared relative to their size, vectors and colours by a fixed distance, so the two
// can disagree about the same values.
bool Approximately(float a, float b);
bool Approximately(Vec2 a, Vec2 b);
bool Approximately(Vec3 a, Vec3 b);
bool Approximately(const Color& a, const Color& b);

}  // namespace vellicor::engine
