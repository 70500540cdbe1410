/*
 * Decides by plain geometry when a finger takes a piece up, whether a piece has to move at all,
 * and how long it waits before it does.
 */
#include "game/deck/DeckMoves.h"

#include <cmath>
#include <numbers>

#include "game/pieces/DraggablePiece.h"

namespace vellicor::game {

bool IsPulledOut(const DraggablePiece& piece, Vec2 way, Vec2 outwards) {
    constexpr float ExtractionDistance = 0.16750419f;
    constexpr float ExtractionConeAngle = 65 * std::numbers::pi_v<float> / 180;  // to either side
    const float length = way.Length();
    if (length <= ExtractionDistance) return false;
    if (piece.State == DraggablePieceState::FreeOnField) return true;
    // The dot product over the length is the cosine of the angle to `outwards`. The limit is cos
    // 65°, about 0.423: a way of (2, 1) with `outwards` (0, 1) gives 0.447 and counts. The length
    // check above also rules out a division by zero.
    return (way.x * outwards.x + way.y * outwards.y) / length > std::cos(ExtractionConeAngle);
}

bool IsNeedToAnimate(const DraggablePiece& piece, Vec2 position, Vec2 scale) {
    return Distance(piece.GetNode()->Scale().XY(), scale) > 0.01f ||
           Distance(piece.GetCenterLocalPosition(), position) > 1;
}

float MoveDelay(const DraggablePiece& piece, Vec2 position, const PieceMoveAnimationParams& params, int piecesBefore) {
    const auto before = static_cast<float>(piecesBefore);
    return position.x > piece.GetCenterLocalPosition().x
               ? params.StartDelayMovingRight + params.PerObjectDelayMovingRight * before
               : params.StartDelayMovingLeft + params.PerObjectDelayMovingLeft * before;
}

}  // namespace vellicor::game
