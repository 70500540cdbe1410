/*
 * Arranges a column's vertical axis by priority and leaves the horizontal one to VerticalLayout.
 * Arrange measures each child into a row, ShareOutByPriority fills in what the rows get beyond
 * their minimum, and a last pass places the children one after another. That pass matches rows to
 * children by index, so both must keep the same order.
 */
#include "screens/common/PrioritizedVerticalLayoutGroup.h"

#include <map>

#include "engine/ui/Layout.h"

namespace vellicor::screens {

namespace {

struct PrioritizedRow {
    LayoutSize Wish;
    int Priority = 0;
    float Extra = 0;  // what it gets beyond its minimum
};

PrioritizedRow MeasureRow(const Rectangle& child, bool isControlled) {
    // A child whose height is not controlled has its present height as minimum and preferred
    // alike, so it needs nothing, is not flexible and gets no extra.
    if (!isControlled) return {{child.Size().y, child.Size().y, 0}};
    PrioritizedRow row{Layout::SizeOf(child.GetNode(), Axis::Vertical)};
    for (const auto& component : child.GetNode()->Components()) {
        auto* element = component->IsActive() ? dynamic_cast<ILayoutElement*>(component.get()) : nullptr;
        if (element) row.Priority = std::max(row.Priority, element->LayoutPriority());
    }
    return row;
}

// If the height is below the total minimum, extra is negative and every row stays at its minimum.
void ShareOutByPriority(std::vector<PrioritizedRow>& rows, float extra) {
    struct Group {
        std::vector<PrioritizedRow*> Rows;
        float Need = 0, Flexible = 0;
    };
    // Sorted from the highest priority down, the order in which both loops below hand out the
    // extra.
    std::map<int, Group, std::greater<>> groups;
    for (PrioritizedRow& row : rows) {
        Group& group = groups[row.Priority];
        group.Rows.push_back(&row);
        group.Need += row.Wish.Preferred - row.Wish.Min;
        group.Flexible += row.Wish.Flexible;
    }
    for (const auto& [priority, group] : groups) {
        const float given = std::min(extra, group.Need);
        if (given <= 0) continue;
        // With 50 to share, a first group needing 20 and 10 is filled and leaves 20; a second
        // group needing 30 and 10 then gets half of each, 15 and 5.
        for (PrioritizedRow* row : group.Rows) row->Extra = (row->Wish.Preferred - row->Wish.Min) * given / group.Need;
        extra -= given;
    }
    for (const auto& [priority, group] : groups) {
        if (extra <= 0 || group.Flexible <= 0) continue;
        for (PrioritizedRow* row : group.Rows) row->Extra += extra * row->Wish.Flexible / group.Flexible;
        break;
    }
}

}  // namespace

void PrioritizedVerticalLayoutGroup::Arrange(Axis axis) {
    if (axis != Axis::Vertical) return VerticalLayout::Arrange(axis);
    const float height = GetRectangle()->Size().y;
    const LayoutSize total = GetLayoutSize(axis);
    std::vector<PrioritizedRow> rows;
    for (const Rectangle* child : Children()) rows.push_back(MeasureRow(*child, Controls(axis)));
    ShareOutByPriority(rows, height - total.Min);

    float start = LeadingPadding(axis);
    // Alignment matters only when room is left that no flexible child takes up: a height of 200, a
    // preferred 150 and an alignment of 0.5 move the start by 25.
    if (height > total.Preferred && total.Flexible == 0) start += (height - total.Preferred) * AlignmentAlong(axis);
    for (size_t i = 0; i < rows.size(); ++i) {
        Rectangle& child = *Children()[i];
        const float size = rows[i].Wish.Min + rows[i].Extra;
        const float scale = UsesScale(axis) ? child.GetNode()->Scale().y : 1;
        if (Controls(axis)) {
            LayoutGroup::Place(child, axis, start, size, scale);
        } else {
            LayoutGroup::Place(child, axis, start, scale);
        }
        start += size * scale + Spacing();
    }
}

}  // namespace vellicor::screens
