/*
 * Moves a banner's content between its resting place and a point outside, fading it on the way. A
 * derived banner calls SlideIn to appear and HideAfterShowDuration when it has nothing more to
 * show; PlayHide leads to Hidden, which raises Hide. The tweens given to Keep share one list, so a
 * new slide can end them all.
 */
#include "liveops/goals/ui/banners/TodaysGoalsGameBanner.h"

#include "engine/Rectangle.h"
#include "ui/controls/Curves.h"

namespace vellicor::goals {

void TodaysGoalsGameBanner::Initialize(Ref<TodaysGoalsUiDataProvider> uiDataProvider, const Rectangle&) {
    _uiDataProvider = std::move(uiDataProvider);
    _startAnchoredPosition = _content->GetRectangle()->AnchoredPosition();
    _content->GetNode()->SetActive(false);
}

Sequence::Pointer TodaysGoalsGameBanner::SlideIn() {
    StopAnimations();
    _content->GetNode()->SetActive(true);
    _content->GetRectangle()->SetAnchoredPosition(_startAnchoredPosition + AnimationOffset());
    _content->SetAlpha(0);
    return Slide({}, 1);
}

// The tweens name only where they end, so a banner that is closed halfway in leaves from where it
// is.
Sequence::Pointer TodaysGoalsGameBanner::Slide(Vec2 offset, float alpha) {
    const Curve& ease = ui::Curves::SteepInOut();
    const auto slide =
        Sequence::Make()
            ->Append(Tween::AnchoredTo(_content, _startAnchoredPosition + offset, ShowHideDuration)->SetEase(ease))
            ->Join(Tween::FadeTo(_content, alpha, ShowHideDuration)->SetEase(ease))
            ->SetLink(this);
    Keep(slide);
    return slide;
}

void TodaysGoalsGameBanner::HideAfterShowDuration() {
    const float seconds = _uiDataProvider->UiSettings().GameBannerSettings.ShowDuration;
    Keep(Tween::Call(seconds, this, [this] { PlayHide(true); })->SetUnscaled());
}

void TodaysGoalsGameBanner::PlayHide(bool needAnimation) {
    StopAnimations();
    if (!needAnimation) return Hidden();
    Slide(AnimationOffset(), 0)->OnComplete(this, &TodaysGoalsGameBanner::Hidden);
}

void TodaysGoalsGameBanner::Hidden() {
    // The content goes inactive before the event, so listeners already find IsVisible false.
    _content->GetNode()->SetActive(false);
    Hide();
}

void TodaysGoalsGameBanner::StopAnimations() {
    for (const Tween::Pointer& animation : std::exchange(_animations, {})) animation->Kill();
}

// A swipe closes the banner if it points within 60 degrees of the way out, which a mirrored window has on its other side.
void TodaysGoalsGameBanner::OnEndDrag(PointerEvent& event) {
    Vec2 swipe = event.Movement();
    if (GetNode()->WorldScale().x < 0) swipe.x = -swipe.x;
    const Vec2 out = AnimationOffset();
    // For an offset of (0, 140), a swipe of (10, 40) gives 5600 against about 2886 and closes the
    // banner, while (40, 10) gives 1400 and does not.
    if (IsVisible() && swipe.x * out.x + swipe.y * out.y > 0.5f * swipe.Length() * out.Length()) PlayHide(true);
}

}  // namespace vellicor::goals
