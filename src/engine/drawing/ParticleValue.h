#pragma once

#include "engine/TextForms.h"
#include "engine/tween/Curve.h"

namespace vellicor::engine {

// A number that particles take: always the same, or anywhere between two, or either of these along a curve. Curves are
// multiplied by `Max`.
struct ParticleValue {
    enum class Kind { Constant, Curve, TwoConstants, TwoCurves };

    Kind Mode = Kind::Constant;
    float Min = 0, Max = 0;  // a constant is Max
    Curve MinCurve, MaxCurve;

    ParticleValue() = default;
    ParticleValue(float constant) : Min(constant), Max(constant) {}
    ParticleValue(float min, float max) : Mode(Kind::TwoConstants), Min(min), Max(max) {}
    ParticleValue(Curve curve, float factor = 1) : Mode(Kind::Curve), Max(factor), MaxCurve(std::move(curve)) {}

    // `time` is a fraction of the particle's life or the system's duration, `random` is in 0..1.
    float At(float time, float random) const;
    float Highest() const;
    bool IsZero() const { return Max == 0 && (Mode != Kind::TwoConstants || Min == 0); }
    bool operator==(const ParticleValue&) const = default;
};

// "2", "1..3", and the same with curves: "0 0; 0.3 1; 1 0".
template <>
struct TextForm<ParticleValue> {
    static bool Parse(std::string_view text, ParticleValue& value);
    static std::string Print(const ParticleValue& value);
};

}  // namespace vellicor::engine
