#pragma once

#include "engine/tween/Sequence.h"
#include "ui/banners/IBannerHolder.h"

namespace vellicor::ui::banners {

struct SequenceParameters {
    IBannerHolder& Target;
    float Duration;
    const engine::Curve& Curve;  // may be empty
    float Delay = 0;
    TweenCall OnStart = {};  // after the delay
    TweenCall OnComplete = {};
};

// The sequences of a holder. Each one ends with the holder's node.
struct AnimationsCreator {
    static Sequence::Pointer ScaleAndFadeSequence(const SequenceParameters& parameters, Vec3 scale, float alpha);
    static Sequence::Pointer GetMoveSequence(const SequenceParameters& parameters, Vec3 position);
    static Sequence::Pointer GetFadeInSequence(const SequenceParameters& parameters);
    static Sequence::Pointer BannerPointerDownSequence(const SequenceParameters& parameters);
    static Sequence::Pointer BannerPointerUpSequence(const SequenceParameters& parameters);
};

}  // namespace vellicor::ui::banners
