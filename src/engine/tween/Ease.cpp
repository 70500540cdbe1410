/*
 * Turns a fraction of a tween's duration into progress, without any state. Progress splits the
 * stored number of an easing into a family and a side; In holds the starting form of each family,
 * from which the Out and InOut forms are mirrored. The Flash easings and the fallback use FlashAt
 * and Quad instead.
 */
#include "engine/tween/Ease.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace vellicor::engine {

namespace {

constexpr double Pi = std::numbers::pi;
constexpr double ElasticPeriod = 0.3, InOutElasticPeriod = 0.45;

enum class Side { In, Out, InOut };

// The shift makes the sine equal -1/amplitude at t = 1, so the curve arrives at exactly 1. An
// amplitude below 1 has no arcsine, hence the lower limit.
double Elastic(double t, double amplitude, double period) {
    if (t <= 0 || t >= 1) return t <= 0 ? 0 : 1;
    amplitude = std::max(amplitude, 1.0);
    double shift = period / (2 * Pi) * std::asin(1 / amplitude);
    return -amplitude * std::exp2(10 * (t - 1)) * std::sin((t - 1 - shift) * 2 * Pi / period);
}

// Each arc is the same parabola with its own centre and floor, and u runs backwards from the end.
// For t = 0.5, u = 0.5 takes centre 1.5 / 2.75 and floor 0.75, which gives 1 - 0.765625 =
// 0.234375.
double BounceIn(double t) {
    constexpr double Height = 7.5625, Width = 2.75;
    double u = 1 - t, center = 0, floor = 0;
    if (u >= 2.5 / Width) {
        center = 2.625 / Width, floor = 0.984375;
    } else if (u >= 2 / Width) {
        center = 2.25 / Width, floor = 0.9375;
    } else if (u >= 1 / Width) {
        center = 1.5 / Width, floor = 0.75;
    }
    return 1 - (Height * (u - center) * (u - center) + floor);
}

// The start of each family; its other forms are mirrored from it.
double In(int family, double t, double strength, double period) {
    switch (family) {
        case 0:
            return 1 - std::cos(t * Pi / 2);
        case 1:
            return t * t;
        case 2:
            return t * t * t;
        case 3:
            return t * t * t * t;
        case 4:
            return t * t * t * t * t;
        case 5:
            // The power alone would start at 2^-10, about 0.001, instead of 0.
            return t <= 0 ? 0 : std::exp2(10 * (t - 1));
        case 6:
            return 1 - std::sqrt(std::max(0.0, 1 - t * t));
        case 7:
            return Elastic(t, strength, period);
        case 8:
            return t * t * ((strength + 1) * t - strength);
        default:
            return BounceIn(t);
    }
}

// There and back again as often as `strength` says.
double FlashAt(double t, double strength) {
    double swings = std::max(1.0, std::nearbyint(strength));
    // A triangle wave between 0 and 1. With 3 swings it passes 0, 1, 0, 1 at the thirds; an even
    // number of swings ends at 0.
    return std::abs(std::remainder(t * swings, 2));
}

double Quad(Side side, double t) {
    if (side == Side::In) return t * t;
    if (side == Side::Out) return 1 - (1 - t) * (1 - t);
    return t < 0.5 ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t);
}

}  // namespace

double Progress(Ease ease, double t, double strength, double period) {
    int number = static_cast<int>(ease);
    if (number >= static_cast<int>(Ease::InSine) && number <= static_cast<int>(Ease::InOutBounce)) {
        // This needs the three forms of a family to be numbered In, Out, InOut in a row. OutBack
        // is 27: 25 / 3 gives family 8, and 25 % 3 gives 1, the Out side.
        int family = (number - 2) / 3;
        auto side = static_cast<Side>((number - 2) % 3);
        if (period == 0) period = side == Side::InOut ? InOutElasticPeriod : ElasticPeriod;
        // Halved in time, the swing of Back would look too weak.
        if (side == Side::InOut && ease == Ease::InOutBack) strength *= 1.525;
        if (side == Side::In) return In(family, t, strength, period);
        if (side == Side::Out) return 1 - In(family, 1 - t, strength, period);
        if (t < 0.5) return In(family, 2 * t, strength, period) / 2;
        return 1 - In(family, 2 - 2 * t, strength, period) / 2;
    }
    switch (ease) {
        case Ease::Linear:
            return t;
        case Ease::Flash:
            return FlashAt(t, strength);
        case Ease::InFlash:
            return FlashAt(Quad(Side::In, t), strength);
        case Ease::OutFlash:
            return FlashAt(Quad(Side::Out, t), strength);
        case Ease::InOutFlash:
            return FlashAt(Quad(Side::InOut, t), strength);
        case Ease::Zero:
            return 1;
        // Unset, Curve and unknown numbers all get quadratic out here.
        default:
            return Quad(Side::Out, t);
    }
}

}  // namespace vellicor::engine
