/*
 * Keeps the pieces of a three-column deck where the collection says they belong. A change first
 * alters the collection, then Targets turns its order into positions and scales, and the pieces
 * are animated or set there. Remove notes the slot that a piece leaves, and
 * OnPieceStartReturnToDeck uses that note to put it back. Init must precede SpawnPieces, which
 * takes its pieces from the collection and not from its argument.
 */
#include "variants/tablet/PiecePositionControllerVertical3Column.h"

#include <algorithm>

#include "core/di/ProjectContext.h"
#include "game/deck/DeckLayoutProviderDefault.h"
#include "game/deck/DeckMoves.h"
#include "game/pieces/DraggablePiece.h"

namespace vellicor::variants {

using game::DraggablePiece, game::DraggablePieceState;

namespace {

constexpr Vec2 ColumnCell = ThreeColumnPieceCollection::PieceBox;

// Gives the scale calculation the same fixed box that sets the touch areas and the row spacing, so
// that the three agree.
class ColumnCellSize : public game::DeckLayoutProviderDefault {
public:
    float GetCellHorizontalSize() override { return ColumnCell.x; }
    float GetCellVerticalSize() override { return ColumnCell.y; }
};

}  // namespace

PiecePositionControllerVertical3Column::PiecePositionControllerVertical3Column(
    ScrollView& scrollRect, game::PieceMoveAnimationParams moveAnimationParams, Vec2 directionToPullOut,
    std::shared_ptr<game::IPieceDragOffset> dragOffset)
    : _scrollRect(&scrollRect),
      _moveAnimationParams(std::move(moveAnimationParams)),
      _directionToPullOut(directionToPullOut),
      _dragOffset(std::move(dragOffset)),
      _pieceScale(std::make_shared<game::DefaultPieceScale>(std::make_shared<ColumnCellSize>())),
      _pieceEvents(ProjectContext::GetInstance<game::PieceEvents>()) {}

// The collection loses pieces as they are taken out, while _initialPieces keeps the full set. That
// is how IsMyPiece still knows a piece that is out of the deck.
void PiecePositionControllerVertical3Column::Init(game::DeckOrder pieces) {
    _initialPieces = *pieces;
    _collection.Initialize(*pieces);
}

void PiecePositionControllerVertical3Column::Subscribe() {
    _pieceEvents->PieceStartReturnToDeck.Add(this, &PiecePositionControllerVertical3Column::OnPieceStartReturnToDeck);
}

// Has to come before UnInitialize, which drops the reference and so turns this into a no-op.
void PiecePositionControllerVertical3Column::Unsubscribe() {
    if (_pieceEvents) _pieceEvents->PieceStartReturnToDeck.RemoveAll(this);
}

bool PiecePositionControllerVertical3Column::IsMyPiece(const DraggablePiece& piece) const {
    return std::ranges::any_of(_initialPieces, [&](const auto& own) { return own == &piece; });
}

Vec2 PiecePositionControllerVertical3Column::ScaleOf(DraggablePiece& piece) const {
    const Sprite* sprite = piece.Renderer() ? piece.Renderer()->GetSprite().get() : nullptr;
    return _pieceScale->GetScale(sprite, piece.OriginalPiece().get(), _scrollRect->Viewport()).XY();
}

auto PiecePositionControllerVertical3Column::Targets() const -> std::vector<Target> {
    std::vector<Target> targets;
    int index = 0;
    for (const Ref<DraggablePiece>& piece : _collection.AllPieces()) {
        // The index also advances for an empty reference, because that still fills a slot.
        // Counting only existing pieces would move all later ones up by a slot.
        const ColumnPieceIndex slot = _collection.SlotOf(index++);
        if (piece) targets.push_back({piece, _collection.GetPiecePositionAt(slot), ScaleOf(*piece)});
    }
    return targets;
}

void PiecePositionControllerVertical3Column::UpdateContainerSize() {
    _scrollRect->Content()->SetHeight(_collection.GetContentLongSideSize());
}

// The visible rows slide in from below, one after another; the others are in their places. The deck can't be used until
// the last piece has landed.
void PiecePositionControllerVertical3Column::SpawnPieces(game::DeckOrder, game::PieceEvents& pieceEvents,
                                                         Action onComplete) {
    constexpr float RowDelay = 0.2f, SpawnDistance = 200;
    constexpr Vec2 TopLeft{0, 1};
    _scrollRect->SetEnabled(false);
    UpdateContainerSize();

    std::vector<Target> targets = Targets();
    // Positions have a negative y, so this orders the pieces row by row from the top, and from
    // left to right within a row. The sliding pieces then come first in the list, as the test
    // below looks at y alone.
    std::ranges::sort(targets, {}, [](const Target& each) { return std::pair(-each.Position.y, each.Position.x); });
    const float height = _scrollRect->Viewport()->Size().y;
    // One more cell height is allowed below the viewport. With a height of 600 the limit is -677,
    // so the sixth row, at -625.5, still slides and the seventh, at -740.5, does not.
    const auto slides = [&](const Target& target) { return target.Position.y > -(height + ColumnCell.y); };
    const auto sliding = std::ranges::count_if(targets, slides);
    const Ref<DraggablePiece> last = sliding > 0 ? targets[sliding - 1].Piece : nullptr;

    // This runs later, when the last piece is enabled, so it holds its own reference to the scroll
    // view and checks it again.
    const auto finish = [scroll = _scrollRect, onComplete = std::move(onComplete)] {
        if (scroll) scroll->SetEnabled(true);
        Call(onComplete);
    };
    const auto onEnabled = [last, finish](DraggablePiece& piece) {
        piece.UpdateColliderSize(ColumnCell);
        if (last == &piece) finish();
    };
    for (int i = 0; i < static_cast<int>(targets.size()); ++i) {
        const auto& [piece, position, scale] = targets[i];
        // Counts on the columns being filled evenly from the left, as Initialize does. With 7
        // pieces, indices 0 to 2 are row 0, 3 to 5 are row 1, and 6 is row 2 with a delay of 0.4.
        const int row = i / ThreeColumnPieceCollection::ColumnsCount;
        const Vec2 start = i < sliding ? Vec2{position.x, -(height + SpawnDistance)} : position;
        piece->AssignDragOffset(_dragOffset);
        piece->Renderer()->SetMaskInteraction(MaskInteraction::VisibleInsideMask);
        piece->EnablePiece(position, start, i < sliding ? RowDelay * static_cast<float>(row) : 0,
                           _scrollRect->Content(), scale, onEnabled, TopLeft, TopLeft);
        pieceEvents.PieceCreated(piece.Get());
    }
    pieceEvents.AllPiecesSpawned();
    // Without a sliding piece, `last` is null and no callback would ever finish, which would leave
    // the scroll view disabled.
    if (sliding == 0) finish();
}

// ---- Out and back ----

bool PiecePositionControllerVertical3Column::NeedToExtractPiece(Vec2 currentPosition, Vec2 attachPosition,
                                                                DraggablePiece& attachedPiece) {
    if (!IsMyPiece(attachedPiece)) return false;
    // A piece that the mask hides still has its touch area.
    const bool isSeen = attachedPiece.State == DraggablePieceState::FreeOnField ||
                        _scrollRect->Viewport()->ContainsWorld(attachPosition);
    return isSeen && game::IsPulledOut(attachedPiece, currentPosition - attachPosition, _directionToPullOut);
}

// Only the latest removal is remembered. The piece is out of the collection before Animate runs,
// so the others close up and the piece itself isn't moved.
void PiecePositionControllerVertical3Column::Remove(DraggablePiece& piece) {
    const auto slot = _collection.TryRemovePiece(piece);
    if (!slot) return;
    _outedPiece = {&piece, *slot};
    Animate(nullptr);
}

void PiecePositionControllerVertical3Column::OnPieceStartReturnToDeck(game::PieceStartReturnToDeckArgs args) {
    if (!args.Piece || !IsMyPiece(*args.Piece)) return;
    DraggablePiece& piece = *args.Piece;
    // The note is used up before the state is checked, so it is gone even if the piece stays on
    // the field.
    const auto outed = std::exchange(_outedPiece, std::nullopt);
    if (piece.State == DraggablePieceState::FreeOnField) return;

    // A piece that lay on the board has no slot of its own any more.
    const bool hasSlot = outed && outed->Piece == args.Piece;
    const int column = hasSlot ? outed->PieceIndex.ColumnIndex : _collection.ShortestColumn();
    const int end = _collection.GetPiecesCountInColumn(column);
    // The column may have become shorter in the meantime. A piece noted at row 4 of a column that
    // now holds 3 goes to row 3, its end. The row is limited here as well as in AddPiece, because
    // GetPiecePositionAt below needs the true slot.
    const ColumnPieceIndex slot{column, hasSlot ? std::min(outed->PieceIndex.PieceIndex, end) : end};
    _collection.AddPiece(&piece, slot);
    UpdateContainerSize();
    // The returning piece is left out, since ReturnToDeck moves it and a second animation would
    // compete with that.
    Animate(&piece);

    const Vec2 scale = ScaleOf(piece);
    piece.UpdateColliderSize(ColumnCell, scale);
    piece.ReturnToDeck(_collection.GetPiecePositionAt(slot), scale, args.PieceWasOverGameField,
                       MaskInteraction::VisibleInsideMask);
}

// ---- Moving up ----

void PiecePositionControllerVertical3Column::AnimateMove() {
    _collection.BalanceColumns();
    Animate(nullptr);
}

void PiecePositionControllerVertical3Column::Animate(const DraggablePiece* except) {
    const game::PieceMoveAnimationParams& params = _moveAnimationParams;
    int moving = 0;
    for (const auto& [piece, position, scale] : Targets()) {
        if (!piece || piece == except || !piece->GetNode()->ActiveSelf()) continue;
        if (game::IsNeedToAnimate(*piece, position, scale)) {
            // `moving` counts only the pieces that really move, so those already in place don't
            // add to the delay of the ones after them.
            const float delay = game::MoveDelay(*piece, position, params, moving++);
            piece->MoveLinearInScroll(position, scale, params.Duration, delay, params.Curve);
        } else {
            // An earlier animation may still be running towards an old target and would carry the
            // piece away from its right place.
            piece->CancelMoveAnimations();
        }
    }
}

void PiecePositionControllerVertical3Column::OnOrientationChanged() {
    UpdateContainerSize();
    for (const auto& [piece, position, scale] : Targets()) {
        piece->OnOrientationChanged(_scrollRect->Viewport()->Size().x, game::ColliderFitsType::Horizontal);
        // That has made its touch area as wide as the deck, which would cover its neighbours.
        piece->UpdateColliderSize(ColumnCell, scale);
        // A piece on its way back keeps its animation. Its touch area is already updated, but
        // setting its position would make it jump.
        if (piece->State == DraggablePieceState::ReturningToDeck) continue;
        // Targets are centres, so the point is converted to the piece's pivot, using the scale it
        // is about to get.
        piece->GetRectangle()->SetAnchoredPosition(piece->TransformPointToPivot(position, scale));
        piece->GetNode()->SetScale({scale, 1});
    }
}

}  // namespace vellicor::variants
