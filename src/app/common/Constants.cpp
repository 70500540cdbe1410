#include "app/common/Constants.h"

namespace vellicor::app {

const Curve& Constants::Curves::DefaultTween() {
    static const Curve curve = CreateCurve(0.5f, 1, 0.89f, 1);
    return curve;
}

const Curve& Constants::Curves::InOutSine() {
    static const Curve curve = CreateCurve(0.25f, 0.1f, 0.25f, 1);
    return curve;
}

const Curve& Constants::Curves::OutBack() {
    static const Curve curve = CreateCurve(0.34f, 1.56f, 0.64f, 1);
    return curve;
}

}  // namespace vellicor::app
