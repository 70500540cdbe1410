/*
 * Fires an animator trigger and plays particles after a delay, with references and timings that
 * are set through Describe.
 */
#pragma once

#include "engine/animation/Animator.h"
#include "engine/drawing/Particles.h"

namespace vellicor::game {

// Opens with a clip, and sparkles a little later.
class FocusModeGameAnimation : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<FocusModeGameAnimation, Component>();
        fields("animator", &FocusModeGameAnimation::_animator);
        fields("particles", &FocusModeGameAnimation::_particles);
        fields("particlesDelay", &FocusModeGameAnimation::_particlesDelay);
        fields("animationDuration", &FocusModeGameAnimation::_animationDuration);
    }

    void Play(Action onComplete);

private:
    Ref<Animator> _animator;
    Ref<Particles> _particles;
    // Both count from the call to Play, so they overlap instead of adding up; the duration is set
    // here and isn't read from the clip.
    float _particlesDelay = 1, _animationDuration = 1;
};

}  // namespace vellicor::game
