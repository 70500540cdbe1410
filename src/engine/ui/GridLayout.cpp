/*
 * Places children in cells of one size, filling line after line along the start axis from a chosen
 * corner. Measure reports the lengths the grid needs, and Arrange sets sizes and places. Both get
 * their counts from ColumnsInWidth and RowsInHeight, which follow the constraint or else the
 * current size. The width therefore has to be settled before the height is measured.
 */
#include "engine/ui/GridLayout.h"

#include <cmath>

namespace vellicor::engine {

namespace {

// Lines needed for the items, rounded up: 7 items at 3 per line need 3 lines. A count below 1 is
// taken as 1, which avoids a division by zero.
int Rounded(int items, int perLine) {
    perLine = std::max(1, perLine);
    return (items + perLine - 1) / perLine;
}

// How many cells fit into a length; at least one does.
int CellsIn(float length, float cell, float spacing) {
    // Cells that take no room all fit, so the answer is a count too large to matter.
    if (cell + spacing <= 0) return 1 << 20;
    // The last cell needs no spacing after it, so one is added to the length: 320 with cells of
    // 100 and spacing 10 gives 330 / 110 = 3. The small extra keeps rounding errors from losing a
    // cell that just fits.
    return std::max(1, static_cast<int>(std::floor((length + spacing + 0.001f) / (cell + spacing))));
}

}  // namespace

int GridLayout::ColumnsInWidth() const {
    int children = static_cast<int>(Children().size());
    if (_constraint == GridConstraint::FixedColumnCount) return std::max(1, _constraintCount);
    // With fixed rows the columns follow from the number of children: 7 in 3 rows need 3 columns.
    if (_constraint == GridConstraint::FixedRowCount) return std::max(1, Rounded(children, _constraintCount));
    return CellsIn(GetRectangle()->Size().x - PaddingAlong(Axis::Horizontal), _cellSize.x, _spacing.x);
}

int GridLayout::RowsInHeight() const {
    int children = static_cast<int>(Children().size());
    if (_constraint == GridConstraint::FixedRowCount) return std::max(1, _constraintCount);
    if (_constraint == GridConstraint::FixedColumnCount) return std::max(1, Rounded(children, _constraintCount));
    return CellsIn(GetRectangle()->Size().y - PaddingAlong(Axis::Vertical), _cellSize.y, _spacing.y);
}

// A flexible grid can do with one column, and would like to be about as wide as tall.
void GridLayout::Measure(Axis axis) {
    int children = static_cast<int>(Children().size());
    float padding = PaddingAlong(axis);
    auto length = [&](int cells) {
        bool wide = axis == Axis::Horizontal;
        float cell = wide ? _cellSize.x : _cellSize.y, spacing = wide ? _spacing.x : _spacing.y;
        // Counts a spacing for each cell and takes the last one off: 3 cells of 100 with spacing
        // 10 are 320 plus padding.
        return padding + static_cast<float>(cells) * (cell + spacing) - spacing;
    };
    if (axis == Axis::Horizontal) {
        bool flexible = _constraint == GridConstraint::Flexible;
        int least = flexible ? 1 : ColumnsInWidth();
        // The root of the count, rounded up, makes the grid about square in cells: 10 children
        // would like 4 columns.
        int best = flexible ? static_cast<int>(std::ceil(std::sqrt(static_cast<float>(children)))) : least;
        SetLayoutSize(axis, length(least), length(std::max(best, 1)), -1);
    } else {
        // A flexible grid gets its rows from the columns that fit into the present width. At least
        // one row is asked for, even without children.
        int rows = _constraint == GridConstraint::FixedRowCount ? RowsInHeight()
                                                                : std::max(1, Rounded(children, ColumnsInWidth()));
        SetLayoutSize(axis, length(rows), length(rows), -1);
    }
}

void GridLayout::Arrange(Axis axis) {
    bool wide = axis == Axis::Horizontal;
    if (wide) {  // places need both sizes, so they wait for the heights
        // Gives the width alone; the place of 0 is replaced in the height pass.
        for (Rectangle* child : Children()) Place(*child, axis, 0, _cellSize.x, 1);
        return;
    }
    int children = static_cast<int>(Children().size());
    if (children == 0) return;
    int columns = ColumnsInWidth(), rows = RowsInHeight();
    bool byRows = _startAxis == Axis::Horizontal;
    // The number of cells in a line before the next line starts, where a line is a row or a column
    // depending on the start axis.
    int perLine = byRows ? columns : rows;
    // The cells really taken, which alignment and mirroring go by: 5 children in 3 columns take 3
    // columns and 2 rows, while 2 children take just 2 columns and 1 row.
    int usedColumns = byRows ? std::min(columns, children) : Rounded(children, perLine);
    int usedRows = byRows ? Rounded(children, perLine) : std::min(rows, children);
    Vec2 step = _cellSize + _spacing;
    Vec2 used = Vec2(static_cast<float>(usedColumns), static_cast<float>(usedRows)) * step - _spacing;
    Vec2 start{StartOf(Axis::Horizontal, used.x), StartOf(Axis::Vertical, used.y)};
    bool fromRight = _startCorner == GridCorner::UpperRight || _startCorner == GridCorner::LowerRight;
    bool fromBelow = _startCorner == GridCorner::LowerLeft || _startCorner == GridCorner::LowerRight;
    for (int i = 0; i < children; ++i) {
        int column = byRows ? i % perLine : i / perLine;
        int row = byRows ? i / perLine : i % perLine;
        // Mirrored within the used columns, not all that would fit, so the block keeps its aligned
        // place: of 3 used columns, 0 becomes 2.
        if (fromRight) column = usedColumns - 1 - column;
        if (fromBelow) row = usedRows - 1 - row;
        // Both axes are placed here, since the horizontal place can depend on the number of rows.
        Place(*Children()[i], Axis::Horizontal, start.x + static_cast<float>(column) * step.x, _cellSize.x, 1);
        Place(*Children()[i], Axis::Vertical, start.y + static_cast<float>(row) * step.y, _cellSize.y, 1);
    }
}

}  // namespace vellicor::engine
