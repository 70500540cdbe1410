/*
 * Turns a start, a finish and a shape into a cubic curve and moves a node along it. Create and
 * CreateArc differ only in how they choose the two control points; both then build a Segment and
 * hand it to one shared function, which makes the tween. BezierCurveHelper is separate: it finds
 * the circle through two points and returns the points of its arc without moving anything.
 */
#include "ui/controls/OneSegmentBezierTween.h"

#include <cmath>
#include <numbers>

namespace vellicor::ui {

namespace {

// Points of a cubic curve by its coefficients.
struct Segment {
    // A to D are the factors of t cubed, t squared, t and 1. C is also the tangent at the start,
    // as EndTangent is at the finish.
    Vec3 A, B, C, D, Finish, EndTangent;

    Segment(Vec3 start, Vec3 first, Vec3 second, Vec3 finish)
        : A(finish - second * 3 + first * 3 - start),
          B((start - first * 2 + second) * 3),
          C((first - start) * 3),
          D(start),
          Finish(finish),
          EndTangent((finish - second) * 3) {}

    Vec3 At(float t) const {
        // Beyond the ends the path goes on straight along the tangent, where the cubic would swing
        // away: t = 1.1 gives Finish plus a tenth of EndTangent.
        if (t <= 0) return D + C * t;
        if (t >= 1) return Finish + EndTangent * (t - 1);
        return ((A * t + B) * t + C) * t + D;
    }
};

std::shared_ptr<Tween> CreateWithAbsoluteControlPoints(Node* mover, bool setTarget, const Segment& segment,
                                                       const Curve* progressCurve, float duration, float delay) {
    // The curve is copied into the tween, so the caller's needn't outlive this call. Null becomes
    // an empty curve, which leaves the progress even.
    Curve curve = progressCurve ? *progressCurve : Curve();
    auto tween = Tween::Value(0, 1, duration,
                              [mover = Ref(mover), segment, curve](float progress) {
                                  if (mover)
                                      mover->SetWorldPosition(segment.At(curve.Empty() ? progress : curve(progress)));
                              })
                     ->SetEase(Ease::Linear)
                     ->SetDelay(delay)
                     ->SetLink(mover);
    return setTarget ? tween->SetId(mover) : tween;
}

}  // namespace

std::shared_ptr<Tween> OneSegmentBezierTween::Create(Node* mover, bool setTarget, Vec3 start, Vec3 finish,
                                                     const Curve* progressCurve, Vec3 startOutNorm, Vec3 finishInNorm,
                                                     float duration, float delay) {
    Vec3 way = finish - start;
    // The products are taken axis by axis. From (0, 0) to (10, 4) with (0.5, 0) for both, the
    // control points are (5, 0) and (5, 4): the path leaves and arrives level.
    Segment segment(start, start + way * startOutNorm, finish - way * finishInNorm, finish);
    return CreateWithAbsoluteControlPoints(mover, setTarget, segment, progressCurve, duration, delay);
}

std::shared_ptr<Tween> OneSegmentBezierTween::CreateArc(Node* mover, bool setTarget, Vec3 start, Vec3 finish,
                                                        const Curve* progressCurve, float arcAngleDeg, float duration,
                                                        float delay) {
    Vec3 way = finish - start;
    // Control points at the thirds give a straight line at even speed. The angle 0 needs this
    // case, as the sine below would be 0.
    Vec3 first = start + way * (1 / 3.f), second = finish - way * (1 / 3.f);
    if (!Approximately(arcAngleDeg, 0)) {
        float angle = arcAngleDeg * 0.017453292f;
        float height = std::cos(angle / 2) / (2 * std::sin(angle / 2));  // of the centre, in lengths of the chord
        // The usual handle length for a circular arc, in radii. For 90 degrees from (0, 0) to (10,
        // 0), height is 0.5 and handle about 0.552, so the control points are (2.76, -2.76) and
        // (7.24, -2.76). One cubic only approximates the arc, less closely as the angle grows;
        // keep the angle within 360 degrees either way.
        float handle = 1.3333334f * std::tan(angle / 4);
        first = {start.x + handle * (0.5f * way.y + height * way.x), start.y + handle * (height * way.y - 0.5f * way.x),
                 start.z};
        second = {finish.x - handle * (height * way.x - 0.5f * way.y),
                  finish.y - handle * (0.5f * way.x + height * way.y), finish.z};
    }
    return CreateWithAbsoluteControlPoints(mover, setTarget, Segment(start, first, second, finish), progressCurve,
                                           duration, delay);
}

std::optional<CircleArc> BezierCurveHelper::TryGetBezierPointsForCurveOnCircle(Vec2 start, Vec2 end, float radius,
                                                                               bool isRightSideCircle) {
    constexpr float Tiny = 0.001f;
    Vec2 way = end - start;
    float distance = way.Length();
    if (distance < Tiny) return std::nullopt;
    // A circle through both points needs at least half their distance as its radius; the extra
    // keeps the root below above 0. At distance 10, a radius of 3 becomes 5.001.
    radius = std::max(radius, distance / 2 + Tiny);
    float height = std::sqrt(radius * radius - distance * distance / 4) * (isRightSideCircle ? -1.f : 1.f);
    // From (0, 0) to (6, 0) with radius 5, height is 4 and the centre (3, -4); with
    // isRightSideCircle it is (3, 4).
    Vec2 center = (start + end) / 2 + Vec2{way.y, -way.x} * (height / distance);

    Vec2 from = start - center, to = end - center;
    // Folds the difference into half a turn either way, so the shorter arc is taken even where
    // atan2 jumps from pi to -pi.
    float sweep = std::remainder(std::atan2(to.y, to.x) - std::atan2(from.y, from.x), 2 * std::numbers::pi_v<float>);
    float handle = 4 * std::tan(sweep / 4) / 3;
    return CircleArc{center, radius, {end, start + Vec2{-from.y, from.x} * handle, end + Vec2{to.y, -to.x} * handle}};
}

}  // namespace vellicor::ui
