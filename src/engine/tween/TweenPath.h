#pragma once

#include <vector>

#include "engine/tween/Tween.h"

namespace vellicor::engine {

// A path through points, which is travelled at constant speed.
class TweenPath {
public:
    TweenPath(std::vector<Vec3> points, Tween::PathOptions options) : _points(std::move(points)), _options(options) {}

    void Start(Vec3 from, bool relative);  // points count from the start when relative
    Vec3 At(double progress) const;        // continues in a straight line beyond its ends
    Vec3 End() const { return At(1); }

private:
    struct Segment {
        Vec3 From, Out, In, To;  // of a cubic Bézier arc
        Vec3 At(float t) const;
    };

    void AddCatmullRom(const std::vector<Vec3>& stops);

    std::vector<Vec3> _points;
    Tween::PathOptions _options;
    std::vector<Segment> _segments;
    std::vector<float> _lengths;  // from the start to each subdivision
};

}  // namespace vellicor::engine
