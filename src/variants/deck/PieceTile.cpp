/*
 * Animates a card with two separate tweens, one for fading and scaling and one for moving, so a
 * card can fade while it travels. Starting either kills its own predecessor and leaves the other
 * running.
 */
#include "variants/deck/PieceTile.h"

#include "app/common/Constants.h"
#include "engine/Rectangle.h"
#include "engine/tween/Sequence.h"

namespace vellicor::variants {

void PieceTile::Initialize(Vec2 size, float tileRounding) {
    // The rounding divides the radius, so it must not be zero: 16 at a rounding of 2 gives 8.
    for (const Ref<RoundedCorners>& image : _roundedImages) image->SetRadius(_radius / tileRounding);
    GetRectangle()->SetSize(size);
}

void PieceTile::Place(Vec2 position) {
    // A move still running would carry the card off again at its next step.
    OnMoveAnimationCancel();
    GetRectangle()->SetAnchoredPosition(position);
}

void PieceTile::Fade(float shown, float seconds, float delay) {
    const Curve& curve = app::Constants::Curves::InOutSine();
    SafeKill(_showOrHide);
    _showOrHide = Sequence::Make()
                      ->AppendInterval(delay)
                      ->Append(Tween::FadeTo(_canvasGroup, shown, seconds)->SetEase(curve))
                      ->Join(Tween::ScaleTo(GetNode(), shown, seconds)->SetEase(curve))
                      ->SetLink(this);
}

void PieceTile::AnimateShow() {
    GetNode()->SetActive(true);
    // Both start from nothing, whatever state the card was left in.
    GetNode()->SetScale(0);
    _canvasGroup->SetAlpha(0);
    Fade(1, 0.2f, 0);
}

void PieceTile::AnimateHide(Action onComplete) {
    Fade(0, 0.3f, 0.1f);
    // Attached after Fade, which replaces _showOrHide. The node is switched off before onComplete,
    // so whoever gets the card back finds it inactive.
    _showOrHide->OnComplete(this, [this, onComplete = std::move(onComplete)] {
        GetNode()->SetActive(false);
        Call(onComplete);
    });
}

void PieceTile::StartMove(const std::shared_ptr<Tween>& way, float delay) {
    OnMoveAnimationCancel();
    _move = Sequence::Make()->AppendInterval(delay)->Append(way)->SetLink(this);
}

void PieceTile::OnMoveAnimationStart(Vec2 position, float moveDuration, float delay, const Curve& curve) {
    StartMove(Tween::AnchoredTo(GetNode(), position, moveDuration)->SetEase(curve), delay);
}

void PieceTile::OnMoveWithLineSwitchAnimationStart(Vec2 position, Vec2 pathPoint, float moveDuration, float delay,
                                                   const Curve& curve) {
    // The curve runs through the corner point and rounds the turn there.
    auto way = Tween::PathTo(GetNode(), {pathPoint, position}, moveDuration, Tween::PathKind::CatmullRom);
    StartMove(way->SetEase(curve), delay);
}

}  // namespace vellicor::variants
