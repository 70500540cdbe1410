#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/drawing/Mask.h"
#include "engine/tween/Sequence.h"
#include "liveops/events/teamgoal/TeamGoalType.h"
#include "liveops/events/teamgoal/records/TeamGoalLevels.h"
#include "ui/controls/Curves.h"

namespace vellicor::teamgoal {

// A found jewel waits, grows, gleams, and flies away. The times are in seconds.
struct TeamGoalEventScreenJewelAnimationParameters {
    float AnimationDelay = 0.3f;
    float ScaleDuration = 0.3f, ScaleValueMax = 1.5f;
    Curve ScaleEase = CreateCurve(0.25f, 0.1f, 0.5f, 2);
    float GlowDelay = 0.1f, GlowDuration = 1;
    Curve LoaderEase = ui::Curves::SteepInOut();
    float FlyDelay = 1.7f;  // from the very start; only the fade counts from it
    float FlyDuration = 0.5f, ScaleValueMin = 0.4f;
    Curve FlyEase = CreateCurve(0.37f, 0, 0.81f, 0.74f);
    float FadeDelay = 0.47f, FadeDuration = 0.03f;

    static void Describe(auto& fields) {
        using Self = TeamGoalEventScreenJewelAnimationParameters;
        fields.template Class<Self>();
        fields("animationDelay", &Self::AnimationDelay);
        fields("scaleDuration", &Self::ScaleDuration);
        fields("scaleValueMax", &Self::ScaleValueMax);
        fields("scaleEase", &Self::ScaleEase);
        fields("glowDelay", &Self::GlowDelay);
        fields("glowDuration", &Self::GlowDuration);
        fields("loaderEase", &Self::LoaderEase);
        fields("flyDelay", &Self::FlyDelay);
        fields("flyDuration", &Self::FlyDuration);
        fields("scaleValueMin", &Self::ScaleValueMin);
        fields("flyEase", &Self::FlyEase);
        fields("fadeDelay", &Self::FadeDelay);
        fields("fadeDuration", &Self::FadeDuration);
    }
};

// One jewel under the cells.
class TeamGoalEventScreenJewel : public Component {
public:
    static void Describe(auto& fields) {
        using Self = TeamGoalEventScreenJewel;
        fields.template Class<Self, Component>();
        fields("picture", &Self::Picture);
        fields("content", &Self::_contentCanvasGroup);
        fields("mask", &Self::_jewelMask);
        fields("loader", &Self::_jewelLoader);
        fields("loaderOffset", &Self::_loaderOffset);
        fields("animation", &Self::_animation);
    }

    Ref<Image> Picture;
    TeamGoalJewelDataModel Data;

    struct Flight {
        Ref<Node> Parent, Target;
        std::function<void(Sounds)> PlaySound;
        Action OnFadeStarts, OnFinished;
    };
    void PlayJewelFlyAnimation(const Flight& flight);  // the jewel is inactive afterwards
    bool IsSequenceActive() const { return _sequence && _sequence->IsActive(); }

    // Returns the end and the control points of a curve that swings up and away, and comes in from the side.
    static std::vector<Vec3> CreatePoints(Vec3 start, Vec3 end);

private:
    Ref<CanvasGroup> _contentCanvasGroup;
    Ref<Mask> _jewelMask;         // keeps the gleam on the jewel; it is disabled until then
    Ref<Rectangle> _jewelLoader;  // the gleam, which waits inactive before the left edge
    float _loaderOffset = 50;
    TeamGoalEventScreenJewelAnimationParameters _animation;
    Sequence::Pointer _sequence;
};

}  // namespace vellicor::teamgoal
