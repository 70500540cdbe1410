#pragma once

#include "engine/Math.h"
#include "engine/Namespaces.h"

namespace vellicor::bookstory {

enum class FlipMode {
    RightToLeft,  // forwards: the right leaf turns to the left
    LeftToRight,
};

// The shape of a leaf that is lifted at its outer bottom corner and folded over. Points count from the middle of the
// open book's spine.
struct PageCurl {
    Vec2 Corner;   // where the lifted corner is
    Vec2 Foot;     // where the fold meets the bottom edge
    Vec2 Inwards;  // at a right angle to the fold, towards the side on which the leaf lies; of length 1

    // The corner goes as near to the point as the paper allows without tearing at the spine.
    static PageCurl Of(Vec2 bookSize, FlipMode mode, Vec2 followPoint);
    // Returns the point at this x of the arc along which a leaf turns by itself.
    static Vec2 PointOnArc(Vec2 bookSize, float x);
    static float RestingX(Vec2 bookSize, FlipMode mode) {
        return (mode == FlipMode::RightToLeft ? 1 : -1) * bookSize.x / 2;
    }
};

}  // namespace vellicor::bookstory
