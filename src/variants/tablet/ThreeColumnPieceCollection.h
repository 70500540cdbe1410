#pragma once

#include <array>
#include <optional>

#include "engine/Math.h"
#include "game/pieces/DraggablePieces.h"

namespace vellicor::variants {

struct ColumnPieceIndex {
    int ColumnIndex = -1, PieceIndex = -1;  // from the left, and from the top
    bool operator==(const ColumnPieceIndex&) const = default;
};

// Says which piece stands in which slot of three columns. Positions are centres, from the top left corner of the deck's
// content; y grows upwards.
class ThreeColumnPieceCollection {
public:
    static constexpr int ColumnsCount = 3;
    static constexpr Vec2 PieceBox{109, 77};  // no piece is shown larger

    void Initialize(const game::DraggablePieces& allPieces);
    const game::DraggablePieces& AllPieces() const { return _pieces; }  // column by column

    // A row beyond the column's end means its end. An unknown column is ignored.
    void AddPiece(game::DraggablePiece* piece, ColumnPieceIndex slot);
    std::optional<ColumnPieceIndex> TryRemovePiece(const game::DraggablePiece& piece);  // returns its former slot
    void BalanceColumns();                                                              // moves one piece at most

    int GetPiecesCountInColumn(int column) const { return IsColumn(column) ? _counts[column] : 0; }
    int GetMaxPiecesInColumn() const;
    int ShortestColumn() const;
    ColumnPieceIndex SlotOf(int index) const;  // of a piece of AllPieces
    int IndexOf(ColumnPieceIndex slot) const;
    Vec2 GetPiecePositionAt(ColumnPieceIndex slot) const;  // logs an error for a slot without a piece
    float GetContentLongSideSize() const;

private:
    static bool IsColumn(int column) { return column >= 0 && column < ColumnsCount; }

    game::DraggablePieces _pieces;
    std::array<int, ColumnsCount> _counts{};
};

}  // namespace vellicor::variants
