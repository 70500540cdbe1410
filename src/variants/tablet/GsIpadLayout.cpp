#include "variants/tablet/GsIpadLayout.h"

#include <algorithm>

#include "core/di/ProjectContext.h"
#include "economy/IapEconomyWrapper.h"
#include "engine/Application.h"
#include "engine/ui/Layout.h"

namespace vellicor::variants {

namespace {

// Returns the room left of the board, unless it is to be as wide as the other two gaps.
std::optional<float> FixedLeftInset() {
    float inset = 76;
    const auto economy = ProjectContext::TryGetInstance<economy::IapEconomyWrapper>();
    if (economy && !economy->TryGetFixedSpaceGs(inset)) return std::nullopt;
    return inset;
}

}  // namespace

float GsIpadLayout::WidestBoard() const {
    return (GetRectangle()->Size().y - _topOffset - _boardBottomOffset) * _aspectRatio;
}

LayoutSize GsIpadLayout::GetLayoutSize(Axis axis) const {
    if (axis == Axis::Vertical) return {};
    const float width = WidestBoard() + _deckWidth + 3 * _minSpacing;
    return {width, width};
}

void GsIpadLayout::OnResized() {
    App().GetLayout().Mark(GetNode());
}

// On a screen that is too narrow, such as an upright tablet's, the board gives way, so that the deck stays in sight.
void GsIpadLayout::Arrange() {
    if (!_board || !_deck) return;
    const float beside = GetRectangle()->Size().x - _deckWidth;
    const float boardWidth = std::max(std::min(WidestBoard(), beside - 3 * _minSpacing), 0.0f);
    const float free = beside - boardWidth;
    const float left = std::min(FixedLeftInset().value_or(free / 3), free - 2 * _minSpacing);
    const float gap = (free - left) / 2;
    Place(*_board, left, boardWidth, _boardBottomOffset);
    Place(*_deck, left + boardWidth + gap, _deckWidth, _deckBottomOffset);
}

void GsIpadLayout::Place(Rectangle& element, float left, float width, float bottom) const {
    element.SetAnchors({0, 0}, {0, 1});
    const Vec2 size{width, -_topOffset - bottom};
    element.SetSizeDelta(size);
    element.SetAnchoredPosition(Vec2{left, bottom} + size * element.Pivot());
}

}  // namespace vellicor::variants
