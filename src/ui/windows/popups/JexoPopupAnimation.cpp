/*
 * Plays a popup's show and hide as one tween sequence at a time, over a background image and a
 * content group. Both entry points first call EndRunning, which kills a running sequence and calls
 * whoever waited for it, and then hand the new callback to Start. _backAlpha carries the
 * background's resting opacity from one movement to the next, since each fade overwrites the
 * image's own value.
 */
#include "ui/windows/popups/JexoPopupAnimation.h"

#include "engine/tween/Tween.h"

namespace vellicor::ui {

// Whoever waits for the movement that is cut short is told now.
void JexoPopupAnimation::EndRunning() {
    if (std::shared_ptr<Sequence> running = std::exchange(_running, nullptr)) {
        running->Kill();
        Call(std::exchange(_onComplete, {}));
    } else {
        // Read only while nothing runs: in mid-fade the image holds a passing value, which would
        // then be taken for its resting one.
        _backAlpha = _back->Alpha();
    }
}

void JexoPopupAnimation::Rest() {
    _back->SetAlpha(_backAlpha);
    _content->SetAlpha(1);
    _content->GetNode()->SetScale(1);
}

std::shared_ptr<Sequence> JexoPopupAnimation::Start(Action onComplete) {
    _onComplete = std::move(onComplete);
    _running = Sequence::Make()->SetId(this)->SetLink(this)->SetEase(Ease::Linear)->SetUnscaled();
    _running->OnComplete(this, [this] {
        // Cleared before the callback, which may start the next movement; afterwards, this line
        // would drop that one's sequence.
        _running = nullptr;
        Call(std::exchange(_onComplete, {}));
    });
    return _running;
}

void JexoPopupAnimation::PlayShow(Action showLogic, Action onComplete) {
    EndRunning();
    _back->SetAlpha(0);
    _content->SetAlpha(0);
    _content->GetNode()->SetScale({StartScale, StartScale, 1});
    Call(showLogic);
    if (_back->Alpha() != 0) {  // it has got the theme's colour only now
        _backAlpha = _back->Alpha();
        _back->SetAlpha(0);
    }
    Start(std::move(onComplete))
        ->Append(Tween::FadeTo(_back, _backAlpha, BackAnimationDuration)->SetEase(FadeEase))
        ->Join(Tween::FadeTo(_content, 1, ShowAnimationDuration)->SetEase(ScaleEase, ScaleFactor))
        ->Join(Tween::ScaleTo(_content, 1, ShowAnimationDuration)->SetEase(ScaleEase, ScaleFactor));
}

void JexoPopupAnimation::PlayHide(Action hideLogic, Action onComplete) {
    EndRunning();
    // Start keeps this as the owed callback, so a hide that is cut short by a new show still runs
    // its hide logic and restores the looks before the show begins.
    auto hidden = [me = Ref(this), hideLogic = std::move(hideLogic), onComplete = std::move(onComplete)] {
        // The hide logic comes before Rest, or the panel would be back at full opacity before it
        // was hidden.
        Call(hideLogic);
        if (me) me->Rest();
        Call(onComplete);
    };
    Start(hidden)
        ->Append(Tween::FadeTo(_back, 0, HideAnimationDuration)->SetEase(HideEase))
        ->Join(Tween::FadeTo(_content, 0, HideAnimationDuration)->SetEase(HideEase))
        ->Join(Tween::ScaleTo(_content, Vec3{StartScale, StartScale, 1}, HideAnimationDuration)->SetEase(HideEase));
}

}  // namespace vellicor::ui
