/*
 * Keeps the pieces of both rows in one list, with _topCount marking where the bottom row begins.
 * Cells are numbered the same way, but count opened gaps too, so piece indexes are turned into
 * cells before a position is computed. The base class changes the list, and the overrides here
 * correct _topCount and level the rows. AnimateMoveInternal then sends the pieces to the resulting
 * positions, row by row.
 */
#include "variants/deck/PiecePositionControllerTwoLined.h"

#include <algorithm>
#include <cmath>

#include "game/deck/DeckMoves.h"
#include "game/deck/IDeckLayoutProvider.h"
#include "game/pieces/DraggablePiece.h"

namespace vellicor::variants {

using game::DraggablePiece;

void PiecePositionControllerTwoLined::Init(game::DeckOrder pieces) {
    PiecePositionControllerDefault::Init(std::move(pieces));
    // An odd piece goes to the top: 7 pieces give rows of 4 and 3.
    _topCount = (PieceCount() + 1) / 2;
}

void PiecePositionControllerTwoLined::Reorder(game::DeckOrder newOrder) {
    // A shorter order must not leave _topCount beyond its end, or BottomCount() would turn
    // negative. With 4 on top and a new order of 3, the top row takes all 3.
    _topCount = std::min(_topCount, static_cast<int>(newOrder->size()));
    PiecePositionControllerDefault::Reorder(std::move(newOrder));
}

// ---- Cells ----

int PiecePositionControllerTwoLined::RowBoundary() const {
    const auto isInTopRow = [this](const game::DeckEmptySpace& space) {
        // A gap at index _topCount may be the end of the top row or the start of the bottom one;
        // its height tells which.
        return space.LocalPositionInContent.y > 0 && space.Index <= _topCount;
    };
    return _topCount + static_cast<int>(std::ranges::count_if(EmptySpaceIndexes, isInTopRow));
}

Vec2 PiecePositionControllerTwoLined::CellCenter(int cell, float height) {
    const int boundary = RowBoundary();
    const bool isTop = cell < boundary;
    // Columns start again at 0 in the bottom row: with a boundary of 5, cell 6 is its column 1.
    const float x = PiecePositionControllerDefault::GetItemPositionByIndex(isTop ? cell : cell - boundary).x;
    return {x, isTop ? height : -height};
}

std::vector<Vec2> PiecePositionControllerTwoLined::ComputePiecePositions() {
    const float height = (LayoutProvider->GetCellVerticalSize() + LayoutProvider->GetSpacingY()) / 2;
    std::vector<Vec2> positions(PieceCount());
    for (int i = 0; i < PieceCount(); ++i) {
        // Gaps at or before a piece push it on by a cell each. With 3 on top and a top gap at
        // index 1, piece 1 goes to cell 2, while piece 3 goes to cell 4, which is column 0 below
        // since the boundary is now 4. The bottom row thus stays put.
        const auto gaps = std::ranges::count_if(EmptySpaceIndexes, [i](const auto& space) { return space.Index <= i; });
        positions[i] = CellCenter(i + static_cast<int>(gaps), height);
    }
    return positions;
}

Vec2 PiecePositionControllerTwoLined::GetItemPositionByIndex(int index) {
    return CellCenter(index, ScrollRect->Content()->Size().y / 4);
}

// Beyond the end of a row lies that row's end, not a cell of the other one.
int PiecePositionControllerTwoLined::GetItemIndexByPosition(Vec2 localPosition) {
    const int column = PiecePositionControllerDefault::GetItemIndexByPosition(localPosition);
    // With rows of 4 and 3, column 6 gives index 4 above the middle line and 7 below it. The
    // middle line itself counts as the bottom row.
    return localPosition.y > 0 ? std::min(column, _topCount) : _topCount + std::min(column, BottomCount());
}

float PiecePositionControllerTwoLined::GetContentLongSideSize() {
    // The longer row sets the length; opened gaps are not counted.
    const auto columns = static_cast<float>(std::max(_topCount, BottomCount()));
    return 2 * LayoutProvider->GetPadding() + Step() * columns - LayoutProvider->GetSpacingX();
}

float PiecePositionControllerTwoLined::GetStartDelayForIndex(int index) {
    // The bottom row starts along with the top one: with 4 on top, piece 5 gets the delay of piece
    // 1. An empty top row would mean a division by zero.
    return PiecePositionControllerDefault::GetStartDelayForIndex(_topCount > 0 ? index % _topCount : index);
}

// ---- Out and back ----

int PiecePositionControllerTwoLined::RemoveInternal(DraggablePiece& piece) {
    const int index = PiecePositionControllerDefault::RemoveInternal(piece);
    // The rows are not levelled here, so they may differ by two until OnPieceLeftDeck or
    // OnPieceMatched does it.
    if (index < _topCount) --_topCount;
    return index;
}

int PiecePositionControllerTwoLined::InsertInternal(const game::TakenDraggablePiece& taken) {
    const bool isTop = taken.TakePosition.y > 0 && taken.TakeIndex <= _topCount;
    // A piece that doesn't go to the top row is kept from landing among the top row's indexes.
    const int index = isTop ? taken.TakeIndex : std::max(taken.TakeIndex, _topCount);
    PiecePositionControllerDefault::InsertInternal({taken.Piece, index, taken.TakePosition});
    if (isTop) ++_topCount;
    Equalize();
    // Equalize may have moved the very piece that was inserted. With rows of 4 and 3, one put at
    // top index 4 makes 5 and 3, is handed over to the bottom row, and ends at index 7.
    return static_cast<int>(std::ranges::find(Pieces(), taken.Piece) - Pieces().begin());
}

void PiecePositionControllerTwoLined::OnPieceMatched() {
    Equalize();
    PiecePositionControllerDefault::OnPieceMatched();
}

// The longer row hands its last piece to the end of the other.
void PiecePositionControllerTwoLined::Equalize() {
    if (_topCount > BottomCount() + 1) {
        // After this, _topCount is the index of the piece to hand over, which the rotation takes
        // to the end of the list.
        --_topCount;
        std::rotate(Pieces().begin() + _topCount, Pieces().begin() + _topCount + 1, Pieces().end());
    } else if (BottomCount() > _topCount + 1) {
        // The last piece moves to the boundary before that is raised: from rows of 2 and 4, piece
        // 5 comes to index 2 and both rows have 3.
        std::rotate(Pieces().begin() + _topCount, Pieces().end() - 1, Pieces().end());
        ++_topCount;
    }
}

// ---- Moving up ----

void PiecePositionControllerTwoLined::AnimateMoveInternal(const game::PieceMoveAnimationParams& params) {
    const std::vector<Vec2> positions = ComputePiecePositions(), scales = ComputePieceDesiredScales();
    const game::DraggablePieces pieces = CurrentPieces();  // ends of moves may change the order
    int before = 0;
    for (int i = 0; i < static_cast<int>(pieces.size()); ++i) {
        // `before` counts the places ahead in the same row and staggers the delays, so the bottom
        // row doesn't wait for the top one.
        if (i == _topCount) before = 0;
        DraggablePiece* piece = pieces[i].Get();
        if (!piece || !piece->GetNode()->ActiveSelf() || (OutedFromDeckPiece && OutedFromDeckPiece->Piece == piece)) {
            ++before;
        } else if (game::IsNeedToAnimate(*piece, positions[i], scales[i])) {
            MovePiece(*piece, positions[i], scales[i], params, game::MoveDelay(*piece, positions[i], params, before++));
        } else {
            piece->CancelMoveAnimations();
            for (const auto& extra : ExtraObjectControllers) extra->OnMoveAnimationCancel(*piece);
        }
    }
}

void PiecePositionControllerTwoLined::MovePiece(DraggablePiece& piece, Vec2 position, Vec2 scale,
                                                const game::PieceMoveAnimationParams& params, float delay) {
    const Vec2 now = piece.GetNode()->Position().XY();
    // Pieces that stay on their side of the middle line go straight.
    if ((now.y >= 0) == (position.y >= 0)) {
        piece.MoveLinearInScroll(position, scale, params.Duration, delay, params.Curve);
        for (const auto& extra : ExtraObjectControllers) extra->OnMoveAnimationStart(piece, position, params, delay);
        return;
    }
    // Changing rows leads first to the new row's height at the present x, then along it: from
    // (300, 50) to (100, -50) by way of (300, -50). The extra objects get the same corner and
    // delay, to keep up with the piece.
    const Vec2 corner{now.x, position.y};
    piece.MoveInScrollWithLineSwitch(position, corner, scale, params.Duration, delay, params.Curve);
    for (const auto& extra : ExtraObjectControllers) {
        extra->OnMoveWithLineSwitchAnimationStart(piece, position, corner, params, delay);
    }
}

}  // namespace vellicor::variants
