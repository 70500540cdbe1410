#pragma once

#include "engine/drawing/ColorGradient.h"
#include "ui/effects/MeshEffect.h"

namespace vellicor::screens {

// Replaces the mesh of the graphic beside it by a grid, coloured by a gradient from the bottom (0) to the top (1).
class AdvancedUIGradient : public ui::MeshEffect {
public:
    static void Describe(auto& fields) {
        fields.template Class<AdvancedUIGradient, MeshEffect>();
        fields("gradient", &AdvancedUIGradient::_gradient);
        fields("xSize", &AdvancedUIGradient::_xSize);
        fields("ySize", &AdvancedUIGradient::_ySize);
    }

    const ColorGradient& Gradient() const { return _gradient; }
    void SetGradient(ColorGradient gradient);
    void ChangeMesh(Mesh& mesh) override;

private:
    ColorGradient _gradient;
    int _xSize = 1, _ySize = 1;  // cells across and up
};

}  // namespace vellicor::screens
