#pragma once

#include "engine/tween/Tween.h"

namespace vellicor::ui {

// Moves things through the world along one bend. A progress curve that leaves 0..1 carries them straight on past the
// ends.
struct OneSegmentBezierTween {
    // `startOutNorm` and `finishInNorm` place the control points: fractions of the way, each axis for itself.
    static std::shared_ptr<Tween> Create(Node* mover, bool setTarget, Vec3 start, Vec3 finish,
                                         const Curve* progressCurve, Vec3 startOutNorm, Vec3 finishInNorm,
                                         float duration, float delay);
    // Along the arc of a circle; the sign of the angle decides the side of the bend.
    static std::shared_ptr<Tween> CreateArc(Node* mover, bool setTarget, Vec3 start, Vec3 finish,
                                            const Curve* progressCurve, float arcAngleDeg, float duration, float delay);
};

// An arc of a circle as the points of a cubic path: its end, then the two control points.
struct CircleArc {
    Vec2 Center;
    float Radius;
    std::vector<Vec3> Points;
};

struct BezierCurveHelper {
    // The centre lies to the right of the way from start to end; with `isRightSideCircle` the arc does. A radius that
    // is too small to reach is enlarged. Returns null when start and end are the same place.
    static std::optional<CircleArc> TryGetBezierPointsForCurveOnCircle(Vec2 start, Vec2 end, float radius,
                                                                       bool isRightSideCircle);
};

}  // namespace vellicor::ui
