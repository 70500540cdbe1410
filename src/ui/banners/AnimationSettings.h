#pragma once

#include "engine/TextForms.h"
#include "engine/assets/Asset.h"
#include "engine/tween/Curve.h"

namespace vellicor::ui::banners {

// How banners come, move and go. A curve is written as its two control points or as keys; without one, a tween keeps
// its usual ease.
class AnimationSettings : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<AnimationSettings, Asset>();
        fields("slideAnimationPositionOffset", &AnimationSettings::SlideAnimationPositionOffset);
        fields("moveDuration", &AnimationSettings::MoveDuration);
        fields("scaleAnimationDuration", &AnimationSettings::ScaleAnimationDuration);
        fields("clickAnimationDuration", &AnimationSettings::ClickAnimationDuration);
        fields("downscaledStateSize", &AnimationSettings::DownscaledStateSize);
        fields("forceScrollOnShow", &AnimationSettings::ForceScrollOnShow);
        fields("scaleCurve", &AnimationSettings::ScaleCurve);
        fields("moveCurve", &AnimationSettings::MoveCurve);
        fields("moveSlideCurve", &AnimationSettings::MoveSlideCurve);
        fields("clickCurve", &AnimationSettings::ClickCurve);
    }

    float SlideAnimationPositionOffset = 197;  // a sliding banner starts so far to the right
    float MoveDuration = 0.4f;
    float ScaleAnimationDuration = 0.4f;
    float ClickAnimationDuration = 0.15f;
    Vec3 DownscaledStateSize{0.75f, 0.75f, 0.75f};  // before it grows in, and after it has shrunk out
    bool ForceScrollOnShow = true;                  // the carousel scrolls to an arriving banner
    Curve ScaleCurve, MoveCurve, MoveSlideCurve, ClickCurve;
};

}  // namespace vellicor::ui::banners
