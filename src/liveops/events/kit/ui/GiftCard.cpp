/*
 * Builds the sequences with which a card hands out a gift, pops its button and shows that it is
 * completed. FlyGift and TurnToCheckMark also change nodes at once, while they build, so call them
 * only when the animation is due.
 */
#include "liveops/events/kit/ui/GiftCard.h"

#include "ui/controls/Curves.h"
#include "ui/controls/OneSegmentBezierTween.h"

namespace vellicor::events {

Sequence::Pointer GiftCard::FlyGift(const Ref<Image>& gift, float duration, bool bendsRight) const {
    constexpr float Roundness = 0.888f;
    Node& parent = *gift->GetNode()->Parent();
    // Copied before the gift is hidden, so the copy keeps the gift's look.
    const Ref<Node> copy = gift->GetNode()->Copy(&parent);
    gift->SetAlpha(0);
    gift->GetNode()->SetScale(0);

    const Vec3 from = copy->Position(), to = parent.ToLocal(AnimationTarget->WorldPosition());
    const auto arc = ui::BezierCurveHelper::TryGetBezierPointsForCurveOnCircle(
        {from.x, from.y}, {to.x, to.y}, Roundness * Distance(from, to), bendsRight);
    const Curve& gently = ui::Curves::Default();
    // The fade runs from 0.25 to 0.45 seconds, whatever the duration. Without an arc the copy
    // shrinks and fades where it is.
    return Sequence::Make()
        ->Append(Tween::ScaleTo(copy, 0.25f, duration)->SetEase(gently))
        ->Join(arc ? Tween::PathTo(copy, arc->Points, duration, Tween::PathKind::Cubic)->SetEase(gently) : nullptr)
        ->Insert(0.25f, Tween::FadeTo(Ref(copy->Get<Image>()), 0, 0.2f)->SetEase(gently))
        ->OnKill(copy, [copy] { copy->Destroy(); });
}

Sequence::Pointer GiftCard::PopButton(float halfDuration, const Curve& curve) {
    constexpr float Swell = 1.15f;
    const Ref<Rectangle> button = Button->ButtonRect;
    const Vec3 scale = button->GetNode()->Scale();
    const auto pivotTo = [button](Vec2 pivot) { return [button, pivot] { button->SetPivotInPlace(pivot); }; };
    // The old pivot is read while the sequence is built, before the first callback moves it to the
    // middle, so the last callback can put it back.
    return Sequence::Make()
        ->AppendCallback(this, pivotTo({0.5f, 0.5f}))
        ->Append(Tween::ScaleTo(button, scale * Swell, halfDuration)->SetEase(curve))
        ->Append(Tween::ScaleTo(button, scale, halfDuration)->SetEase(curve))
        ->AppendCallback(this, pivotTo(button->Pivot()));
}

Sequence::Pointer TurnToCheckMark(const Ref<CanvasGroup>& inProgress, const Ref<CanvasGroup>& completed,
                                  const Ref<CanvasGroup>& checkbox, Action showCompleted) {
    constexpr float Duration = 0.3f;
    completed->SetAlpha(0);
    checkbox->SetAlpha(0);
    checkbox->GetNode()->SetScale(0);
    // The nodes change places between the fades, while both groups are at alpha 0, so the swap
    // isn't seen.
    return Sequence::Make()
        ->Append(Tween::FadeTo(inProgress, 0, 0.25f)->SetEase(Ease::OutBack))
        ->AppendCallback(std::move(showCompleted))
        ->Append(Tween::FadeTo(completed, 1, Duration)->SetEase(Ease::OutBack))
        ->Join(Tween::ScaleTo(checkbox, 1, Duration)->SetEase(Ease::OutBack))
        ->Join(Tween::FadeTo(checkbox, 1, Duration)->SetEase(Ease::OutBack));
}

}  // namespace vellicor::events
