#pragma once

#include "engine/drawing/Canvas.h"

namespace vellicor::screens {

// Makes its rectangle fill the parent, rounded up to whole device pixels, so that no seam shows at its edges. While it is
// disabled, the rectangle is left to the layout.
class PixelPerfectParentFitter : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PixelPerfectParentFitter, Component>();
        fields("fitPixelPosHorizontal", &PixelPerfectParentFitter::_fitPixelPosHorizontal);
        fields("fitPixelPosVertical", &PixelPerfectParentFitter::_fitPixelPosVertical);
        fields("roundToPixels", &PixelPerfectParentFitter::_roundToPixels);
    }

    void SetDirty();  // fits now

    void OnEnabled() override { SetDirty(); }
    void OnResized() override { SetDirty(); }
    void OnUpdate() override;
    void OnDisabled() override;

private:
    void Fit();
    float RoundUp(float value, int pixels) const;

    bool _fitPixelPosHorizontal = false, _fitPixelPosVertical = true;
    int _roundToPixels = 2;  // the step of the size

    Ref<Canvas> _rootCanvas;
    bool _waitsForCanvas = false;  // there was no root canvas at the last fit, or it was disabled
    bool _isFitting = false;
};

}  // namespace vellicor::screens
