#pragma once

#include "engine/Component.h"
#include "engine/drawing/Mesh.h"

namespace vellicor::engine {

// Gives the image beside it round corners and smooth edges: cards, buttons and pictures of any size, without a texture
// of their own. With softness the edge fades out over a distance, half of it outside the rectangle: a shadow. Colours
// that other hooks gave to the rectangle's corners before stay.
class RoundedCorners : public Component, public IMeshHook {
public:
    static void Describe(auto& fields) {
        fields.template Class<RoundedCorners, Component>();
        fields("radius", &RoundedCorners::_radius);
        fields("softness", &RoundedCorners::_softness);
    }

    float Radius() const { return _radius; }  // at most half the shorter side
    void SetRadius(float radius);
    float Softness() const { return _softness; }
    void SetSoftness(float softness);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateUpdate() override;
    void ChangeMesh(Mesh& mesh) override;

private:
    float PixelSize() const;
    float Magnification() const;

    float _drawnFor = 0;  // magnification
    float _radius = 16;
    float _softness = 0;
};

}  // namespace vellicor::engine
