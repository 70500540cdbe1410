/*
 * Fades an image up and down once, with particles, and keeps the running sequence so that it can
 * be stopped.
 */
#pragma once

#include "engine/drawing/Image.h"
#include "engine/drawing/Particles.h"

namespace vellicor::engine {
class Sequence;
}

namespace vellicor::game {

// A flash with particles over the finished picture. Initialize and play it right after it was made.
class RewardAnimationFlashFX : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<RewardAnimationFlashFX, Component>();
        fields("delay", &RewardAnimationFlashFX::_delay);
        fields("alpha", &RewardAnimationFlashFX::_alpha);
        fields("duration", &RewardAnimationFlashFX::_duration);
        fields("particleSystem", &RewardAnimationFlashFX::_particleSystem);
        fields("image", &RewardAnimationFlashFX::_image);
    }

    // Has to come before OnStarted, which computes the particle scale from this size.
    void Initialize(Vec2 initialLevelSize);
    void PlayFlashFxAnimation();

    void OnStarted() override;
    void OnDestroyed() override;

private:
    // The duration counts for each direction: with these defaults the image starts to brighten at
    // 0.8 seconds, peaks at 1.8 and is dark again at 2.8.
    float _delay = 0.8f, _alpha = 0.2f, _duration = 1;
    Ref<Particles> _particleSystem;
    Ref<Image> _image;
    std::shared_ptr<Sequence> _sequence;
    Vec2 _initialLevelSize;
};

}  // namespace vellicor::game
