#pragma once

#include "engine/Math.h"

namespace vellicor::game {

// Hears of every step by which the finger scrolls the deck, in the space of its viewport.
class IDeckScrollCallback {
public:
    virtual ~IDeckScrollCallback() = default;
    virtual void OnScroll(Vec2 pointerDeltaMove, Vec2 pointerViewportPosition) = 0;
};

}  // namespace vellicor::game
