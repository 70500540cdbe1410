/*
 * Runs a fade and a scaling side by side in one sequence, which replaces the one before and calls
 * back at its end.
 */
#include "ui/controls/PopupFadeAnimation.h"

namespace vellicor::ui {

void PopupFadeAnimation::Play(bool toShow, float duration, Action endCallback) {
    SafeKill(_sequence);
    // The start values are set at once: showing goes from alpha 0 and the initial scale to 1 and
    // 1, hiding the other way.
    _canvasGroup->SetAlpha(toShow ? 0 : 1);
    _popup->SetScale(toShow ? _initialScale : 1);
    auto fade = Tween::FadeTo(_canvasGroup, toShow ? 1 : 0, duration);
    auto scale = Tween::ScaleTo(_popup, toShow ? 1 : _initialScale, duration);
    _sequence = Sequence::Make()
                    ->Append(fade->SetEase(toShow ? _fadeShowEasing : _fadeHideEasing))
                    ->Join(scale->SetEase(toShow ? _scaleShowEasing : _scaleHideEasing))
                    ->OnComplete([endCallback = std::move(endCallback)] { Call(endCallback); })
                    ->SetLink(this);
}

}  // namespace vellicor::ui
