/*
 * Tweens an item's scale down on a press and back on release. Both go through ScaleTo, which
 * replaces the running tween, so a quick tap turns back from whatever scale it had reached.
 */
#include "screens/common/ItemPressAnimation.h"

#include "engine/Rectangle.h"

namespace vellicor::screens {

void ItemPressAnimation::OnCreated() {
    if (!_animationRect) _animationRect = GetRectangle();
    if (!_settings) _settings = std::make_shared<ItemPressAnimationSettings>();
}

void ItemPressAnimation::SetStateNormal() {
    // A tween left running would overwrite the scale set below.
    SafeKill(_currentTween);
    if (_animationRect) _animationRect->GetNode()->SetScale(ScaleOf(_settings->UnpressedScale));
}

void ItemPressAnimation::OnPointerDown(PointerEvent&) {
    ScaleTo(_settings->PressedScale, _settings->Duration);
}

void ItemPressAnimation::OnPointerUp(PointerEvent&) {
    ScaleTo(_settings->UnpressedScale, _settings->DurationBack);
}

Vec3 ItemPressAnimation::ScaleOf(float scale) const {
    // The sign of x is kept: a mirrored item pressed to 0.97 gets (-0.97, 0.97, 1).
    return {_animationRect->GetNode()->Scale().x < 0 ? -scale : scale, scale, 1};
}

void ItemPressAnimation::ScaleTo(float scale, float seconds) {
    SafeKill(_currentTween);
    _currentTween =
        Tween::ScaleTo(_animationRect, ScaleOf(scale), seconds)->SetEase(_settings->DefaultCurve)->SetLink(this);
}

}  // namespace vellicor::screens
