/*
 * Sizes a node's own rectangle during layout, by what its elements ask for or by a fixed ratio.
 * Setters, enabling and resizing do not change the size themselves: they mark the node, and the
 * layout then calls ArrangeWidth and ArrangeHeight. Widths come first, so that heights can follow
 * from them.
 */
#include "engine/ui/Fitters.h"

#include "engine/Application.h"
#include "engine/Rectangle.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/Layout.h"
#include "engine/ui/LineLayout.h"

namespace vellicor::engine {

void ContentFitter::SetFit(Fit horizontal, Fit vertical) {
    if (horizontal == _horizontal && vertical == _vertical) return;
    _horizontal = horizontal;
    _vertical = vertical;
    OnEnabled();
}

void ContentFitter::OnEnabled() {
    // Fields can be set before the component is on a node; there is nothing to mark then.
    if (GetNode()) App().GetLayout().Mark(GetNode());
}

namespace {
// A group above that sets the size has heard the node's wishes; both would pull at it without end.
bool IsSizedByGroup(const Node* node, Axis axis) {
    const Node* parent = node->Parent();
    if (!parent || !Layout::Counts(node)) return false;
    const auto* line = parent->Get<LineLayout>();
    const auto* grid = parent->Get<GridLayout>();
    // A line layout counts for the axes it controls, an enabled grid for both, since it gives its
    // children the cell size.
    return (line && line->Enabled() && line->Controls(axis)) || (grid && grid->Enabled());
}
}  // namespace

// A text that became narrower needs another height.
void ContentFitter::OnResized() {
    if (GetRectangle()->Size() != _fittedSize) OnEnabled();
}

void ContentFitter::ArrangeHeight() {
    Apply(_vertical, Axis::Vertical);
    // Remembers the size that this pass ended with, so OnResized marks the node again just for a
    // size that came from elsewhere.
    _fittedSize = GetRectangle()->Size();
}

void ContentFitter::Apply(Fit fit, Axis axis) {
    if (fit == Fit::Unconstrained || IsSizedByGroup(GetNode(), axis)) return;
    LayoutSize wish = Layout::SizeOf(GetNode(), axis);
    // A derived class can limit the wish here before it is applied.
    float size = Restrict(fit == Fit::Min ? wish.Min : wish.Preferred, axis);
    axis == Axis::Horizontal ? GetRectangle()->SetWidth(size) : GetRectangle()->SetHeight(size);
}

void AspectFitter::SetMode(AspectMode mode) {
    if (mode == _mode) return;
    _mode = mode;
    OnEnabled();
}

void AspectFitter::SetRatio(float widthByHeight) {
    if (widthByHeight == _ratio) return;
    _ratio = widthByHeight;
    OnEnabled();
}

void AspectFitter::OnEnabled() {
    if (GetNode()) App().GetLayout().Mark(GetNode());
}

void AspectFitter::OnResized() {
    OnEnabled();
}

void AspectFitter::ArrangeWidth() {
    // A ratio of 0 or less is ignored; the height would be divided by it.
    if (_ratio <= 0) return;
    if (_mode == AspectMode::HeightControlsWidth) GetRectangle()->SetWidth(GetRectangle()->Size().y * _ratio);
    if (_mode == AspectMode::FitInParent || _mode == AspectMode::EnvelopeParent) FitParent();
}

void AspectFitter::ArrangeHeight() {
    if (_ratio <= 0) return;
    if (_mode == AspectMode::WidthControlsHeight) GetRectangle()->SetHeight(GetRectangle()->Size().x / _ratio);
    // Repeated after the width pass, to use the parent's size as it is by now.
    if (_mode == AspectMode::FitInParent || _mode == AspectMode::EnvelopeParent) FitParent();
}

// Stays stretched over the parent, so that its changes are noticed.
void AspectFitter::FitParent() {
    Rectangle* own = GetRectangle();
    const Node* parent = GetNode()->Parent();
    if (!parent || !parent->GetRectangle()) return;
    Vec2 outer = parent->GetRectangle()->Size();
    // Inside a parent of 200 x 100 with ratio 1, fitting follows the height and gives 100 x 100,
    // while enveloping follows the width and gives 200 x 200.
    bool byHeight = (outer.y * _ratio < outer.x) == (_mode == AspectMode::FitInParent);
    Vec2 size = byHeight ? Vec2{outer.y * _ratio, outer.y} : Vec2{outer.x, outer.x / _ratio};
    own->SetAnchors({0, 0}, {1, 1});
    own->SetSize(size);
    // Centers the rectangle whatever its pivot: for 100 x 100 in 200 x 100 a pivot at the left
    // edge needs an offset of 50, a central one needs 0.
    own->SetAnchoredPosition((own->Pivot() - Vec2{0.5f, 0.5f}) * (size - outer));
}

}  // namespace vellicor::engine
