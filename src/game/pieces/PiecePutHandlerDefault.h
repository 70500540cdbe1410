#pragma once

#include "game/pieces/IPiecePutHandler.h"

namespace vellicor::game {

// Everything at once: the effect starts, everybody hears of the match, and the piece is done.
class PiecePutHandlerDefault : public IPiecePutHandler {
public:
    void DoMatch(VellicorGameEvents& gameEvents, PieceEvents& pieceEvents, IPieceAnimations& pieceAnimations,
                 DraggablePiece& piece, Action onLogicDone, Action onVisualDone) override;
};

}  // namespace vellicor::game
