#pragma once

#include "engine/Component.h"
#include "engine/TextForms.h"
#include "engine/drawing/Mesh.h"

namespace vellicor::engine {

// Colours the graphic beside it, letters too, from the first colour at the top to the second at the bottom, or turned
// by an angle. Its own colours stay below.
class TwoColorGradient : public Component, public IMeshHook {
public:
    static void Describe(auto& fields) {
        fields.template Class<TwoColorGradient, Component>();
        fields("color1", &TwoColorGradient::Color1);
        fields("color2", &TwoColorGradient::Color2);
        fields("angle", &TwoColorGradient::Angle);
    }

    // Call `ManualUpdate` after changing these.
    Color Color1, Color2;
    float Angle = 0;  // degrees, clockwise

    void ManualUpdate();
    void OnEnabled() override { ManualUpdate(); }
    void OnDisabled() override { ManualUpdate(); }
    void ChangeMesh(Mesh& mesh) override;
};

}  // namespace vellicor::engine
