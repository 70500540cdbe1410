#pragma once

#include <vector>

#include "engine/Describe.h"

namespace vellicor::engine {

struct CurveKey {
    float Time = 0, Value = 0;
    float InTangent = 0, OutTangent = 0;  // slopes; infinite ones make a step
    float InWeight = 0, OutWeight = 0;    // used by the sides that are weighted
    bool InWeighted = false, OutWeighted = false;
    bool operator==(const CurveKey&) const = default;
};

// Decides what a curve returns before its first key and after its last.
enum class CurveWrap { Clamp, Repeat, PingPong };

// A value over time: keys joined by cubic Bézier arcs. A weighted side of a key puts its control point at
// weight × distance along its tangent, any other at a third. Templates write "0.25 0.1 0.25 1" (an easing by its two
// control points) or keys: "0 0; 0.3 1.2; 1 1" (time and value, and if need be slopes in and out).
class Curve {
public:
    Curve() = default;
    explicit Curve(std::vector<CurveKey> keys, CurveWrap before = CurveWrap::Clamp, CurveWrap after = CurveWrap::Clamp);

    float Evaluate(float time) const;  // returns 0 if there are no keys
    float operator()(float time) const { return Evaluate(time); }

    const std::vector<CurveKey>& Keys() const { return _keys; }
    bool Empty() const { return _keys.empty(); }
    float Length() const { return _keys.empty() ? 0 : _keys.back().Time; }  // the last key's time

    // Keeps the keys sorted. Returns the index of the new key, or -1 if there is already a key at that time.
    int AddKey(const CurveKey& key);
    int AddKey(float time, float value);  // smooths its own tangents and its neighbours'
    void SmoothTangents(int index);

    CurveWrap Before = CurveWrap::Clamp;
    CurveWrap After = CurveWrap::Clamp;
    bool operator==(const Curve&) const = default;

private:
    std::vector<CurveKey> _keys;
};

// Returns the easing from (0, 0) to (1, 1) with these control points. A first point of (0, 0) or a last of (1, 1) gives
// a flat end without weight; any other x is clamped to 0.0001..0.9999; (0, 0, 1, 1) is linear.
Curve CreateCurve(float x1, float y1, float x2, float y2);
// Returns a damped spring that starts at 0 and comes to rest at 1, as `keyCount` keys over the time 0..1.
Curve CreateSpringCurve(float tension, float friction, int keyCount, float maxTime);
Curve LinearCurve(float fromTime, float fromValue, float toTime, float toValue);
Curve EaseInOutCurve(float fromTime, float fromValue, float toTime, float toValue);  // flat at both ends

template <>
struct TextForm<Curve> {
    static bool Parse(std::string_view text, Curve& value);
    static std::string Print(const Curve& value);
};

}  // namespace vellicor::engine
