/*
 * Lays the deck's pieces out in one horizontal row inside a scroll view and keeps the row in shape
 * while pieces spawn, leave, return or change their order. Positions and scales are not stored but
 * computed afresh from the current order and the empty spaces. A piece that is taken out is
 * remembered with its former index, so that it can go back there while the others make room. Moves
 * of pieces are passed on to the extra objects. `Init` has to come first, since the layout reads
 * the order that it stores.
 */
#include "game/deck/PiecePositionControllerDefault.h"

#include <algorithm>
#include <cmath>

#include "core/di/ProjectContext.h"
#include "core/extensions/CollectionExtensions.h"
#include "game/deck/DeckMoves.h"
#include "game/deck/DeckPieceScale.h"
#include "game/deck/IDeckLayoutProvider.h"
#include "game/deck/IDeckScrollCallback.h"
#include "game/events/PieceEvents.h"
#include "game/pieces/DraggablePiece.h"

namespace vellicor::game {

namespace {

constexpr float StartAnimationPerItemDelay = 0.2f;
constexpr float SpawnDistance = 200;  // beyond the viewport's right edge

}  // namespace

PiecePositionControllerDefault::PiecePositionControllerDefault(std::shared_ptr<IDeckLayoutProvider> layoutProvider,
                                                               std::shared_ptr<IDeckPieceScale> pieceScale,
                                                               std::shared_ptr<IDeckScrollCallback> deckScrollCallback,
                                                               ScrollView* scrollRect,
                                                               ExtraObjects extraObjectControllers,
                                                               PieceMoveAnimationParams moveAnimationParams,
                                                               std::shared_ptr<IPieceDragOffset> pieceDragOffset)
    : LayoutProvider(std::move(layoutProvider)),
      ScrollRect(scrollRect),
      MoveAnimationParams(std::move(moveAnimationParams)),
      MoveAnimationParamsDefault(PieceMoveAnimationParams::Default()),
      ExtraObjectControllers(std::move(extraObjectControllers)),
      PieceEvents(ProjectContext::GetInstance<game::PieceEvents>()),
      _pieceScale(std::move(pieceScale)),
      _deckScrollCallback(std::move(deckScrollCallback)),
      _pieceDragOffset(std::move(pieceDragOffset)) {}

// `InitialPieces` is a copy that tells which pieces belong to this deck, even while they are out
// of it. `_currentPieces` is the caller's list itself, so removing and inserting pieces here
// changes it for everyone who shares it.
void PiecePositionControllerDefault::Init(DeckOrder pieces) {
    InitialPieces = *pieces;
    _currentPieces = std::move(pieces);
}

void PiecePositionControllerDefault::Subscribe() {
    PieceEvents->PieceStartReturnToDeck.Add(this, &PiecePositionControllerDefault::OnPieceStartReturnToDeck);
}

void PiecePositionControllerDefault::Unsubscribe() {
    if (PieceEvents) {
        PieceEvents->PieceStartReturnToDeck.Remove(this, &PiecePositionControllerDefault::OnPieceStartReturnToDeck);
    }
}

const DraggablePieces& PiecePositionControllerDefault::CurrentPieces() {
    // Stands in until `Init` has been called. It is static because a reference to it is returned.
    static const DraggablePieces none;
    return _currentPieces ? *_currentPieces : none;
}

void PiecePositionControllerDefault::Reorder(DeckOrder newOrder) {
    const DraggablePieces before = CurrentPieces(), after = *newOrder;  // ends of moves may change the order
    _currentPieces = std::move(newOrder);
    ForceUpdatePiecePositionAndScale();

    // A piece that changes its cell takes its tile along, and must not go on moving up to the former one.
    const std::vector<Vec2> positions = ComputePiecePositions();
    for (size_t i = 0; i < after.size(); ++i) {
        DraggablePiece* piece = after[i].Get();
        // Pieces that keep their index are skipped: when A B C becomes A C B, only C and B are
        // handled.
        if (!piece || (i < before.size() && before[i] == piece)) continue;
        if (piece->State == DraggablePieceState::InDeck) piece->CancelMoveAnimations();
        for (const auto& extra : ExtraObjectControllers) extra->UpdateSpecificObjectPosition(*piece, positions[i]);
    }
}

bool PiecePositionControllerDefault::IsMyPiece(const DraggablePiece& piece) const {
    return std::ranges::any_of(InitialPieces, [&](const auto& own) { return own == &piece; });
}

// ---- Cells ----

float PiecePositionControllerDefault::Step() {
    return LayoutProvider->GetCellHorizontalSize() + LayoutProvider->GetSpacingX();
}

float PiecePositionControllerDefault::GetDeckHeight() {
    return ScrollRect->Viewport()->Size().y;
}

std::vector<Vec2> PiecePositionControllerDefault::ComputePiecePositions() {
    std::vector<Vec2> positions(PieceCount());
    // The qualified name keeps to this class's own version even if a subclass overrides the
    // method.
    const Vec2 first = PiecePositionControllerDefault::GetItemPositionByIndex(0);
    const float step = Step();
    for (int i = 0; i < PieceCount(); ++i) {
        // An empty space pushes the piece at its index and those behind it one cell to the right.
        // With a step of 115 and a space at index 1, pieces 0, 1 and 2 stand 0, 230 and 345 from
        // the first cell.
        auto spaces = std::ranges::count_if(EmptySpaceIndexes, [i](const auto& space) { return space.Index <= i; });
        positions[i] = first + Vec2{step * static_cast<float>(i + spaces), 0};
    }
    return positions;
}

float PiecePositionControllerDefault::GetContentLongSideSize() {
    auto cells = static_cast<float>(PieceCount() + EmptySpaceIndexes.size());
    // No gap follows the last cell, so one spacing comes off. Three cells of 100 with a spacing of
    // 15 and a padding of 25 make 50 + 345 - 15 = 380.
    return 2 * LayoutProvider->GetPadding() + Step() * cells - LayoutProvider->GetSpacingX();
}

int PiecePositionControllerDefault::GetItemIndexByPosition(Vec2 localPosition) {
    // The gap after a cell counts as part of it: with a padding of 25 and a step of 115, x = 139
    // gives index 0 and x = 140 gives 1. Anything further left gives 0 too. There is no upper
    // limit, so `InsertFromField` clamps the result.
    return std::max(static_cast<int>(std::floor((localPosition.x - LayoutProvider->GetPadding()) / Step())), 0);
}

Vec2 PiecePositionControllerDefault::GetItemPositionByIndex(int index) {
    // Positions are centres of cells, hence the half cell: with a padding of 25, cells of 100 and
    // a spacing of 15 the first is at 75 and the second at 190.
    float middle = LayoutProvider->GetPadding() + LayoutProvider->GetCellHorizontalSize() / 2;
    return {middle + Step() * static_cast<float>(index), 0};
}

std::vector<Vec2> PiecePositionControllerDefault::ComputePieceDesiredScales() {
    std::vector<Vec2> scales(PieceCount());
    for (int i = 0; i < PieceCount(); ++i) {
        DraggablePiece* piece = Pieces()[i].Get();
        // The entry of a piece that is gone stays at its default, so that the indexes still match
        // those of the pieces.
        if (!piece) continue;
        scales[i] =
            _pieceScale
                ->GetScale(piece->Renderer()->GetSprite().get(), piece->OriginalPiece().get(), ScrollRect->Viewport())
                .XY();
    }
    return scales;
}

void PiecePositionControllerDefault::UpdateContainerSize() {
    ScrollRect->Content()->SetWidth(GetContentLongSideSize());
}

void PiecePositionControllerDefault::ForceUpdatePiecePositionAndScale() {
    std::vector<Vec2> positions = ComputePiecePositions(), scales = ComputePieceDesiredScales();
    for (int i = 0; i < PieceCount(); ++i) {
        DraggablePiece* piece = Pieces()[i].Get();
        // A returning piece is moved by its own animation, and placing it here would make it jump.
        if (!piece || piece->State == DraggablePieceState::ReturningToDeck) continue;
        Node* node = piece->GetNode();
        // Cells are given by their centres but a node by its pivot, and the distance between the
        // two depends on the scale.
        node->SetPosition({piece->TransformPointToPivot(positions[i], scales[i]), node->Position().z});
        node->SetScale({scales[i], 1});
    }
}

Vec2 PiecePositionControllerDefault::ToContent(Vec3 worldPosition) const {
    return ScrollRect->Content()->GetNode()->ToLocal(worldPosition).XY();
}

// ---- Spawning ----

float PiecePositionControllerDefault::GetStartDelayForIndex(int index) {
    return StartAnimationPerItemDelay * static_cast<float>(index);
}

// The visible pieces fly in from the right, one after another; the others are in their places. Until the last one has
// landed the deck can't be used.
void PiecePositionControllerDefault::SpawnPieces(DeckOrder pieces, game::PieceEvents& pieceEvents, Action onComplete) {
    ScrollRect->SetEnabled(false);
    UpdateContainerSize();
    const std::vector<Vec2> positions = ComputePiecePositions(), scales = ComputePieceDesiredScales();
    const float width = ScrollRect->Viewport()->Size().x;
    std::vector<Vec2> spawnPositions = positions;
    Ref<DraggablePiece> lastFlying;
    for (size_t i = 0; i < positions.size(); ++i) {
        // Pieces that start out of sight are not animated. With a viewport of 800 and cells of 100
        // the limit is 900: a centre at 880 flies in from 1000, while one at 995 is in its place
        // from the start.
        if (positions[i].x >= width + LayoutProvider->GetCellHorizontalSize()) continue;
        spawnPositions[i].x = width + SpawnDistance;
        // Delays grow with the index, so the last piece found here is also the last to set off,
        // and its landing ends the spawning.
        if ((*pieces)[i]) lastFlying = (*pieces)[i];
    }
    for (const auto& extra : ExtraObjectControllers) {
        extra->Initialize(ScrollRect->Content(), *pieces, spawnPositions);
    }

    // Holds the scroll view itself rather than this controller, so that the deck is unlocked even
    // if the controller is gone by then.
    auto finish = [scroll = ScrollRect, onComplete = std::move(onComplete)] {
        if (scroll) scroll->SetEnabled(true);
        Call(onComplete);
    };
    // Runs when a piece has been enabled, which may be after this controller has gone, hence the
    // check of `self`.
    auto onEnabled = [self = Ref(this), lastFlying, finish](DraggablePiece& piece) {
        if (self) piece.UpdateColliderSize(self->GetDeckHeight(), ColliderFitsType::Vertical);
        if (lastFlying == &piece) finish();
    };
    // Lives outside the loop so that pieces which don't fly in take over the delay of the last one
    // that does: if pieces 0 to 7 fly, they get 0 to 1.4, and those behind them all get 1.4.
    float delay = 0;
    const DraggablePieces spawned = *pieces;  // listeners may change the order
    for (size_t i = 0; i < spawned.size(); ++i) {
        DraggablePiece* piece = spawned[i].Get();
        if (!piece) continue;
        piece->AssignDragOffset(_pieceDragOffset);
        if (spawnPositions[i] != positions[i]) delay = GetStartDelayForIndex(static_cast<int>(i));
        piece->EnablePiece(positions[i], spawnPositions[i], delay, ScrollRect->Content(), scales[i], onEnabled);
        for (const auto& extra : ExtraObjectControllers) extra->OnPieceEnabled(*piece, positions[i], delay);
        pieceEvents.PieceCreated(piece);
    }
    pieceEvents.AllPiecesSpawned();
    // With nothing flying in, no landing would unlock the deck, so this does it at once.
    if (!lastFlying) finish();
}

// ---- Out and back ----

bool PiecePositionControllerDefault::NeedToExtractPiece(Vec2 currentPosition, Vec2 attachPosition,
                                                        DraggablePiece& attachedPiece) {
    // The row runs sideways, so a piece is pulled out upwards and movement along the row is left
    // to scrolling.
    return IsMyPiece(attachedPiece) && IsPulledOut(attachedPiece, currentPosition - attachPosition, {0, 1});
}

void PiecePositionControllerDefault::Remove(DraggablePiece& piece) {
    // Foreign pieces and repeated calls end here. `RemoveInternal` relies on this, since it erases
    // what it finds without checking that it found anything.
    if (!IsMyPiece(piece) || std::ranges::find(CurrentPieces(), &piece) == CurrentPieces().end()) return;
    Vec2 position = ToContent(piece.GetNode()->WorldPosition());
    int index = RemoveInternal(piece);
    for (const auto& extra : ExtraObjectControllers) extra->OnPieceRemoved(piece);
    // The index is the one that the piece had before it was erased, so inserting it there again
    // restores the former order.
    OutedFromDeckPiece = TakenDraggablePiece{&piece, index, position};
    AnimateMove();
}

int PiecePositionControllerDefault::RemoveInternal(DraggablePiece& piece) {
    auto found = std::ranges::find(Pieces(), &piece);
    auto index = static_cast<int>(found - Pieces().begin());
    Pieces().erase(found);
    return index;
}

int PiecePositionControllerDefault::InsertInternal(const TakenDraggablePiece& taken) {
    // The list may have become shorter since the piece was taken. An index equal to the count is
    // allowed and appends the piece.
    int index = std::clamp(taken.TakeIndex, 0, PieceCount());
    Pieces().insert(Pieces().begin() + index, taken.Piece);
    return index;
}

// Changes the cell to which the piece that is out will go back. Nothing moves until it returns,
// and without such a piece the call does nothing.
void PiecePositionControllerDefault::OverrideOutOfDeckIndex(int index) {
    if (!OutedFromDeckPiece) return;
    OutedFromDeckPiece->TakeIndex = std::clamp(index, 0, PieceCount());
    OutedFromDeckPiece->TakePosition = GetItemPositionByIndex(OutedFromDeckPiece->TakeIndex);
}

void PiecePositionControllerDefault::OnPieceStartReturnToDeck(PieceStartReturnToDeckArgs args) {
    if (!args.Piece || !IsMyPiece(*args.Piece)) return;
    DraggablePiece& piece = *args.Piece;
    // Only one piece taken out is remembered. Any other has no index to return to and is inserted
    // by where it is now.
    if (!OutedFromDeckPiece || OutedFromDeckPiece->Piece != args.Piece) {
        InsertFromField(piece, args.PieceWasOverGameField);
        return;
    }
    // A copy, so that the insertion and the clearing at the end work on the same entry even if
    // `OutedFromDeckPiece` changes in between.
    const TakenDraggablePiece taken = *OutedFromDeckPiece;
    // A piece that stays on the board is not inserted again; the others just settle into their
    // cells.
    if (piece.State == DraggablePieceState::FreeOnField) {
        OnPieceLeftDeck();
        AnimateEmptySpace();
    } else {
        int index = InsertInternal(taken);
        piece.GetNode()->SetSiblingIndex(index);
        // `OutedFromDeckPiece` is still set, so `AnimateMoveInternal` leaves this piece out while
        // the others make room, and `SendToCell` then moves it. If it were cleared earlier, the
        // piece would be given two moves.
        AnimateEmptySpace();
        SendToCell(piece, index, args.PieceWasOverGameField);
    }
    ClearOutOfDeckPiece(taken);
}

// It lay on the board, so that it has no place of its own any more: the nearest one will do.
void PiecePositionControllerDefault::InsertFromField(DraggablePiece& piece, bool wasOverGameField) {
    if (piece.State == DraggablePieceState::FreeOnField) return;
    Vec2 position = ToContent(piece.GetNode()->WorldPosition());
    int index = InsertInternal({&piece, std::clamp(GetItemIndexByPosition(position), 0, PieceCount()), position});
    piece.GetNode()->SetSiblingIndex(index);
    AnimateEmptySpace();
    // The scale that the piece is going to have is handed over, because the touch area would
    // otherwise go by the present one.
    piece.UpdateColliderSize(GetDeckHeight(), ColliderFitsType::Vertical, ComputePieceDesiredScales()[index]);
    SendToCell(piece, index, wasOverGameField);
}

void PiecePositionControllerDefault::SendToCell(DraggablePiece& piece, int index, bool wasOverGameField) {
    // The piece must already be in the list, because `index` picks from positions and scales that
    // are computed from it.
    Vec2 position = ComputePiecePositions()[index];
    piece.ReturnToDeck(position, ComputePieceDesiredScales()[index], wasOverGameField, MaskInteraction::None);
    for (const auto& extra : ExtraObjectControllers) extra->OnPieceReturned(piece, position);
}

// ---- Moving up ----

void PiecePositionControllerDefault::AnimateMove() {
    UpdateContainerSize();
    AnimateMoveInternal(MoveAnimationParams);
}

// Differs from `AnimateMove` in its timing: it uses the default parameters, not those given to the
// constructor.
void PiecePositionControllerDefault::AnimateEmptySpace() {
    UpdateContainerSize();
    AnimateMoveInternal(MoveAnimationParamsDefault);
}

void PiecePositionControllerDefault::AnimateMoveInternal(const PieceMoveAnimationParams& params) {
    const std::vector<Vec2> positions = ComputePiecePositions(), scales = ComputePieceDesiredScales();
    const DraggablePieces pieces = CurrentPieces();  // ends of moves may change the order
    int moving = 0;
    for (size_t i = 0; i < pieces.size(); ++i) {
        DraggablePiece* piece = pieces[i].Get();
        if (!piece || !piece->GetNode()->ActiveSelf()) continue;
        if (OutedFromDeckPiece && OutedFromDeckPiece->Piece == piece) continue;
        // The piece is already where it belongs, so a move still running towards an older cell
        // must be stopped or it would carry the piece away.
        if (!IsNeedToAnimate(*piece, positions[i], scales[i])) {
            piece->CancelMoveAnimations();
            for (const auto& extra : ExtraObjectControllers) extra->OnMoveAnimationCancel(*piece);
            continue;
        }
        // `moving` counts only the pieces that really move, so those at rest don't lengthen the
        // wait. With a start delay of 0.1 and 0.05 per object, the third one to move waits 0.2.
        const float delay = MoveDelay(*piece, positions[i], params, moving);
        piece->MoveLinearInScroll(positions[i], scales[i], params.Duration, delay, params.Curve);
        for (const auto& extra : ExtraObjectControllers) {
            extra->OnMoveAnimationStart(*piece, positions[i], params, delay);
        }
        ++moving;
    }
}

void PiecePositionControllerDefault::AddEmptySpace(const DeckEmptySpace& emptySpace) {
    // Equal spaces are kept side by side, and each shifts the pieces behind it by another cell.
    EmptySpaceIndexes.push_back(emptySpace);
    AnimateEmptySpace();
}

void PiecePositionControllerDefault::RemoveEmptySpace(const DeckEmptySpace& emptySpace) {
    if (RemoveFirst(EmptySpaceIndexes, emptySpace)) AnimateEmptySpace();
}

// ---- The deck as a whole ----

void PiecePositionControllerDefault::OnManualScroll(Vec2 pointerDeltaMove, Vec2 pointerViewportPosition) {
    if (_deckScrollCallback) _deckScrollCallback->OnScroll(pointerDeltaMove, pointerViewportPosition);
}

void PiecePositionControllerDefault::OnOrientationChanged() {
    if (!_currentPieces) return;
    auto fitPieces = [this](auto fit) {
        // Goes over a copy, so that the loop holds even if `fit` leads to a change of the order.
        for (const Ref<DraggablePiece>& piece : DraggablePieces(CurrentPieces())) {
            if (piece) fit(*piece);
        }
    };
    float height = GetDeckHeight();
    fitPieces([&](DraggablePiece& piece) { piece.OnOrientationChanged(height, ColliderFitsType::Vertical); });
    UpdateContainerSize();
    ForceUpdatePiecePositionAndScale();
    // The touch areas go by the scale that the pieces have now.
    fitPieces([&](DraggablePiece& piece) { piece.UpdateColliderSize(height, ColliderFitsType::Vertical); });
    // The pieces just placed need no move, so for them this cancels animations that still head for
    // their former cells and tells the extra objects.
    AnimateMove();
    for (const auto& extra : ExtraObjectControllers) extra->OnOrientationChanged();
}

}  // namespace vellicor::game
