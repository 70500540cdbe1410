#pragma once

#include "engine/drawing/Particles.h"
#include "engine/tween/Sequence.h"
#include "ui/windows/core/IWindowController.h"

// Small decorative animations of the menus.
namespace vellicor::screens {

// Tells a ParticlesAnimation how this node pulses and rocks.
class ParticleAnimationSettings : public Component {
public:
    struct Settings {
        static void Describe(auto& fields) {
            fields.template Class<Settings>();
            fields("isEnabled", &Settings::IsEnabled);
            fields("interval", &Settings::Interval);
            fields("period", &Settings::Period);
            fields("delayBeforeStart", &Settings::DelayBeforeStart);
            fields("delayBeforeReverse", &Settings::DelayBeforeReverse);
            fields("straightEasing", &Settings::StraightEasing);
            fields("reverseEasing", &Settings::ReverseEasing);
        }

        bool IsEnabled = false;
        Vec2 Interval;  // the value goes to y first, and then to x
        float Period = 0, DelayBeforeStart = 0, DelayBeforeReverse = 0;
        Ease StraightEasing = Ease::InOutSine, ReverseEasing = Ease::InOutSine;

        float HalfPeriod() const { return Period / 2; }
        float DelayBeforeStartReversePart() const { return DelayBeforeStart + HalfPeriod() + DelayBeforeReverse; }
    };

    static void Describe(auto& fields) {
        fields.template Class<ParticleAnimationSettings, Component>();
        fields("scale", &ParticleAnimationSettings::ScaleSettings);
        fields("rotation", &ParticleAnimationSettings::RotationSettings);
    }

    Settings ScaleSettings, RotationSettings;  // rotations are in degrees
};

// Lets decorations pulse and rock on one timeline, forwards and backwards without end.
class ParticlesAnimation : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<ParticlesAnimation, Component>();
        fields("timeMultiplier", &ParticlesAnimation::_timeMultiplier);
        fields("mainSequenceEasing", &ParticlesAnimation::_mainSequenceEasing);
        fields("animationsSettings", &ParticlesAnimation::_animationsSettings);
        fields("playsWhileActive", &ParticlesAnimation::_playsWhileActive);
    }

    void Play();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    float _timeMultiplier = 1;
    Ease _mainSequenceEasing = Ease::InOutSine;
    std::vector<Ref<ParticleAnimationSettings>> _animationsSettings;
    bool _playsWhileActive = false;
    Sequence::Pointer _sequence;
};

// Sizes the confetti of the collections screen by the canvas that it stands in. The last system falls twice as hard.
class CollectionsConfettiStars : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<CollectionsConfettiStars, Component>();
        fields("particleSystems", &CollectionsConfettiStars::_particleSystems);
        fields("particlesReferenceLossyScale", &CollectionsConfettiStars::_particlesReferenceLossyScale);
        fields("scaleFactor", &CollectionsConfettiStars::_scaleFactor);
    }

    void OnCreated() override;

private:
    std::vector<Ref<Particles>> _particleSystems;
    float _particlesReferenceLossyScale = 1720.2f;
    float _scaleFactor = 1;
};

// Changes windows without any motion.
class ScreenCasterEmptyTransition : public Object, public ui::IWindowTransition {
public:
    void Transition(Node*, Node*, Action onComplete) override { Call(onComplete); }
};

}  // namespace vellicor::screens
