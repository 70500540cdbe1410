/*
 * Moves a node away by an offset at its start and tweens it back to the height it had, and derives
 * one side of a rectangle from the other by a fixed ratio.
 */
#include "screens/common/MovingObject.h"

#include "engine/tween/Tween.h"

namespace vellicor::screens {

void MovingObject::OnStarted() {
    Vec3 place = GetNode()->Position();
    GetNode()->SetPosition({place.x, place.y + _offset, place.z});
    auto drop = Tween::MoveYTo(this, place.y, _time)->SetDelay(_delay)->SetUnscaled()->SetLink(this);
    if (!_curve.Empty()) drop->SetEase(_curve);
}

void RectTransformRatioFixer::UpdateSize() {
    if (!_rectTransform) return;
    Vec2 size = _rectTransform->SizeDelta();
    // With a ratio of 1.5, a width of 300 gives a height of 200, and a height of 200 gives a width
    // of 300.
    _isWidthFix ? _rectTransform->SetHeight(size.x / _ratio) : _rectTransform->SetWidth(size.y * _ratio);
}

void RectTransformRatioFixer::SetHeight(float height) {
    _isWidthFix = false;
    if (_rectTransform) _rectTransform->SetHeight(height);
    UpdateSize();
}

}  // namespace vellicor::screens
