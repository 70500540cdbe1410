/*
 * Starts the match effect, then runs logic and visuals without waiting for it.
 */
#include "game/pieces/PiecePutHandlerDefault.h"

#include "engine/Log.h"
#include "game/events/VellicorGameEvents.h"
#include "game/pieces/DraggablePiece.h"

namespace vellicor::game {

void PiecePutHandlerDefault::DoMatch(VellicorGameEvents& gameEvents, IPieceAnimations& pieceAnimations,
                                     DraggablePiece& piece, Action doLogic, Action doVisual) {
    // Runs only when the effect has ended, by which time the events or the piece may be gone;
    // hence the Refs and the test.
    const auto onShown = [events = Ref(&gameEvents), piece = Ref(&piece)] {
        if (events && piece) events->MatchPieceAnimationComplete(piece.Get());
    };
    Contain([&] { pieceAnimations.ShowMatchEffect(onShown); });  // the piece counts without it, too
    Call(doLogic);
    Call(doVisual);
}

}  // namespace vellicor::game
