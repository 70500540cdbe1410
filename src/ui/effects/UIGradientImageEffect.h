/*
 * Packs four colours into three texture coordinates of each vertex. The setter asks for a new
 * mesh, and ChangeMesh then writes the same values to all vertices, whatever their position.
 */
#pragma once

#include <array>

#include "ui/effects/MeshEffect.h"

namespace vellicor::ui {

// Hands four corner colours to the shader "UI/FourColors" in the spare texture coordinates. Their opacity is dropped.
class UIGradientImageEffect : public MeshEffect {
public:
    static void Describe(auto& fields) {
        fields.template Class<UIGradientImageEffect, MeshEffect>();
        fields("imageColor1", &UIGradientImageEffect::_color1);
        fields("imageColor2", &UIGradientImageEffect::_color2);
        fields("imageColor3", &UIGradientImageEffect::_color3);
        fields("imageColor4", &UIGradientImageEffect::_color4);
    }

    // The colours count from 1 to 4.
    const Color& ImageColor(int number) const { return this->*Colors.at(number - 1); }
    void SetImageColor(int number, const Color& color) {
        // A number outside 1 to 4 throws here, before anything is written. A nearly equal colour
        // is skipped to spare a rebuild.
        if (Approximately(ImageColor(number), color)) return;
        this->*Colors.at(number - 1) = color;
        SetDirty();
    }

    void ChangeMesh(Mesh& mesh) override {
        for (MeshVertex& vertex : mesh.Vertices) {
            // The fourth colour has no coordinate of its own: its red, green and blue travel in
            // the last components of the three, an order the shader has to share.
            vertex.uv1 = {_color1.r, _color1.g, _color1.b, _color4.r};
            vertex.uv2 = {_color2.r, _color2.g, _color2.b, _color4.g};
            vertex.uv3 = {_color3.r, _color3.g, _color3.b, _color4.b};
        }
    }

private:
    Color _color1{1, 0, 0, 1}, _color2{0, 1, 0, 1}, _color3{0, 0, 1, 1}, _color4 = White;

    // Entry 0 is colour 1, hence the number - 1 in the accessors.
    static constexpr std::array Colors{&UIGradientImageEffect::_color1, &UIGradientImageEffect::_color2,
                                       &UIGradientImageEffect::_color3, &UIGradientImageEffect::_color4};
};

}  // namespace vellicor::ui
