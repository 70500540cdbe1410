/*
 * Fills the badge's ring and plays its two animations, a bounce on a click and a slide-in with a
 * pop. Each animation is kept in `_sequence`, which DoFinalize kills, and is linked to the
 * component. The slide-in lifts the canvas to a sorting order of its own for as long as it runs;
 * its end and Show both put the canvas back under normal sorting.
 */
#include "liveops/events/ui/components/CommonAvatarBadge.h"

#include "ui/controls/Curves.h"

namespace vellicor::events {

void CommonAvatarBadge::Show(uint32_t, float avatarProgress) {
    _progressBar->SetProgressValue(avatarProgress);
    _canvas->SetOverrideSorting(false);
}

void CommonAvatarBadge::DoAnimateClick(Action onComplete) {
    // The bounce takes 0.3 s in all, but `onComplete` runs after the first 0.1 s, so what the
    // caller starts there overlaps with the badge shrinking back.
    _sequence = Sequence::Make()
                    ->Append(Tween::ScaleTo(_animationRootRt, 1.2f, 0.1f)->SetEase(ui::Curves::Default()))
                    ->AppendCallback([onComplete = std::move(onComplete)] { Call(onComplete); })
                    ->Append(Tween::ScaleTo(_animationRootRt, 1, 0.2f)->SetEase(ui::Curves::Default()))
                    ->SetLink(this);
}

void CommonAvatarBadge::DoPromoAnimation(int sortingIndex) {
    const Curve& smooth = ui::Curves::Default();
    const Curve pop = CreateCurve(0.01f, 1.48f, 0.4f, 1.1f);
    const auto showFaces = [this](float alpha) {
        _noInternetCg->SetAlpha(alpha);
        _avatarCg->SetAlpha(alpha);
    };

    // Read before the root is moved below, because it is where the slide has to end.
    const Vec2 place = _animationRootRt->AnchoredPosition();
    GetNode()->SetActive(true);
    showFaces(0);
    // Only x changes, so the slide is horizontal. The start is the root's own width and not an
    // offset from its place: with a width of 200 and a place at x = 0, it travels 200 units to the
    // left.
    _animationRootRt->SetAnchoredPosition({_animationRootRt->Size().x, place.y});
    _shineRt->SetAnchoredPosition({-20, 25});
    _avatarRootRt->GetNode()->SetScale(0);
    _lockerRt->GetNode()->SetScale(0);
    _avatarShadow->SetAlpha(0);
    _canvas->SetOverrideSorting(true);
    _canvas->SetSortingOrder(sortingIndex);

    // The slide ends at 0.5 s, the lock and the avatar's root grow until 0.85 s, and the shadow is
    // full at that same moment, when the faces appear at once. The shine crosses from 1.05 to 2.05
    // s, and only then does the canvas give up its sorting order.
    _sequence = Sequence::Make()
                    ->Insert(0, Tween::AnchoredTo(_animationRootRt, place, 0.5f)->SetEase(smooth))
                    ->Insert(0.5f, Tween::ScaleTo(_lockerRt, 1, 0.35f)->SetEase(pop))
                    ->Insert(0.5f, Tween::ScaleTo(_avatarRootRt, 1, 0.35f)->SetEase(pop))
                    ->Insert(0.65f, Tween::FadeTo(_avatarShadow, 1, 0.2f)->SetEase(smooth))
                    ->InsertCallback(0.85f, this, [showFaces] { showFaces(1); })
                    ->Insert(1.05f, Tween::AnchoredTo(_shineRt, {20, -27}, 1)->SetEase(smooth))
                    ->OnComplete(this, [this] { _canvas->SetOverrideSorting(false); })
                    ->SetLink(this);
}

}  // namespace vellicor::events
