/*
 * Works out the sizes and positions of the rewarded popup's panel and of the pieces that dim the
 * screen around an optional target. The panel takes two steps: its width comes first, so that
 * texts can be wrapped and measured, and their heights then feed the stacking from top to bottom.
 * The mask turns the target's corners into fractions of the full rectangle and anchors its pieces
 * to them.
 */
#include "engagement/rewarded/RewardedPopupLayout.h"

#include <algorithm>

namespace vellicor::engagement {

void RewardedUiConfigurator::ConfigureWidth(bool isBottomPopup) {
    const float bounds = isBottomPopup ? _minBoundsBottom : _minBounds;
    const float most = isBottomPopup ? _maxWidthBottomContent : _maxWidth;
    const float inset = isBottomPopup ? _bottomInnerContentOffset : _defaultInnerContentOffset;
    // On a root 360 wide, a centred panel gets min(327, 328) = 327 and a bottom one min(365, 350)
    // = 350. The height is provisional until ConfigureHeight sets it.
    _content->SetSize({std::min(most, _root->Size().x - 2 * bounds), _root->Size().y});
    _innerContent->SetOffsetMin({inset, 0});
    _innerContent->SetOffsetMax({-inset, 0});
}

void RewardedUiConfigurator::ConfigureHeight(Rectangle& block, float blockHeight, bool hasSpecial,
                                             std::optional<float> titleHeight, bool isBottomPopup) {
    float top = 0;
    auto stack = [&top](Rectangle& rectangle, float height) {
        rectangle.SetInsetAndSize(Edge::Top, top, height);
        top += height;
    };
    if (titleHeight) {
        top = _spaceBeforeTitle;
        stack(*_title, std::max(_minTitleHeight, *titleHeight));
    }
    stack(block, blockHeight);
    // A bottom popup has a cross in place of the last row.
    const size_t first = hasSpecial ? 0 : 1, end = _buttons.size() - (isBottomPopup ? 1 : 0);
    // The first row follows the block without a gap, so space above it has to be part of the
    // block's height.
    for (size_t row = first; row < end; ++row) {
        if (row > first) top += _spaceBetweenButtons;
        stack(*_buttons[row], _buttonSize);
    }
    // A centred popup with a title 20 high, a block of 134 and no special row gets 32 + 28 + 134 +
    // 50 + 10 + 50 + 16 = 320.
    _content->SetHeight(top + (isBottomPopup ? _spaceAfterAllBottomContent : _spaceAfterAll));
}

void RewardedMask::UpdateBackground(const Rectangle* target) {
    const Vec2 full = _fullRect->Size();
    Vec2 middle, size;
    if (target) {
        const auto corners = target->WorldCorners();
        // Two opposite corners are enough. The fractions below count from 0.5, which takes the
        // origin of fullRect to be its centre.
        const Vec3 a = _fullRect->GetNode()->ToLocal(corners[0]), b = _fullRect->GetNode()->ToLocal(corners[2]);
        middle = {(a.x + b.x) / 2, (a.y + b.y) / 2};
        size = {std::abs(b.x - a.x), std::abs(b.y - a.y)};
    }
    // As fractions of the screen. Without a target the hole is empty, and the top and bottom pieces meet in the middle.
    const Vec2 low{0.5f + (middle.x - size.x / 2) / full.x, 0.5f + (middle.y - size.y / 2) / full.y};
    // In a rectangle of 400 by 800, a target of 100 by 80 centred at (0, -200) gives low (0.375,
    // 0.2) and high (0.625, 0.3).
    const Vec2 high{low.x + size.x / full.x, low.y + size.y / full.y};
    auto cover = [](Rectangle& piece, Vec2 from, Vec2 to) {
        piece.Stretch();
        piece.SetAnchors(from, to);
    };
    cover(*_topPart, {0, high.y}, {1, 1});
    cover(*_bottomPart, {0, 0}, {1, low.y});
    // The side pieces span only the height of the hole, so they don't overlap the top and bottom
    // pieces and dim an area twice.
    cover(*_maskLeftPart, {0, low.y}, {low.x, high.y});
    cover(*_maskRightPart, {high.x, low.y}, {1, high.y});
    cover(*_maskImagePart, low, high);
    _maskImagePart->GetNode()->SetActive(target != nullptr);
}

}  // namespace vellicor::engagement
