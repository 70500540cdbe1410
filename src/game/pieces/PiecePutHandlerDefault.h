/*
 * Declares the handler that counts a match at once, while its effect is still playing.
 */
#pragma once

#include "game/pieces/IPiecePutHandler.h"

namespace vellicor::game {

// Everything at once.
class PiecePutHandlerDefault : public IPiecePutHandler {
public:
    void DoMatch(VellicorGameEvents& gameEvents, IPieceAnimations& pieceAnimations, DraggablePiece& piece,
                 Action doLogic, Action doVisual) override;
};

}  // namespace vellicor::game
