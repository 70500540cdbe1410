#include "game/pieces/PiecePutHandlerDefault.h"

#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/pieces/DraggablePiece.h"

namespace vellicor::game {

void PiecePutHandlerDefault::DoMatch(VellicorGameEvents& gameEvents, PieceEvents& pieceEvents,
                                     IPieceAnimations& pieceAnimations, DraggablePiece& piece, Action onLogicDone,
                                     Action onVisualDone) {
    pieceAnimations.ShowMatchEffect([events = Ref(&gameEvents), piece = Ref(&piece)] {
        if (events && piece) events->MatchPieceAnimationComplete(piece.Get());
    });
    gameEvents.PreMatchPiece(&piece);
    pieceEvents.PiecePreMatched(&piece);
    gameEvents.MatchPiece(&piece);
    pieceEvents.PieceMatched(&piece);
    Call(onLogicDone);
    Call(onVisualDone);
}

}  // namespace vellicor::game
