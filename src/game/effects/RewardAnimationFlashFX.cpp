/*
 * Plays a flash: after a delay the particles start, and the image fades up to a set alpha and back
 * to 0. Initialize hides the image and keeps the level size, from which OnStarted scales the
 * particles.
 */
#include "game/effects/RewardAnimationFlashFX.h"

#include "engine/Log.h"
#include "engine/tween/Sequence.h"

namespace vellicor::game {

namespace {
constexpr float UsualLevelWidth = 2048, ScaleForUsualLevel = 15.5f;
}

void RewardAnimationFlashFX::Initialize(Vec2 initialLevelSize) {
    _initialLevelSize = initialLevelSize;
    _image->SetAlpha(0);
    _image->SetEnabled(false);
}

void RewardAnimationFlashFX::PlayFlashFxAnimation() {
    // A repeated call starts over instead of running two sequences on one image.
    SafeKill(_sequence);
    _sequence = Sequence::Make()->AppendInterval(_delay);
    _sequence->AppendCallback([particles = _particleSystem] {
        if (particles) particles->Play();
    });
    _sequence->Append(Tween::FadeTo(_image, _alpha, _duration))
        ->Append(Tween::FadeTo(_image, 0, _duration))
        ->SetLink(GetNode())
        ->OnComplete(this, [this] {
            _image->SetEnabled(false);
            _sequence = nullptr;
        });
}

void RewardAnimationFlashFX::OnStarted() {
    if (!_particleSystem) {
        LogError("_particleSystem is null");
        return;
    }
    // A level 1024 wide gives 1024 / 2048 * 15.5 = 7.75.
    const float scale = _initialLevelSize.x / UsualLevelWidth * ScaleForUsualLevel;
    _particleSystem->GetNode()->SetScale({scale, scale, 1});
    _image->SetEnabled(true);
    _image->SetAlpha(0);
}

void RewardAnimationFlashFX::OnDestroyed() {
    SafeKill(_sequence);
}

}  // namespace vellicor::game
