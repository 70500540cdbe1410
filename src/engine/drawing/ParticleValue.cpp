/*
 * Evaluates a particle's number according to its mode and converts it to and from text. Parse and
 * Print share one notation, in which two dots separate the lower part from the upper.
 */
#include "engine/drawing/ParticleValue.h"

#include <algorithm>

namespace vellicor::engine {

float ParticleValue::At(float time, float random) const {
    switch (Mode) {
        case Kind::Constant:
            return Max;
        case Kind::TwoConstants:
            return Lerp(Min, Max, random);
        case Kind::Curve:
            return MaxCurve.Evaluate(time) * Max;
        case Kind::TwoCurves:
            // Both curves are read at the same time and `random` chooses between them: 0.2 and 0.6
            // with random 0.5 and Max 10 give 4.
            return Lerp(MinCurve.Evaluate(time), MaxCurve.Evaluate(time), random) * Max;
    }
    return 0;
}

float ParticleValue::Highest() const {
    if (Mode == Kind::Constant) return Max;
    if (Mode == Kind::TwoConstants) return std::max(Min, Max);
    // For curves only the keys are compared, and the result is at least 0.
    float highest = 0;
    for (const Curve* curve : {&MinCurve, &MaxCurve}) {
        for (const CurveKey& key : curve->Keys()) highest = std::max(highest, key.Value * Max);
    }
    return highest;
}

bool TextForm<ParticleValue>::Parse(std::string_view text, ParticleValue& value) {
    size_t dots = text.find("..");
    // Without dots both parts are the whole text, so the checks below serve one value and two
    // alike.
    std::string_view parts[2] = {text.substr(0, dots), text.substr(dots == std::string_view::npos ? 0 : dots + 2)};
    float numbers[2];
    bool two = dots != std::string_view::npos;
    if (ParseNumbers(parts[0], &numbers[0], 1) && ParseNumbers(parts[1], &numbers[1], 1)) {
        value = two ? ParticleValue(numbers[0], numbers[1]) : ParticleValue(numbers[0]);
        return true;
    }
    Curve curves[2];
    // Nothing has been assigned yet, so a failed parse leaves `value` as it was.
    if (!TextForm<Curve>::Parse(parts[0], curves[0]) || !TextForm<Curve>::Parse(parts[1], curves[1])) return false;
    value = ParticleValue(std::move(curves[1]));
    if (two) {
        value.Mode = ParticleValue::Kind::TwoCurves;
        value.MinCurve = std::move(curves[0]);
    }
    return true;
}

std::string TextForm<ParticleValue>::Print(const ParticleValue& value) {
    switch (value.Mode) {
        case ParticleValue::Kind::TwoConstants:
            return PrintNumbers(&value.Min, 1) + ".." + PrintNumbers(&value.Max, 1);
        case ParticleValue::Kind::Curve:
            return TextForm<Curve>::Print(value.MaxCurve);
        case ParticleValue::Kind::TwoCurves:
            return TextForm<Curve>::Print(value.MinCurve) + ".." + TextForm<Curve>::Print(value.MaxCurve);
        default:
            return PrintNumbers(&value.Max, 1);
    }
}

}  // namespace vellicor::engine
