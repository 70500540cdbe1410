#pragma once

#include "engine/Math.h"

namespace vellicor::game {

// How far from the finger a held piece is shown.
class IPieceDragOffset {
public:
    virtual ~IPieceDragOffset() = default;
    virtual Vec2 GetDragOffset(Vec2 worldPosition) = 0;
    virtual void SetMultiplier(float multiplier) = 0;
    virtual void SetSizeTerm(Vec2 pieceWorldSize, float sizeRatio) = 0;
};

}  // namespace vellicor::game
