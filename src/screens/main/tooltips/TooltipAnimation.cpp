/*
 * Plays a tooltip's appearance and its fading out. Both share one tween, so starting either stops
 * the other, and a hide during the showing time cancels the wait.
 */
#include "screens/main/tooltips/TooltipAnimation.h"

#include "engine/tween/Sequence.h"

namespace vellicor::screens {

void TooltipAnimation::Show(Vec2 direction, Action onShown, Action onTimeUp) {
    SafeKill(_animation);
    // Starts behind the end position, so the box moves along the direction: with an end of (0, 0),
    // a direction of (0, 1) and a distance of 20 it starts at (0, -20).
    _box->SetAnchoredPosition(_endPosition - direction * _settings.MoveDistance);
    _canvasGroup->SetAlpha(0);
    _animation =
        Sequence::Make()
            ->Append(Tween::FadeTo(_canvasGroup, 1, _settings.ShowOpacityAnimationDuration)->SetEase(_settings.EaseCurve))
            ->Join(Tween::AnchoredTo(_box, _endPosition, _settings.MoveAnimationDuration)->SetEase(_settings.EaseCurve))
            ->AppendCallback([onShown = std::move(onShown)] { Call(onShown); })
            ->AppendInterval(_settings.ShowingTime)
            ->SetLink(_box)
            ->OnComplete([onTimeUp = std::move(onTimeUp)] { Call(onTimeUp); });
}

void TooltipAnimation::Hide(Action onComplete) {
    SafeKill(_animation);
    _animation = Tween::FadeTo(_canvasGroup, 0, _settings.HideOpacityAnimationDuration)
                     ->SetEase(_settings.EaseCurve)
                     ->SetLink(_box)
                     ->OnComplete([onComplete = std::move(onComplete)] { Call(onComplete); });
}

}  // namespace vellicor::screens
