#pragma once

#include "engine/Math.h"
#include "engine/Object.h"

namespace vellicor::game {

class DraggablePiece;

// Reacts to a piece that is dragged over the deck. On its own it does nothing.
class IPieceHover : public Object {
public:
    virtual void Subscribe() {}
    virtual void Unsubscribe() {}
    virtual void OnDragOverArea(DraggablePiece& piece, Vec2 worldPosition) {}
};

}  // namespace vellicor::game
