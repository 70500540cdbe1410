/*
 * Stores three columns as one flat list, column after column, with a count for each that tells
 * where it ends. The counts must add up to the size of the list, so whatever changes one changes
 * the other. Positions are computed from the slot and fixed distances.
 */
#include "variants/tablet/ThreeColumnPieceCollection.h"

#include <algorithm>
#include <fmt/format.h>
#include <numeric>

#include "engine/Log.h"
#include "game/pieces/DraggablePiece.h"

namespace vellicor::variants {

namespace {
constexpr float ColumnPitch = 131, FirstColumnX = 66.5f;
constexpr float RowGap = 38, ContentMargin = 12;
constexpr float RowPitch = ThreeColumnPieceCollection::PieceBox.y + RowGap;
}  // namespace

void ThreeColumnPieceCollection::Initialize(const game::DraggablePieces& allPieces) {
    _pieces = allPieces;
    const auto count = static_cast<int>(_pieces.size());
    for (int column = 0; column < ColumnsCount; ++column) {
        // The remainder goes to the leftmost columns, so 8 pieces give 3, 3 and 2.
        _counts[column] = count / ColumnsCount + (column < count % ColumnsCount ? 1 : 0);
    }
}

int ThreeColumnPieceCollection::IndexOf(ColumnPieceIndex slot) const {
    return std::accumulate(_counts.begin(), _counts.begin() + slot.ColumnIndex, slot.PieceIndex);
}

ColumnPieceIndex ThreeColumnPieceCollection::SlotOf(int index) const {
    // Takes off whole columns until the index falls inside one. With counts 3, 3 and 2, index 5
    // becomes 2 in column 1. An index past the last piece yields {-1, -1}.
    for (int column = 0; column < ColumnsCount; index -= _counts[column++]) {
        if (index < _counts[column]) return {column, index};
    }
    return {};
}

void ThreeColumnPieceCollection::AddPiece(game::DraggablePiece* piece, ColumnPieceIndex slot) {
    if (!IsColumn(slot.ColumnIndex)) return;
    slot.PieceIndex = std::clamp(slot.PieceIndex, 0, _counts[slot.ColumnIndex]);
    _pieces.insert(_pieces.begin() + IndexOf(slot), piece);
    ++_counts[slot.ColumnIndex];
}

std::optional<ColumnPieceIndex> ThreeColumnPieceCollection::TryRemovePiece(const game::DraggablePiece& piece) {
    const auto found = std::ranges::find_if(_pieces, [&](const auto& each) { return each == &piece; });
    if (found == _pieces.end()) return std::nullopt;
    const ColumnPieceIndex slot = SlotOf(static_cast<int>(found - _pieces.begin()));
    _pieces.erase(found);
    --_counts[slot.ColumnIndex];
    return slot;
}

int ThreeColumnPieceCollection::GetMaxPiecesInColumn() const {
    return std::ranges::max(_counts);
}

int ThreeColumnPieceCollection::ShortestColumn() const {
    // Among equal columns the leftmost wins.
    return static_cast<int>(std::ranges::min_element(_counts) - _counts.begin());
}

// The nearest column that can spare a piece gives it, so that the piece has the shortest way.
void ThreeColumnPieceCollection::BalanceColumns() {
    const int shortest = ShortestColumn();
    // Distance counts first, then the fuller column. With counts 3, 1 and 4 both neighbours are
    // one step away, so column 2 gives the piece.
    const auto rank = [&](int column) { return std::pair(std::abs(column - shortest), -_counts[column]); };
    int donor = -1;
    for (int column = 0; column < ColumnsCount; ++column) {
        // A lead of one is left alone, since moving a piece would only swap the two counts.
        if (_counts[column] >= _counts[shortest] + 2 && (donor < 0 || rank(column) < rank(donor))) donor = column;
    }
    if (donor < 0) return;

    // The lowered count is also the row of the donor's last piece. It must drop before AddPiece,
    // whose index includes the donor if that stands further left.
    const auto last = _pieces.begin() + IndexOf({donor, --_counts[donor]});
    game::DraggablePiece* piece = last->Get();
    _pieces.erase(last);
    AddPiece(piece, {shortest, _counts[shortest]});
}

Vec2 ThreeColumnPieceCollection::GetPiecePositionAt(ColumnPieceIndex slot) const {
    const auto [column, row] = slot;
    if (!IsColumn(column)) {
        LogError(fmt::format("Column index out of range: {}. Valid range is 0-{}", column, ColumnsCount - 1));
        return {};
    }
    if (row < 0 || row >= _counts[column]) {
        LogError(
            fmt::format("Trying to get position for invalid index {}. Valid range is 0-{}", row, _counts[column] - 1));
        return {};
    }
    // Row 1 of column 1 has its centre at x 197.5 and y -165.5, as rows are 115 apart.
    return {FirstColumnX + ColumnPitch * static_cast<float>(column),
            -(ContentMargin + PieceBox.y / 2 + RowPitch * static_cast<float>(row))};
}

float ThreeColumnPieceCollection::GetContentLongSideSize() const {
    // The pitch includes a gap below the last row, which is taken off again: 4 rows give 460 - 38
    // + 24 = 446.
    return RowPitch * static_cast<float>(GetMaxPiecesInColumn()) - RowGap + 2 * ContentMargin;
}

}  // namespace vellicor::variants
