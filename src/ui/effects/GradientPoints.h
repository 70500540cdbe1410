#pragma once

#include <string>
#include <vector>

#include "engine/TextForms.h"

namespace vellicor::ui {

// A stop of a gradient; positions run from 0 to 1.
struct JexoGradientPoint {
    static void Describe(auto& fields) {
        fields.template Class<JexoGradientPoint>();
        fields("position", &JexoGradientPoint::Position);
        fields("color", &JexoGradientPoint::Color);
    }

    float Position = 0;
    engine::Color Color = Clear;

    static int Compare(const JexoGradientPoint& p1, const JexoGradientPoint& p2) {
        return (p1.Position > p2.Position) - (p1.Position < p2.Position);
    }
};

struct JexoThemedGradientPoint {
    static void Describe(auto& fields) {
        fields.template Class<JexoThemedGradientPoint>();
        fields("position", &JexoThemedGradientPoint::Position);
        fields("key", &JexoThemedGradientPoint::ColorKey);
    }

    float Position = 0;
    std::string ColorKey;
};

using GradientPoints = std::vector<JexoGradientPoint>;
using ThemedGradientPoints = std::vector<JexoThemedGradientPoint>;

// A gradient at an angle: 0 degrees runs upwards, 90 to the right. The stops are in increasing order.
struct JexoLinearGradientData {
    static void Describe(auto& fields) {
        fields.template Class<JexoLinearGradientData>();
        fields("points", &JexoLinearGradientData::Points);
        fields("angle", &JexoLinearGradientData::Angle);
    }

    GradientPoints Points;
    float Angle = 0;
};

}  // namespace vellicor::ui
