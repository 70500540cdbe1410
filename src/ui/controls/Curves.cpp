/*
 * Builds each shared curve on the first call of its function and returns the same object from then
 * on. The curves are function-local statics, so their construction is thread-safe and doesn't
 * depend on the order in which other files' globals are set up.
 */
#include "ui/controls/Curves.h"

namespace vellicor::ui::Curves {

const Curve& Default() {
    static const Curve curve = CreateCurve(0.25f, 0.1f, 0.25f, 1);
    return curve;
}

// Differs from Default in the third number alone, 0.58 against 0.25.
const Curve& LateDefault() {
    static const Curve curve = CreateCurve(0.25f, 0.1f, 0.58f, 1);
    return curve;
}

// Differs from Default in the last number alone, 0.1 against 1, so the two are easily mistaken for
// each other.
const Curve& ListDefault() {
    static const Curve curve = CreateCurve(0.25f, 0.1f, 0.25f, 0.1f);
    return curve;
}

const Curve& EaseIn() {
    static const Curve curve = CreateCurve(0.42f, 0, 1, 1);
    return curve;
}

const Curve& EaseOut() {
    static const Curve curve = CreateCurve(0, 0, 0.58f, 1);
    return curve;
}

const Curve& SteepIn() {
    static const Curve curve = CreateCurve(0.55f, 0.05f, 0.67f, 0.19f);
    return curve;
}

const Curve& SteepInOut() {
    static const Curve curve = CreateCurve(0.64f, 0.04f, 0.35f, 1);
    return curve;
}

const Curve& Overshoot() {
    static const Curve curve = CreateCurve(0.34f, 1.56f, 0.64f, 1);
    return curve;
}

const Curve& FastOvershoot() {
    static const Curve curve = CreateCurve(0.23f, 1.56f, 0.57f, 1.24f);
    return curve;
}

const Curve& LateOvershoot() {
    static const Curve curve = CreateCurve(0.25f, 0.1f, 0.42f, 1.44f);
    return curve;
}

const Curve& Spring() {
    static const Curve curve = CreateSpringCurve(381.47f, 20.17f, 120, 2);
    return curve;
}

const Curve& LooseSpring() {
    static const Curve curve = CreateSpringCurve(200, 12, 600, 5.25f);
    return curve;
}

}  // namespace vellicor::ui::Curves
