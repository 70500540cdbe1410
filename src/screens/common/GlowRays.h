#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/Rectangle.h"

namespace vellicor::screens {

// Rays that turn behind a picture, and fade as the picture is scrolled away from them.
class GlowRays : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<GlowRays, Component>();
        fields("raysCanvasGroup", &GlowRays::_raysCanvasGroup);
        fields("rotationSpeed", &GlowRays::_rotationSpeed);
        fields("disappearanceLength", &GlowRays::_disappearanceLength);
        fields("levelPreview", &GlowRays::_levelPreview);
    }

    // The rays are invisible until this call.
    void Initialize();
    // Moves the rays to the picture's height in the next frame, when the layout is done. A turn of the screen does too.
    void UpdateRaysPositionDelayed();

    void OnCreated() override { _raysCanvasGroup->SetAlpha(_isInitialized ? 1 : 0); }
    void OnLateUpdate() override;

private:
    void UpdateAlpha();

    Ref<CanvasGroup> _raysCanvasGroup;
    float _rotationSpeed = 10;         // degrees a second
    float _disappearanceLength = 100;  // in the picture's units
    Ref<Rectangle> _levelPreview;
    bool _isInitialized = false;
};

}  // namespace vellicor::screens
