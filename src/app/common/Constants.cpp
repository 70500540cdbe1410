/*
 * Supplies the shared tween curves, one built here and two borrowed from the interface's set.
 */
#include "app/common/Constants.h"

#include "ui/controls/Curves.h"

namespace vellicor::app {

const Curve& Constants::Curves::DefaultTween() {
    // Built on the first call and kept, so the returned reference stays valid.
    static const Curve curve = CreateCurve(0.5f, 1, 0.89f, 1);
    return curve;
}

const Curve& Constants::Curves::InOutSine() {
    return ui::Curves::Default();
}

const Curve& Constants::Curves::OutBack() {
    return ui::Curves::Overshoot();
}

}  // namespace vellicor::app
