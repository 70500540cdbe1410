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

}  // namespace vellicor::ui
