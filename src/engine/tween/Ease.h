#pragma once

namespace vellicor::engine {

// The standard easings. Authored data stores these numbers, so they must not change.
enum class Ease {
    Unset = 0,  // the default: quadratic out for a tween, linear for a sequence
    Linear = 1,
    InSine = 2,
    OutSine = 3,
    InOutSine = 4,
    InQuad = 5,
    OutQuad = 6,
    InOutQuad = 7,
    InCubic = 8,
    OutCubic = 9,
    InOutCubic = 10,
    InQuart = 11,
    OutQuart = 12,
    InOutQuart = 13,
    InQuint = 14,
    OutQuint = 15,
    InOutQuint = 16,
    InExpo = 17,
    OutExpo = 18,
    InOutExpo = 19,
    InCirc = 20,
    OutCirc = 21,
    InOutCirc = 22,
    InElastic = 23,
    OutElastic = 24,
    InOutElastic = 25,
    InBack = 26,
    OutBack = 27,
    InOutBack = 28,
    InBounce = 29,
    OutBounce = 30,
    InOutBounce = 31,
    Flash = 32,
    InFlash = 33,
    OutFlash = 34,
    InOutFlash = 35,
    Zero = 36,   // jumps to the end value at once
    Curve = 37,  // follows a Curve that the caller supplies
};

inline constexpr float DefaultOvershoot = 1.70158f;

// Returns the progress at a fraction of the duration. `strength` is the overshoot of Back, the amplitude of Elastic (at
// least 1) or the number of flashes of Flash. `period` is Elastic's period as a fraction of the duration (0 means the
// default), or the fading of Flash, from -1 to 1.
double Progress(Ease ease, double time, double strength = DefaultOvershoot, double period = 0);

}  // namespace vellicor::engine
