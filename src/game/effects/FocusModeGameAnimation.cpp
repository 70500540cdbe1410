/*
 * Starts the opening clip, then schedules the particles and, if there is one, the completion
 * callback.
 */
#include "game/effects/FocusModeGameAnimation.h"

#include "engine/tween/Tween.h"

namespace vellicor::game {

void FocusModeGameAnimation::Play(Action onComplete) {
    _animator->SetTrigger("Open");
    auto sparkle = [particles = _particles] {
        if (particles) particles->Play();
    };
    Tween::Call(_particlesDelay, sparkle)->SetLink(GetNode());
    if (!onComplete) return;
    // Waits for the longer of the two times: a delay of 1.5 and a duration of 1 give 1.5 seconds.
    Tween::Call(std::max(_particlesDelay, _animationDuration), std::move(onComplete))->SetLink(GetNode());
}

}  // namespace vellicor::game
