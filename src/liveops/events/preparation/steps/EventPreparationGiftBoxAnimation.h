#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/drawing/Image.h"
#include "engine/tween/Sequence.h"
#include "liveops/events/preparation/field/ParticleEffects.h"

namespace vellicor::preparation {

// The gift of a step. A copy of it leaps into the scene and bursts there.
class EventPreparationGiftBoxAnimation : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventPreparationGiftBoxAnimation, Component>();
        fields("graphics", &EventPreparationGiftBoxAnimation::_graphics);
    }

    // Shows it at rest in the place of a gift, which may be this one.
    void Reset(const EventPreparationGiftBoxAnimation& giftBox);
    Sequence::Pointer GetSequence(const Node& target, const Ref<EventPreparationComplexParticleSystem>& burst);

    void OnCreated() override;

private:
    std::vector<Ref<Graphic>> _graphics;
    std::vector<float> _initialAlphas;
};

// A glow that fades in, and then pulses for as long as it is enabled.
class EventPreparationItemShine : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventPreparationItemShine, Component>();
        fields("image", &EventPreparationItemShine::_image);
        fields("pulsationDuration", &EventPreparationItemShine::_pulsationDuration);
        fields("pulsationAlpha", &EventPreparationItemShine::_pulsationAlpha);
    }

    void OnEnabled() override;
    void OnDisabled() override { SafeKill(_tween); }

private:
    Ref<Image> _image;
    float _pulsationDuration = 1, _pulsationAlpha = 0.5f;
    Tween::Pointer _tween;
};

}  // namespace vellicor::preparation
