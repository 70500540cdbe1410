/*
 * Builds the fade sequences for one canvas group or a pair of them. OnCreated sets the starting
 * alpha and input, and each new request kills the running sequence before it builds the next.
 */
#include "screens/common/CanvasGroupAnimations.h"

#include "engine/tween/Sequence.h"

namespace vellicor::screens {

namespace {

void SetInputActiveToCanvasGroup(CanvasGroup& group, bool isActive) {
    group.SetInteractable(isActive);
    group.SetBlocksInput(isActive);
}

}  // namespace

void CanvasGroupFadeInOutAnimation::OnCreated() {
    SetInputActiveToCanvasGroup(*_targetCanvasGroup, true);
    _targetCanvasGroup->SetAlpha(1);
}

// onFadeOut runs at alpha 0, the moment to change the content, and onFadeIn at full alpha. Input
// stays on throughout.
void CanvasGroupFadeInOutAnimation::DoFadeOutIn(Action onFadeOut, Action onFadeIn) {
    SafeKill(_sequence);
    _sequence = Sequence::Make()
                    ->Append(Tween::FadeTo(_targetCanvasGroup, 0, _fadeOutDuration)->SetEase(_hideEasing))
                    ->AppendCallback([onFadeOut = std::move(onFadeOut)] { Call(onFadeOut); })
                    ->Append(Tween::FadeTo(_targetCanvasGroup, 1, _fadeInDuration)->SetEase(_showEasing))
                    ->AppendCallback([onFadeIn = std::move(onFadeIn)] { Call(onFadeIn); })
                    ->SetLink(this);
}

void CanvasGroupSwitchAnimation::OnCreated() {
    SetInputActiveToCanvasGroup(*_main, true);
    _main->SetAlpha(1);
    SetInputActiveToCanvasGroup(*_secondary, false);
    _secondary->SetAlpha(0);
}

void CanvasGroupSwitchAnimation::StartAnimation(const Ref<CanvasGroup>& toShow, const Ref<CanvasGroup>& toHide,
                                                Action endCallback) {
    // Two sequences at once would both drive the same alphas.
    SafeKill(_sequence);
    _sequence = Sequence::Make()
                    ->Append(Tween::FadeTo(toHide, 0, _fadeDuration)->SetEase(_hideEasing))
                    ->AppendCallback([toShow, toHide] {
                        // Input changes hands between the fades. Until then the outgoing group
                        // still takes touches, and the incoming one takes them from the start of
                        // its fade. Switching off first means the two are never active together.
                        SetInputActiveToCanvasGroup(*toHide, false);
                        SetInputActiveToCanvasGroup(*toShow, true);
                    })
                    ->Append(Tween::FadeTo(toShow, 1, _fadeDuration)->SetEase(_showEasing))
                    ->AppendCallback([endCallback = std::move(endCallback)] { Call(endCallback); })
                    ->SetLink(this);
}

}  // namespace vellicor::screens
