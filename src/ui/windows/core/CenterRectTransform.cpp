/*
 * Sets the rectangle's height on the screen to the middle of two values worked out from its
 * borders, and does so again only when a border's y has moved by 0.01 or more.
 */
#include "ui/windows/core/CenterRectTransform.h"

#include <cmath>

namespace vellicor::ui {

void CenterRectTransform::Center() {
    if (!_topBorder || !_bottomBorder) return;
    constexpr float AtRest = 0.01f;
    float topPlace = _topBorder->AnchoredPosition().y, bottomPlace = _bottomBorder->AnchoredPosition().y;
    if (std::abs(topPlace - _previousTop) < AtRest && std::abs(bottomPlace - _previousBottom) < AtRest) return;
    _previousTop = topPlace;
    _previousBottom = bottomPlace;

    Rectangle* own = GetRectangle();
    Node* parent = GetNode()->Parent();
    if (!own || !parent || !parent->GetRectangle()) return;
    float height = parent->GetRectangle()->Size().y;
    float top = topPlace + height * _topBorder->AnchorMax().y - _topBorder->Size().y * (1 - _topBorder->Pivot().y);
    float bottom =
        bottomPlace + height * _bottomBorder->AnchorMin().y + _bottomBorder->Size().y * (1 - _bottomBorder->Pivot().y);
    // The middle is measured from the parent's bottom, then from the own anchor. With bottom 100,
    // top 500, height 800 and an anchor at 0.5, y becomes 300 - 400 = -100.
    own->SetAnchoredPosition({own->AnchoredPosition().x, bottom + (top - bottom) / 2 - height * own->AnchorMin().y});
}

}  // namespace vellicor::ui
