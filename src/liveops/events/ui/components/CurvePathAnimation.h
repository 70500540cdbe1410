#pragma once

#include <vector>

#include "engine/Node.h"
#include "engine/tween/Tween.h"

namespace vellicor::events {

// Moves a node along one bend.
struct CurvePathAnimation {
    // How far the two control points lie from the start and from the finish, as fractions of the way on each axis.
    struct Bend {
        Vec2 FactorStart, FactorFinish;

        // Leaves the start vertically and reaches the finish horizontally.
        static Bend Of(float factor) { return {{0, factor}, {1 - factor, 0}}; }
    };

    // Returns the points of a cubic path: the finish, then the two control points.
    static std::vector<Vec3> GetPoints(Vec3 start, Vec3 finish, const Bend& bend) {
        const Vec3 way = finish - start;
        return {finish, start + Vec3(bend.FactorStart.x * way.x, bend.FactorStart.y * way.y, 0),
                finish - Vec3(bend.FactorFinish.x * way.x, bend.FactorFinish.y * way.y, 0)};
    }

    static Tween::Pointer GetPathTween(Node* target, Vec3 finish, float duration, const Curve& ease, const Bend& bend,
                                       Tween::Space space = Tween::Space::World) {
        const Vec3 start = space == Tween::Space::World ? target->WorldPosition() : target->Position();
        return Tween::PathTo(target, GetPoints(start, finish, bend), duration,
                             {.Kind = Tween::PathKind::Cubic, .In = space})
            ->SetEase(ease);
    }
};

}  // namespace vellicor::events
