#pragma once

#include "engine/drawing/SpriteRenderer.h"

namespace vellicor::game {

// A flicker without end, like a flame's.
class FireFadeAnimation : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<FireFadeAnimation, Component>();
        fields("fadeRangeMin", &FireFadeAnimation::_fadeRangeMin);
        fields("fadeRangeMax", &FireFadeAnimation::_fadeRangeMax);
        fields("durationRangeMin", &FireFadeAnimation::_durationRangeMin);
        fields("durationRangeMax", &FireFadeAnimation::_durationRangeMax);
    }

    // Takes the renderer's present opacity as the brightest; only the first time counts.
    void Initialize();
    void Play();
    void Stop();

    void OnCreated() override { Initialize(); }
    void OnDestroyed() override { Stop(); }

private:
    float _fadeRangeMin = 0.5f, _fadeRangeMax = 1;
    float _durationRangeMin = 0.2f, _durationRangeMax = 0.4f;
    Ref<SpriteRenderer> _spriteRenderer;
    float _fadeMin = 0, _fadeMax = 0;
};

}  // namespace vellicor::game
