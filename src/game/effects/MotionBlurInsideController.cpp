/*
 * Writes the four blur settings to the drawable on its node, when enabled and again on each
 * update.
 */
#include "game/effects/MotionBlurInsideController.h"

#include "engine/drawing/Graphic.h"

namespace vellicor::game {

void MotionBlurInsideController::Apply() {
    static const PropertyName distance("_BlurDistance"), angle("_BlurAngle"), samples("_Samples"), color("_Color");
    auto write = [this](auto& values) {
        values.SetFloat(distance, BlurDistance);
        values.SetFloat(angle, BlurAngle);
        values.SetInt(samples, Samples);
        values.SetColor(color, TintColor);
    };
    if (!_drawable) _drawable = GetNode()->Get<Drawable>();
    if (!_drawable) return;
    // A Graphic takes the values in its own material, other drawables as properties.
    if (dynamic_cast<Graphic*>(_drawable.Get())) {
        write(*_drawable->OwnMaterial());
    } else {
        Properties own = _drawable->OwnProperties();
        write(own);
        // Apply runs on each update, so the properties are set only when a value differs.
        if (!(own == _drawable->OwnProperties())) _drawable->SetOwnProperties(std::move(own));
    }
}

}  // namespace vellicor::game
