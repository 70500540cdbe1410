#pragma once

#include "engine/Component.h"
#include "engine/drawing/ColorGradient.h"
#include "engine/drawing/Mesh.h"

namespace vellicor::economy {

// Colours the text beside it with one gradient that runs across all its letters at an angle.
class SkewedGradientTMP : public Component, public IMeshHook {
public:
    static void Describe(auto& fields) {
        fields.template Class<SkewedGradientTMP, Component>();
        fields("gradient", &SkewedGradientTMP::Gradient);
        fields("angle", &SkewedGradientTMP::Angle);
    }

    ColorGradient Gradient;
    float Angle = 45;  // in degrees; 0 runs to the right and 90 upwards

    void ChangeMesh(Mesh& mesh) override;
};

}  // namespace vellicor::economy
