#pragma once

#include "game/pieces/IPieceAnimations.h"

namespace vellicor::game {

class DraggablePiece;

// The rules that all arrangements of the deck share.

// Returns whether a finger that has gone `way` in the world takes the piece up. In the deck it must go roughly in the
// unit direction `outwards`, since any other movement scrolls.
bool IsPulledOut(const DraggablePiece& piece, Vec2 way, Vec2 outwards);

// Returns whether the piece is noticeably away from this centre or scale.
bool IsNeedToAnimate(const DraggablePiece& piece, Vec2 position, Vec2 scale);

// Returns how long the piece waits before it moves to `position`, after so many others.
float MoveDelay(const DraggablePiece& piece, Vec2 position, const PieceMoveAnimationParams& params, int piecesBefore);

}  // namespace vellicor::game
