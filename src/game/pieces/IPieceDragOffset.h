#pragma once

#include "engine/Math.h"

namespace vellicor::engine {
class Rectangle;
class Sprite;
}  // namespace vellicor::engine

namespace vellicor::game {

class IOriginalPieceInfoProvider;

// How far from the finger a held piece is shown.
class IPieceDragOffset {
public:
    virtual ~IPieceDragOffset() = default;
    virtual Vec2 GetDragOffset(Vec2 worldPosition) = 0;
    virtual void SetMultiplier(float multiplier) = 0;
    virtual void SetSizeTerm(Vec2 pieceWorldSize, float sizeRatio) = 0;
};

// How large a piece is shown in the deck.
class IDeckPieceScale {
public:
    virtual ~IDeckPieceScale() = default;
    virtual Vec3 GetScale(const Sprite* sprite, IOriginalPieceInfoProvider* originalPiece, Rectangle* deck) = 0;
};

}  // namespace vellicor::game
