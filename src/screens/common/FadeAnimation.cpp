/*
 * Runs a window's callbacks around tweens of its canvas group's alpha. Showing calls its logic
 * before the fade and hiding calls it after, so the content is there for as long as the window can
 * be seen. Starting one direction first finishes a running fade of the other.
 */
#include "screens/common/FadeAnimation.h"

namespace vellicor::screens {

// A window is shown before it was ever active.
void FadeAnimation::FindGroup() {
    if (!_canvasGroup) _canvasGroup = GetNode()->Get<CanvasGroup>();
}

void FadeAnimation::PlayShow(Action showLogic, Action onComplete) {
    FindGroup();
    // Finishing the hide runs its callbacks now, before the show logic, so a late hide can't undo
    // the new show.
    SafeKill(std::exchange(_hideTween, nullptr), true);
    if (!_enableShow) {
        Call(showLogic);
        return Call(onComplete);
    }
    Call(showLogic);
    _canvasGroup->SetAlpha(0);
    // The exchange leaves an empty action for the tween, so onComplete isn't called twice.
    if (_subscribeImmediate) Call(std::exchange(onComplete, {}));
    KillShow();
    _showTween = Tween::FadeTo(_canvasGroup, 1, _durationShow)->SetEase(_showEasing);
    _showTween->OnComplete([me = Ref(this), onComplete = std::move(onComplete)] {
        // The component may be gone when the tween ends, but the callback is still due.
        if (me) me->_showTween = nullptr;
        Call(onComplete);
    });
}

void FadeAnimation::PlayHide(Action hideLogic, Action onComplete) {
    FindGroup();
    if (!_enableHide) {
        Call(hideLogic);
        return Call(onComplete);
    }
    if (!_canvasGroup) return;
    SafeKill(std::exchange(_showTween, nullptr), true);
    _canvasGroup->SetAlpha(1);
    _hideTween = Tween::FadeTo(_canvasGroup, 0, _durationHide)->SetEase(_hideEasing);
    _hideTween->OnComplete([me = Ref(this), hideLogic = std::move(hideLogic), onComplete = std::move(onComplete)] {
        if (me) me->_hideTween = nullptr;
        Call(hideLogic);
        Call(onComplete);
    });
}

// Whoever waits for the end of a fade still hears of it.
void FadeAnimation::OnDestroyed() {
    SafeKill(std::exchange(_hideTween, nullptr), true);
    SafeKill(std::exchange(_showTween, nullptr), true);
}

}  // namespace vellicor::screens
