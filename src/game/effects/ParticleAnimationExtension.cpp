/*
 * Sets the shape radius of a playing system on each update, from the elapsed part of its duration
 * and a random number.
 */
#include "game/effects/ParticleAnimationExtension.h"

#include "engine/Application.h"
#include "engine/Random.h"

namespace vellicor::game {

void ParticleAnimationExtension::OnUpdate() {
    if (!_particle || !_particle->IsPlaying() || _particle->Duration <= 0) return;
    // At 1.5 seconds of a duration of 2, this is 0.75.
    const float time = _particle->PlaybackTime() / _particle->Duration;
    _particle->ShapeRadius = Radius.At(time, App().GetRandom().Range(0.0f, 1.0f));
}

}  // namespace vellicor::game
