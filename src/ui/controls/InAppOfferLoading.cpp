/*
 * Showing fades the dimmed background in and then the spinner, 0.4 seconds in all, while hiding
 * fades both out at once in 0.2. The nodes are active from the start of a show to the end of a
 * hide.
 */
#include "ui/controls/InAppOfferLoading.h"

namespace vellicor::ui {

namespace {
constexpr float OverlayFadeSeconds = 0.2f, OverlayDimAlpha = 0.6f;
}  // namespace

void InAppOfferLoading::SetShown(bool isShown) {
    _background->GetNode()->SetActive(isShown);
    _loading->GetNode()->SetActive(isShown);
}

void InAppOfferLoading::ShowLoading(Action onComplete) {
    CancelShow();
    // Both alphas go back to zero, so the fade starts afresh even where a hide was cut off
    // halfway.
    SetShown(true);
    _background->SetAlpha(0);
    _loading->SetAlpha(0);
    _animation = Sequence::Make()
                     ->Append(Tween::FadeTo(_background, OverlayDimAlpha, OverlayFadeSeconds))
                     ->Append(Tween::FadeTo(_loading, 1, OverlayFadeSeconds))
                     ->SetLink(this)
                     ->OnComplete([onComplete = std::move(onComplete)] { Call(onComplete); });
}

void InAppOfferLoading::HideLoading(Action onComplete) {
    CancelShow();
    _animation = Sequence::Make()
                     ->Append(Tween::FadeTo(_background, 0, OverlayFadeSeconds))
                     ->Join(Tween::FadeTo(_loading, 0, OverlayFadeSeconds))
                     ->SetLink(this)
                     ->OnComplete(this, [this, onComplete = std::move(onComplete)] {
                         // Deactivating comes before the callback, so a callback that shows the
                         // overlay again isn't undone.
                         SetShown(false);
                         Call(onComplete);
                     });
}

}  // namespace vellicor::ui
