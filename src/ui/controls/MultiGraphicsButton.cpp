/*
 * Passes a tint on to further graphics after the touch area's own, skipping empty references.
 */
#include "ui/controls/MultiGraphicsButton.h"

#include <cmath>

namespace vellicor::ui {

void MultiGraphicsButton::FadeColor(const Color& target, float seconds, bool unscaledTime, bool withAlpha) {
    TouchArea::FadeColor(target, seconds, unscaledTime, withAlpha);
    for (const Ref<Graphic>& graphic : _graphics) {
        if (graphic) graphic->FadeColor(target, seconds, unscaledTime, withAlpha);
    }
    // An alpha of 0 becomes 1, and one within 0.01 of 1 becomes 0; values between, such as 0.4,
    // pass unchanged.
    float flipped = target.a == 0 ? 1 : std::abs(target.a - 1) < 0.01f ? 0 : target.a;
    for (const Ref<Graphic>& graphic : _flippedAlphaGraphics) {
        if (graphic) graphic->FadeColor(target.WithAlpha(flipped), seconds, unscaledTime, withAlpha);
    }
}

}  // namespace vellicor::ui
