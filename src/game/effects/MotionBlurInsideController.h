#pragma once

#include "engine/drawing/Drawable.h"

namespace vellicor::game {

// Keeps the blur of the picture on its node as it is set here, for animations that change it.
class MotionBlurInsideController : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<MotionBlurInsideController, Component>();
        fields("blurDistance", &MotionBlurInsideController::BlurDistance);
        fields("blurAngle", &MotionBlurInsideController::BlurAngle);
        fields("samples", &MotionBlurInsideController::Samples);
        fields("tintColor", &MotionBlurInsideController::TintColor);
    }

    float BlurDistance = 0, BlurAngle = 0;
    int Samples = 8;
    Color TintColor;

    void OnEnabled() override { Apply(); }
    void OnUpdate() override { Apply(); }

private:
    void Apply();

    Ref<Drawable> _drawable;
};

}  // namespace vellicor::game
