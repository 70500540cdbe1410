/*
 * Shows a bubble at a point of the world, lets it stay, and then sinks and fades it. ShowTooltip
 * first fits the bubble to its text, since PointAt needs the final width to keep it inside the
 * parent. Both ways of moving go through Slide, which owns the one running sequence.
 */
#include "liveops/events/preparation/screen/EventPreparationTooltip.h"

#include <algorithm>

#include "engine/Node.h"
#include "engine/Rectangle.h"
#include "presentation/localization/TextFieldExt.h"

namespace vellicor::preparation {

namespace {

constexpr float TooltipRise = 8;

}  // namespace

void EventPreparationTooltip::ShowTooltip(const std::string& text, bool needFixArabicLines, Vec3 worldPosition,
                                          Vec2 additionalOffset) {
    constexpr float Stay = 3;
    _isShown = true;
    _text->SetText(text);
    FitToText();
    if (needFixArabicLines) presentation::TextFieldExt::FixArabicLines(_text.Get(), true, {});

    const Vec2 tip = PointAt(worldPosition, additionalOffset + _positionOffset);
    // The bubble starts 8 units low and rises to the tip: for a tip at 100 it goes from 92 to 100,
    // and hiding takes it back to 92.
    GetRectangle()->SetAnchoredPosition(tip - Vec2(0, TooltipRise));
    _group->SetAlpha(0);
    Slide(1, tip.y, Ease::OutBack)->AppendInterval(Stay)->OnComplete(this, &EventPreparationTooltip::HideTooltip);
}

void EventPreparationTooltip::HideTooltip() {
    // Clearing the flag here makes a second call do nothing, so the bubble does not sink twice.
    if (std::exchange(_isShown, false)) Slide(0, GetRectangle()->AnchoredPosition().y - TooltipRise, Ease::OutCubic);
}

void EventPreparationTooltip::FitToText() {
    // The text is stretched over the bubble, so this difference stays the same at any size. Width
    // is set before height, because the wrapped text's height depends on it.
    const Vec2 margins = _content->Size() - _text->GetRectangle()->Size();
    _content->SetWidth(std::min(std::ceil(_text->PreferredWidth()) + margins.x, _maxWidth));
    _content->SetHeight(_text->PreferredHeight() + margins.y);
}

// Returns the place of the tip, and moves the bubble sideways as far as it needs to stay inside.
Vec2 EventPreparationTooltip::PointAt(Vec3 worldPosition, Vec2 offset) {
    GetNode()->SetWorldPosition(worldPosition);
    const Vec2 wanted = GetRectangle()->AnchoredPosition() + offset;
    const Vec2 room = GetNode()->Parent()->GetRectangle()->Size();
    const auto keptInside = [&](float x, float margin) {
        // In a parent narrower than two margins both limits meet in the middle, so the lower one
        // never passes the upper. With a margin of 32, a room of 300 allows 32 to 268, and a room
        // of 50 just 25.
        return std::clamp(x, std::min(margin, room.x / 2), std::max(room.x - margin, room.x / 2));
    };
    const Vec2 tip{keptInside(wanted.x, _arrowOffset + _offsetFromParentSide), std::min(wanted.y, room.y)};
    // A bubble 200 wide with a side offset of 8 needs its middle at 108 or more. For a tip at 40
    // it shifts 68 to the right, while the arrow stays.
    const float middle = keptInside(tip.x, _content->Size().x / 2 + _offsetFromParentSide);
    _content->SetAnchoredPosition({middle - tip.x, _content->AnchoredPosition().y});
    return tip;
}

Sequence::Pointer EventPreparationTooltip::Slide(float alpha, float y, Ease ease) {
    constexpr float Duration = 0.3f;
    // Two sequences must not drive the same alpha and height. The pending hide belongs to the old
    // sequence, so showing again starts a full stay.
    SafeKill(_sequence);
    return _sequence = Sequence::Make()
                           ->Append(Tween::FadeTo(_group, alpha, Duration)->SetEase(ease))
                           ->Join(Tween::AnchoredYTo(GetNode(), y, Duration)->SetEase(ease))
                           ->SetLink(this);
}

}  // namespace vellicor::preparation
