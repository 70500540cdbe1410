/*
 * Hands drag positions to the piece with a flag for whether it may be matched there: one
 * controller passes false until the finger lifts, the other passes true at each step.
 */
#include "game/pieces/PlaceOnReleaseController.h"

#include "game/pieces/DraggablePiece.h"

namespace vellicor::game {

void PlaceOnReleaseController::OnMatchFailed(Vec2 position) {
    _gameEvents->SendMatchFailedOnTouchRelease(position);
}

void PlaceOnReleaseController::DragPiece(DraggablePiece& piece, Vec2 currentPosition) {
    piece.OnDragMoved(currentPosition, false);
}

void PlaceOnReleaseController::TryMatchOnRelease(DraggablePiece& piece, Vec2 currentPosition) {
    piece.OnDragMoved(currentPosition, true);
}

void PlaceOnReleaseControllerEmpty::DragPiece(DraggablePiece& piece, Vec2 currentPosition) {
    piece.OnDragMoved(currentPosition, true);
}

}  // namespace vellicor::game
