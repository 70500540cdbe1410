/*
 * Builds each curve on the first call of its function and keeps it in a local static, so later
 * calls return the same object by reference. The header needs only the functions' addresses, which
 * lets its constants be constexpr although the curves are made at run time.
 */
#include "ui/cards/AnimationConstants.h"

namespace vellicor::ui::cards::AnimationConstants {

const Curve& AdBadgeScaleCurve() {
    static const Curve curve = CreateCurve(0.25f, 0.1f, 0.64f, 1.59f);
    return curve;
}

const Curve& CustomCurve2() {
    static const Curve curve = CreateCurve(0.4f, 0, 0.2f, 1);
    return curve;
}

const Curve& CustomCurve3() {
    static const Curve curve = CreateCurve(0.6f, -1, 0.85f, 1);
    return curve;
}

const Curve& CustomCurve4() {
    static const Curve curve = CreateCurve(0.6f, 0.1f, 0.85f, 1);
    return curve;
}

const Curve& SpringCurve1() {
    static const Curve curve = CreateSpringCurve(200, 16, 10, SpringCurveDuration);
    return curve;
}

const Curve& SpringCurve2() {
    static const Curve curve = CreateSpringCurve(330, 16, 10, SpringCurveDuration);
    return curve;
}

}  // namespace vellicor::ui::cards::AnimationConstants
