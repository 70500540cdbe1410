/*
 * Flickers a sprite by fading it to a random opacity over a random time; each fade that completes
 * calls Play again for the next one.
 */
#include "game/effects/FireFadeAnimation.h"

#include "engine/Application.h"
#include "engine/Random.h"
#include "engine/tween/Tween.h"

namespace vellicor::game {

void FireFadeAnimation::Initialize() {
    if (_spriteRenderer) return;
    _spriteRenderer = GetNode()->Get<SpriteRenderer>();
    if (!_spriteRenderer) return;
    // Both bounds scale with the alpha found at setup: with 0.8 and the default factors 0.5 and 1,
    // the range is 0.4 to 0.8.
    _fadeMin = _fadeRangeMin * _spriteRenderer->Alpha();
    _fadeMax = _fadeRangeMax * _spriteRenderer->Alpha();
}

void FireFadeAnimation::Play() {
    if (!_spriteRenderer) return;
    Random& random = App().GetRandom();
    Tween::FadeTo(_spriteRenderer, random.Range(_fadeMin, _fadeMax), random.Range(_durationRangeMin, _durationRangeMax))
        ->SetId(GetNode())
        ->SetLink(GetNode())
        ->OnComplete(this, &FireFadeAnimation::Play);
}

void FireFadeAnimation::Stop() {
    Tween::KillAll(GetNode());
}

}  // namespace vellicor::game
