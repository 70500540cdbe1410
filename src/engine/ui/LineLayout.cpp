/*
 * Lays out children one after another along one axis and side by side with the edges across it.
 * Measuring adds up the children's sizes along the line and takes the largest across it; arranging
 * compares those totals with the size the group really got. Both ask for a child's size and scale
 * through the same helpers, so their sums agree.
 */
#include "engine/ui/LineLayout.h"

#include "engine/ui/Layout.h"

namespace vellicor::engine {

LayoutSize LineLayout::ChildSize(const Rectangle& child, Axis axis) const {
    LayoutSize size;
    if (Controls(axis)) {
        size = Layout::SizeOf(child.GetNode(), axis);
    } else {
        // A child that keeps its size asks for exactly that, so shrinking to the minimum doesn't
        // affect the room it gets.
        size.Min = size.Preferred = SizeAlong(child, axis);
        size.Flexible = 0;
    }
    if (Expands(axis)) size.Flexible = std::max(size.Flexible, 1.0f);
    return size;
}

float LineLayout::ChildScale(const Rectangle& child, Axis axis) const {
    if (!UsesScale(axis)) return 1;
    Vec3 scale = child.GetNode()->Scale();
    return axis == Axis::Horizontal ? scale.x : scale.y;
}

void LineLayout::Measure(Axis axis) {
    bool along = axis == Along();
    float padding = PaddingAlong(axis);
    LayoutSize total{padding, padding, 0};
    for (const Rectangle* child : Children()) {
        LayoutSize size = ChildSize(*child, axis);
        float scale = ChildScale(*child, axis);
        if (along) {
            // Spacing is added once too often and taken off after the loop. Three children of 100
            // with spacing 10 and padding 20 give 20 + 330 - 10 = 340.
            total.Min += size.Min * scale + _spacing;
            total.Preferred += size.Preferred * scale + _spacing;
            total.Flexible += size.Flexible * scale;
        } else {
            total.Min = std::max(total.Min, size.Min * scale + padding);
            total.Preferred = std::max(total.Preferred, size.Preferred * scale + padding);
            total.Flexible = std::max(total.Flexible, size.Flexible * scale);
        }
    }
    if (along && !Children().empty()) {
        total.Min -= _spacing;
        total.Preferred -= _spacing;
    }
    SetLayoutSize(axis, total.Min, total.Preferred, total.Flexible);
}

void LineLayout::Arrange(Axis axis) {
    axis == Along() ? ArrangeAlong(axis) : ArrangeAcross(axis);
}

void LineLayout::ArrangeAlong(Axis axis) {
    float size = SizeAlong(*GetRectangle(), axis);
    LayoutSize total = GetLayoutSize(axis);
    float start = LeadingPadding(axis);
    float share = 0;  // of a unit of flexibility
    if (size > total.Preferred) {
        if (total.Flexible > 0) {
            // With 400 to fill, 300 preferred and a total flexibility of 2, a unit is worth 50.
            share = (size - total.Preferred) / total.Flexible;
        } else {
            // Nobody takes the surplus, so the children are aligned as one block. The total
            // includes the padding, which `StartOf` subtracts itself.
            start = StartOf(axis, total.Preferred - PaddingAlong(axis));
        }
    }
    float wanted = total.Preferred - total.Min;
    // A minimum of 100, a preferred size of 300 and a real size of 200 give 0.5, so children get
    // half of the way between their two sizes. Below the minimum it is 0 and the line overflows.
    float granted = wanted > 0 ? Clamp01((size - total.Min) / wanted) : 0;
    for (Rectangle* child : Children()) {
        LayoutSize wish = ChildSize(*child, axis);
        float room = Lerp(wish.Min, wish.Preferred, granted) + wish.Flexible * share;
        Place(*child, axis, start, room);
        // The room is unscaled, while the totals were summed with scale, so the scale is applied
        // again here.
        start += room * ChildScale(*child, axis) + _spacing;
    }
}

void LineLayout::ArrangeAcross(Axis axis) {
    float size = SizeAlong(*GetRectangle(), axis);
    float inner = size - PaddingAlong(axis);
    for (Rectangle* child : Children()) {
        LayoutSize wish = ChildSize(*child, axis);
        float scale = ChildScale(*child, axis);
        // A flexible child may fill the inner size, another stops at its preferred size. Inside
        // 180, a child that prefers 100 gets 180 or 100. The minimum beats both, even if it sticks
        // out.
        float most = wish.Flexible > 0 ? size : wish.Preferred;
        float room = std::max(wish.Min, std::min(inner, most));
        Place(*child, axis, StartOf(axis, room * scale), room);
    }
}

// Within its room, a child that keeps its own size is aligned.
void LineLayout::Place(Rectangle& child, Axis axis, float start, float room) {
    float scale = ChildScale(child, axis);
    if (Controls(axis)) {
        LayoutGroup::Place(child, axis, start, room, scale);
    } else {
        // A child of 60 in a room of 100, centered, moves 20 further in.
        float free = (room - SizeAlong(child, axis)) * scale;
        LayoutGroup::Place(child, axis, start + free * AlignmentAlong(axis), scale);
    }
}

}  // namespace vellicor::engine
