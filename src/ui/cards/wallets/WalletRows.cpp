/*
 * Keeps the row nodes for a grid of items and appends each item to the right end of its row.
 */
#include "ui/cards/wallets/WalletRows.h"

#include "engine/assets/Template.h"

namespace vellicor::ui::cards {

void WalletRows::Resize(int itemCount, Grid grid, const Template& rowPrefab, Node* parent) {
    // At least one item per row, or the division below would be by zero.
    _grid = {grid.Space, std::max(grid.ElementsPerRow, 1)};
    // Rounds up: 7 items at 3 per row give (7 + 2) / 3 = 3 rows, and no items give 0.
    int count = (itemCount + PerRow() - 1) / PerRow();
    if (count == Count()) return;
    for (const Ref<Rectangle>& row : std::exchange(_rows, {})) row->GetNode()->Destroy();
    while (Count() < count) {
        // Lower rows are drawn first, so that a badge's shadow falls on the row below.
        Node* row = rowPrefab.Instantiate(parent);
        row->SetAsFirstSibling();
        _rows.emplace_back(row->GetRectangle());
    }
}

void WalletRows::Append(Rectangle& item, Rectangle& row, Vec2& rowSize) {
    Vec2 size = item.Size();
    if (item.GetNode()->Parent() != row.GetNode()) item.GetNode()->SetParent(row.GetNode(), false);
    item.SetInsetAndSize(Edge::Left, rowSize.x, size.x);
    item.SetInsetAndSize(Edge::Top, 0, size.y);
    rowSize = {rowSize.x + size.x, std::max(rowSize.y, size.y)};
}

}  // namespace vellicor::ui::cards
