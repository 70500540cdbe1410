/*
 * Shows one tooltip's box at the anchor its settings ask for. Show sets up the arrow, size, pivot,
 * text and anchors first, and only then creates the animation, which records the box's position as
 * its resting place.
 */
#include "screens/main/tooltips/TooltipView.h"

#include <algorithm>

namespace vellicor::screens {

namespace {

struct AnchorShape {
    Vec2 Pivot, SlideDirection;
};

// In the order of TooltipAnchor.
constexpr AnchorShape AnchorShapes[] = {
    {{0, 1}, {0, 1}},    {{0.5f, 1}, {0, 1}}, {{1, 1}, {0, 1}},     {{0, 0.5f}, {-1, 0}},
    {{1, 0.5f}, {1, 0}}, {{0, 0}, {0, -1}},   {{0.5f, 0}, {0, -1}}, {{1, 0}, {0, -1}},
};

// The remainder keeps an unknown number from the settings inside the table: 9 would become 1,
// UpperCenter.
const AnchorShape& ShapeOf(TooltipAnchor anchor) {
    return AnchorShapes[static_cast<size_t>(anchor) % std::size(AnchorShapes)];
}

}  // namespace

void TooltipAnchorsSettings::SetArrow(Rectangle& arrow) const {
    arrow.SetAnchors(AnchorsMin, AnchorsMax);
    arrow.SetPivot(Pivot);
    arrow.SetAnchoredPosition(Position);
    arrow.GetNode()->SetEuler({0, 0, RotateZ});
}

void TooltipView::Show(const TooltipSettings& settings, Action onShown, Action onHide) {
    constexpr float Width = 200;
    _arrow->GetNode()->SetActive(!settings.HideArrow);
    GetRectangle()->SetWidth(Width);
    _contentSizeFitter->SetFit(settings.HorizontalFitMode, _contentSizeFitter->Vertical());
    UpdateStartState(settings);
    GetNode()->SetActive(true);
    _currentAnimation.emplace(*_canvasGroup, *GetRectangle(), settings.AnimationsSettings);
    _currentAnimation->Show(ShapeOf(settings.Anchor).SlideDirection, std::move(onShown), std::move(onHide));
}

void TooltipView::UpdateStartState(const TooltipSettings& settings) {
    GetRectangle()->SetPivot(ShapeOf(settings.Anchor).Pivot);
    _text->SetKey(settings.LocKey);
    auto placement = std::ranges::find(_arrows, settings.Anchor, &TooltipAnchorsSettings::Anchor);
    // An anchor without an entry still gets its pivot and text, but the arrow and the box's
    // anchors stay as they were.
    if (placement == _arrows.end()) return;
    placement->SetArrow(*_arrow);
    GetRectangle()->SetAnchors(placement->AnchorsMin, placement->AnchorsMax);
}

void TooltipView::Hide(Action onComplete) {
    // Before the first Show there is nothing to fade, and `onComplete` is dropped without being
    // called.
    if (_currentAnimation) _currentAnimation->Hide(std::move(onComplete));
}

}  // namespace vellicor::screens
