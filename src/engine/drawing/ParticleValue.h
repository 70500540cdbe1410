#pragma once

#include "engine/TextForms.h"

namespace vellicor::engine {

// A number that particles take: always the same, or anywhere between two.
struct ParticleValue {
    enum class Kind { Constant, Curve, TwoConstants, TwoCurves };

    Kind Mode = Kind::Constant;
    float Min = 0, Max = 0;  // a constant is Max

    constexpr ParticleValue() = default;
    constexpr ParticleValue(float constant) : Min(constant), Max(constant) {}
    constexpr ParticleValue(float min, float max) : Mode(Kind::TwoConstants), Min(min), Max(max) {}

    // `time` is a fraction of the particle's life or the system's duration, `random` is in 0..1.
    float At(float time, float random) const;
    float Highest() const;
    bool IsZero() const { return Min == 0 && Max == 0; }
    bool operator==(const ParticleValue&) const = default;
};

// "2" or "1..3".
template <>
struct TextForm<ParticleValue> {
    static bool Parse(std::string_view text, ParticleValue& value);
    static std::string Print(const ParticleValue& value);
};

}  // namespace vellicor::engine
