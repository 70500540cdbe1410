/*
 * Turns repeated calls into single changes: a method swaps its flag and goes on only if the old
 * value differed. The flag is thus already new when a hook runs, and a hook that calls the same
 * method again causes no loop. Subscribe and Unsubscribe add and remove the same button handlers,
 * and the press handlers play the two animations that Initialize received.
 */
#include "ui/banners/JexoBannerViewBase.h"

#include <utility>

namespace vellicor::ui::banners {

void JexoBannerViewBase::Initialize(std::shared_ptr<BannerData> bannerData, BannerPressAnimation onBannerDown,
                                    BannerPressAnimation onBannerUp) {
    // A second call is ignored as a whole, so the data and the animations stay those of the first.
    if (std::exchange(_isInitialized, true)) return;
    _bannerData = std::move(bannerData);
    _onBannerDown = std::move(onBannerDown);
    _onBannerUp = std::move(onBannerUp);
    OnInitialize(_bannerData);
}

void JexoBannerViewBase::SetFocus(bool isFocus) {
    if (std::exchange(_isFocus, isFocus) != isFocus) OnFocusChanged(isFocus);
}

void JexoBannerViewBase::SetScreenActive(bool isActive) {
    if (std::exchange(_isScreenActive, isActive) != isActive) OnScreenStateChange(isActive);
}

void JexoBannerViewBase::Show() {
    if (std::exchange(_isShown, true)) return;
    OnShow();
}

void JexoBannerViewBase::Hide() {
    if (std::exchange(_isShown, false)) OnHide();
}

void JexoBannerViewBase::Subscribe() {
    if (std::exchange(_isSubscribed, true)) return;
    if (Button) Button->Clicked.Add(this, &JexoBannerViewBase::OnClick);
    if (BannerButton) {
        BannerButton->OnPointerDownAction.Add(this, &JexoBannerViewBase::OnPointerDownButtonAction);
        BannerButton->OnPointerUpAction.Add(this, &JexoBannerViewBase::OnPointerUpButtonAction);
    }
    OnSubscribe();
}

void JexoBannerViewBase::Unsubscribe() {
    if (!std::exchange(_isSubscribed, false)) return;
    if (Button) Button->Clicked.Remove(this, &JexoBannerViewBase::OnClick);
    if (BannerButton) {
        BannerButton->OnPointerDownAction.Remove(this, &JexoBannerViewBase::OnPointerDownButtonAction);
        BannerButton->OnPointerUpAction.Remove(this, &JexoBannerViewBase::OnPointerUpButtonAction);
    }
    // The release of a finger that is down now won't be heard, and the banner would stay shrunk.
    if (IsAnimated) OnPointerUpButtonAction();
    OnUnsubscribe();
}

void JexoBannerViewBase::OnPointerDownButtonAction() {
    Clicked = false;
    // A second press before the release clears Clicked but doesn't play the animation again.
    if (std::exchange(IsAnimated, true)) return;
    if (_onBannerDown) _onBannerDown(WhileAlive(this, &JexoBannerViewBase::OnAnimationCompleted));
}

void JexoBannerViewBase::OnPointerUpButtonAction() {
    // Without a press before it, a release plays nothing, so Unsubscribe and a real release can't
    // both play it. The argument is empty because nothing waits for the end.
    if (std::exchange(IsAnimated, false) && _onBannerUp) _onBannerUp({});
}

}  // namespace vellicor::ui::banners
