/*
 * Opens a gap in the deck under a dragged piece and sets the piece's multiplier by its height over
 * the deck. At most one gap is open through this object, and it is remembered so that the same one
 * can be removed when the piece moves on or leaves the deck.
 */
#include "variants/deck/DeckPieceHover.h"

#include "core/di/ProjectContext.h"
#include "game/pieces/DraggablePiece.h"

namespace vellicor::variants {

namespace {

// The exact point doesn't count, or every tremble of the finger would start the pieces' moves anew.
bool IsSameGap(const game::DeckEmptySpace& a, const game::DeckEmptySpace& b) {
    return a.Index == b.Index && (a.LocalPositionInContent.y > 0) == (b.LocalPositionInContent.y > 0);
}

}  // namespace

DeckPieceHover::DeckPieceHover(game::DeckBase& deck)
    : _deck(&deck), _pieceEvents(ProjectContext::GetInstance<game::PieceEvents>()) {}

void DeckPieceHover::Subscribe() {
    _pieceEvents->PieceMatched.Add(this, &DeckPieceHover::OnPieceMatched);
    _pieceEvents->PieceStartReturnToDeck.Add(this, &DeckPieceHover::OnPieceStartReturnToDeck);
}

void DeckPieceHover::Unsubscribe() {
    if (!_pieceEvents) return;
    _pieceEvents->PieceMatched.RemoveAll(this);
    _pieceEvents->PieceStartReturnToDeck.RemoveAll(this);
}

void DeckPieceHover::OnDragOverArea(game::DraggablePiece& piece, Vec2 worldPosition) {
    if (!_deck) return;
    if (_deck->ContainsWorldPosition(worldPosition)) {
        AddEmptySpace(worldPosition);
    } else {
        RemoveEmptySpace();
    }
    // Three columns stand beside the board, so the finger's height says nothing about them.
    if (_deck->GetDeckType() == game::DeckType::Vertical3Line) return;
    const Area area = _deck->GetRectangle()->Local();
    const float aboveMiddle = _deck->GetNode()->ToLocal(worldPosition).y - area.Center().y;
    // From the middle down the factor is 0, and at the top edge or above it is 1. In a deck 100
    // high, a finger 25 above the middle gives half of the base multiplier.
    piece.SetMultiplier(piece.DragBaseMultiplier * Clamp01(aboveMiddle / (area.height / 2)));
}

void DeckPieceHover::AddEmptySpace(Vec2 worldPosition) {
    game::DeckEmptySpace space;
    // When the deck finds no place, the gap that is already open stays.
    if (!_deck->TryGetEmptySpaceForPosition(worldPosition, space)) return;
    if (_addedEmptySpace && IsSameGap(*_addedEmptySpace, space)) return;
    // The old gap must go first, as only one is remembered and an overwritten one could no longer
    // be removed.
    RemoveEmptySpace();
    _addedEmptySpace = space;
    _deck->AddEmptySpace(space);
    _deck->OverrideOutOfDeckIndex(space.Index);
}

void DeckPieceHover::RemoveEmptySpace() {
    // The memory is emptied even if the deck is gone, and a second call finds nothing to remove.
    const auto space = std::exchange(_addedEmptySpace, std::nullopt);
    if (space && _deck) _deck->RemoveEmptySpace(*space);
}

}  // namespace vellicor::variants
