/*
 * Lets objects follow the deck's pieces by notifications, so that the code arranging the pieces
 * need not know what they are.
 */
#pragma once

#include <vector>

#include "engine/Rectangle.h"
#include "game/pieces/DraggablePieces.h"

namespace vellicor::game {

struct PieceMoveAnimationParams;

// Objects that travel with the pieces of the deck, such as tiles behind them. Positions are centres of pieces in the
// deck's content.
class IPieceAdditionalObjectController {
public:
    virtual ~IPieceAdditionalObjectController() = default;
    // `spawnPositions` runs parallel to `pieces`: entry i is where piece i starts, not necessarily
    // the cell where it ends up.
    virtual void Initialize(Rectangle* parent, const DraggablePieces& pieces,
                            const std::vector<Vec2>& spawnPositions) = 0;
    virtual void OnPieceRemoved(DraggablePiece& piece) = 0;
    virtual void OnPieceReturned(DraggablePiece& piece, Vec2 position) = 0;
    virtual void OnPieceEnabled(DraggablePiece& piece, Vec2 position, float delay) = 0;
    virtual void OnOrientationChanged() = 0;
    // `params` and `delay` are those of the piece's own move, so that an object can keep in step
    // with it.
    virtual void OnMoveAnimationStart(DraggablePiece& piece, Vec2 position, const PieceMoveAnimationParams& params,
                                      float delay) = 0;
    virtual void OnMoveWithLineSwitchAnimationStart(DraggablePiece& piece, Vec2 position, Vec2 pathPosition,
                                                    const PieceMoveAnimationParams& params, float delay) = 0;
    // Can also come for a piece that had no move running.
    virtual void OnMoveAnimationCancel(DraggablePiece& piece) = 0;
    virtual void UpdateObjectPositions() = 0;
    virtual void UpdateSpecificObjectPosition(DraggablePiece& piece, Vec2 position) = 0;
};

}  // namespace vellicor::game
