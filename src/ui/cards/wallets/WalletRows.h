#pragma once

#include <algorithm>
#include <vector>

#include "engine/Rectangle.h"

namespace vellicor::engine {
class Template;
}

namespace vellicor::ui::cards {

// Rows of chips or badges, filled from the first row on. A row is as wide as its items, so the anchors of its template
// decide where it stands sideways. An item is anything with a RootRect.
class WalletRows {
public:
    struct Grid {
        Vec2 Space;  // between two items, and between two rows
        int ElementsPerRow = 3;
    };

    // Makes as many rows as the items need. If that changes their number, the old rows go with all that is in them.
    void Resize(int itemCount, Grid grid, const Template& rowPrefab, Node* parent);
    int Count() const { return static_cast<int>(_rows.size()); }
    int PerRow() const { return _grid.ElementsPerRow; }
    Rectangle& Row(int index) const { return *_rows.at(index); }

    // Places the items at their current sizes and returns the total height. A row that has lost its items keeps its gap.
    template <class Item>
    float Arrange(const std::vector<Ref<Item>>& items) const {
        float top = 0;
        size_t next = 0;
        for (const Ref<Rectangle>& row : _rows) {
            if (row != _rows.front()) top += _grid.Space.y;
            Vec2 size;
            for (int column = 0; column < PerRow() && next < items.size(); ++column) {
                if (column > 0) size.x += _grid.Space.x;
                Append(*items[next++]->RootRect, *row, size);
            }
            row->SetSize(size);
            row->SetAnchoredPosition({0, -top});
            top += size.y;
        }
        return top;
    }

private:
    static void Append(Rectangle& item, Rectangle& row, Vec2& rowSize);

    Grid _grid;
    std::vector<Ref<Rectangle>> _rows;
};

}  // namespace vellicor::ui::cards
