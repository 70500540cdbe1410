/*
 * Two ways of trying a dragged piece, told apart by the flag they pass to OnDragMoved: the first
 * controller passes true only on release, the second with every move, and so it ignores the
 * release.
 */
#include "variants/animations/PlaceOnReleaseController.h"

#include "game/events/VellicorGameEvents.h"
#include "game/pieces/DraggablePiece.h"

namespace vellicor::variants {

void PlaceOnReleaseController::OnMatchFailed(Vec2 position) {
    _gameEvents->SendMatchFailedOnTouchRelease(position);
}

void PlaceOnReleaseController::DragPiece(game::DraggablePiece& piece, Vec2 currentPosition) {
    piece.OnDragMoved(currentPosition, false);
}

void PlaceOnReleaseController::TryMatchOnRelease(game::DraggablePiece& piece, Vec2 currentPosition) {
    piece.OnDragMoved(currentPosition, true);
}

void PlaceOnReleaseControllerEmpty::DragPiece(game::DraggablePiece& piece, Vec2 currentPosition) {
    piece.OnDragMoved(currentPosition, true);
}

}  // namespace vellicor::variants
