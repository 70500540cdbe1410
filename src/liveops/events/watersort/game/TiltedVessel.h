#pragma once

#include <array>
#include <span>

#include "engine/Math.h"
#include "engine/Namespaces.h"

namespace vellicor::watersort {

// Where liquid lies in a tilted rectangle. Points count from the rectangle's lower left corner, in its own space. A
// level is a height above the ground; it works for any tilt, also sideways and beyond.
class TiltedVessel {
public:
    // A convex polygon, clockwise.
    struct Polygon {
        std::array<Vec2, 8> Points;
        size_t Count = 0;
        std::span<const Vec2> Corners() const { return {Points.data(), Count}; }
    };
    struct Line {
        Vec2 Left, Right;
    };

    TiltedVessel(Vec2 size, float tiltDegrees);

    // Returns the level below which this share of the rectangle lies.
    float LevelOf(float share) const;
    // Returns the liquid between two levels, as far as it lies between two distances from the left wall.
    Polygon Band(float bottom, float top, float fromX, float toX) const;
    // Returns the surface at a level, from wall to wall.
    Line SurfaceAt(float level) const;

private:
    Vec2 _size;
    Vec2 _up;  // against gravity
};

}  // namespace vellicor::watersort
