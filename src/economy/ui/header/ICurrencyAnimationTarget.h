#pragma once

#include "engine/Rectangle.h"
#include "engine/tween/Tween.h"

namespace vellicor::economy {

// A counter that a flying reward can land on. The defaults are those of a counter that is in sight anyway.
class ICurrencyAnimationTarget {
public:
    virtual ~ICurrencyAnimationTarget() = default;

    virtual Rectangle& Target() const = 0;  // where the reward flies to
    virtual void SetAmount(int amount) = 0;
    virtual void AnimateAmount(int from, int to, float time) = 0;

    virtual void PrepareShow() {}
    virtual void Hide() {}
    // These return the animation that they have started, or null if there is nothing to wait for.
    virtual Tween::Pointer AnimateShow() { return nullptr; }
    virtual Tween::Pointer AnimateHide() { return nullptr; }
};

}  // namespace vellicor::economy
