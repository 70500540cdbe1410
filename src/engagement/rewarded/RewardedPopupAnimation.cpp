/*
 * Fades and moves a popup panel together with its background, either scaling it about the centre
 * or sliding it over the lower edge. Showing and hiding build their sequence through one helper,
 * which first kills the sequence still held, so that two of them don't pull at the same panel. The
 * show logic runs before the panel is placed and tweened, the hide logic after the last tween has
 * ended.
 */
#include "engagement/rewarded/RewardedPopupAnimation.h"

#include "core/screen/ScreenUtils.h"
#include "ui/controls/Curves.h"
#include "ui/windows/popups/JexoPopupAnimation.h"

namespace vellicor::engagement {

namespace {
using Centred = ui::JexoPopupAnimation;
constexpr float PopupOvershoot = 2, PopupFadeSeconds = 0.2f, SlideInSeconds = 0.35f, SlideOutSeconds = 0.4f;
}  // namespace

Sequence& RewardedPopupAnimation::Begin(Action onComplete) {
    SafeKill(_sequence);
    _sequence = Sequence::Make()->SetLink(this)->SetUnscaled();
    _sequence->OnComplete([onComplete = std::move(onComplete)] { Call(onComplete); });
    return *_sequence;
}

void RewardedPopupAnimation::PlayShow(Action showLogic, Action onComplete) {
    Call(showLogic);
    _background->SetAlpha(0);
    _content->SetAlpha(0);
    Rectangle& panel = *_content->GetRectangle();
    const Vec2 anchor{0.5f, _isBottomPopup ? 0 : 0.5f};
    panel.SetAnchors(anchor, anchor);
    panel.SetPivot(anchor);
    // With its pivot on the lower edge, a bottom panel 300 high starts at -150, so half of it is
    // below the parent's edge.
    panel.SetAnchoredPosition({0, _isBottomPopup ? -panel.Size().y / 2 : 0});
    Sequence& sequence = Begin(std::move(onComplete));
    auto dim = Tween::FadeTo(_background, 1, Centred::BackAnimationDuration);
    if (_isBottomPopup) {
        // A safe area that begins at y 34 and an offset of 4 let the panel rest at 38.
        const float rest = ScreenUtils::ScaledSafeArea(*GetRectangle()).y + _bottomOffsetForBottomContent;
        // The joined tweens start together with the appended fade, not after it.
        sequence.Append(dim->SetEase(ui::Curves::Default()))
            ->Join(Tween::FadeTo(_content, 1, PopupFadeSeconds)->SetEase(ui::Curves::Default()))
            ->Join(Tween::AnchoredYTo(_content, rest, SlideInSeconds)->SetEase(ui::Curves::FastOvershoot()));
    } else {
        constexpr float Seconds = Centred::ShowAnimationDuration;
        _content->GetNode()->SetScale(Centred::StartScale);
        sequence.Append(dim->SetEase(Centred::FadeEase))
            ->Join(Tween::FadeTo(_content, 1, Seconds)->SetEase(Centred::ScaleEase, PopupOvershoot))
            ->Join(Tween::ScaleTo(_content, 1, Seconds)->SetEase(Centred::ScaleEase, PopupOvershoot));
    }
}

void RewardedPopupAnimation::PlayHide(Action hideLogic, Action onComplete) {
    Sequence& sequence = Begin([hideLogic = std::move(hideLogic), onComplete = std::move(onComplete)] {
        Call(hideLogic);
        Call(onComplete);
    });
    const float below = -_content->GetRectangle()->Size().y / 2;
    auto leave = _isBottomPopup ? Tween::AnchoredYTo(_content, below, SlideOutSeconds)
                                : Tween::ScaleTo(_content, Centred::StartScale, PopupFadeSeconds);
    // Inserted at 0, the three tweens start together. A bottom popup has faded after 0.2 seconds
    // but slides for 0.4, so the hide logic waits for the slide.
    for (const auto& tween :
         {leave, Tween::FadeTo(_background, 0, PopupFadeSeconds), Tween::FadeTo(_content, 0, PopupFadeSeconds)}) {
        sequence.Insert(0, _isBottomPopup ? tween->SetEase(ui::Curves::Default()) : tween->SetEase(Centred::HideEase));
    }
}

}  // namespace vellicor::engagement
