/*
 * Provides what concrete groups share: the list of children, the measured sizes, and the
 * arithmetic of padding, alignment and placing. The width measurement gathers the children, and
 * the three later steps reuse that list, so it must run first. After the height step the group
 * remembers its size, to tell a resize it has already handled from a new one.
 */
#include "engine/ui/LayoutGroup.h"

#include "engine/Application.h"
#include "engine/ui/Layout.h"

namespace vellicor::engine {

bool TextForm<Padding>::Parse(std::string_view text, Padding& value) {
    float all = 0;
    if (ParseNumbers(text, &all, 1)) {
        value = {all, all, all, all};
        return true;
    }
    // The numbers are written straight into the struct, so its fields must stay four floats in
    // this order.
    return ParseNumbers(text, &value.Left, 4);
}

void LayoutGroup::MeasureWidth() {
    _children.clear();
    for (const auto& child : GetNode()->Children()) {
        if (Layout::Counts(child.get())) _children.push_back(child->GetRectangle());
    }
    Measure(Axis::Horizontal);
}

void LayoutGroup::ArrangeHeight() {
    Arrange(Axis::Vertical);
    _arrangedSize = GetRectangle()->Size();
}

// A size that an outer group gave has been used already.
void LayoutGroup::OnResized() {
    if (GetRectangle()->Size() != _arrangedSize) Changed();
}

void LayoutGroup::Changed() {
    if (GetNode()) App().GetLayout().Mark(GetNode());
}

void LayoutGroup::SetLayoutSize(Axis axis, float min, float preferred, float flexible) {
    _sizes[static_cast<int>(axis)] = {min, std::max(min, preferred), flexible};
}

float LayoutGroup::PaddingAlong(Axis axis) const {
    return axis == Axis::Horizontal ? _padding.Left + _padding.Right : _padding.Top + _padding.Bottom;
}

float LayoutGroup::AlignmentAlong(Axis axis) const {
    int place = static_cast<int>(_alignment);
    // The enum runs in rows of three. LowerCenter is 7: 7 % 3 = 1 gives 0.5 across, and 7 / 3 = 2
    // gives 1 down.
    return static_cast<float>(axis == Axis::Horizontal ? place % 3 : place / 3) / 2;
}

float LayoutGroup::StartOf(Axis axis, float content) const {
    // With a width of 200, paddings of 10 and centered content of 100, 80 is free and the start is
    // 10 + 40 = 50. Content that is too large makes this negative and may start before the
    // padding.
    float free = SizeAlong(*GetRectangle(), axis) - PaddingAlong(axis) - content;
    return LeadingPadding(axis) + free * AlignmentAlong(axis);
}

float LayoutGroup::SizeAlong(const Rectangle& rectangle, Axis axis) {
    return axis == Axis::Horizontal ? rectangle.Size().x : rectangle.Size().y;
}

void LayoutGroup::Place(Rectangle& child, Axis axis, float start, float scale) {
    Place(child, axis, start, SizeAlong(child, axis), scale);
}

void LayoutGroup::Place(Rectangle& child, Axis axis, float start, float size, float scale) {
    Vec2 min = child.AnchorMin(), max = child.AnchorMax(), delta = child.SizeDelta(), place = child.AnchoredPosition();
    if (axis == Axis::Horizontal) {
        min.x = max.x = 0;
        delta.x = size;
        // The position is that of the pivot. Start 20, size 100, pivot 0.5 and scale 2 give 120,
        // which leaves the scaled left edge at 20.
        place.x = start + size * child.Pivot().x * scale;
    } else {
        min.y = max.y = 1;
        delta.y = size;
        // Y points up and the anchor is at the top, so distances down are negative, and the pivot,
        // counted from the bottom, is turned round.
        place.y = -start - size * (1 - child.Pivot().y) * scale;
    }
    child.SetAnchors(min, max);
    child.SetSizeDelta(delta);
    child.SetAnchoredPosition(place);
}

}  // namespace vellicor::engine
