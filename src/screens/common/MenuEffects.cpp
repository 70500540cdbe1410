/*
 * Builds the looping timeline of pulsing and rocking decorations, and scales confetti to its
 * surroundings. Play gathers the scale and rotation settings of all listed nodes into one
 * sequence, so they share its easing, speed and loop.
 */
#include "screens/common/MenuEffects.h"

namespace vellicor::screens {

namespace {

void InsertThereAndBack(Sequence& sequence, const ParticleAnimationSettings::Settings& settings,
                        const std::function<Tween::Pointer(float value, float seconds)>& tweenTo) {
    if (!settings.IsEnabled) return;
    // With a period of 2, a start delay of 0.5 and a reverse delay of 0.25, the value moves to y
    // from 0.5 to 1.5 and to x from 1.75 to 2.75.
    sequence.Insert(settings.DelayBeforeStart,
                    tweenTo(settings.Interval.y, settings.HalfPeriod())->SetEase(settings.StraightEasing));
    sequence.Insert(settings.DelayBeforeStartReversePart(),
                    tweenTo(settings.Interval.x, settings.HalfPeriod())->SetEase(settings.ReverseEasing));
}

}  // namespace

void ParticlesAnimation::Play() {
    SafeKill(_sequence);
    _sequence = Sequence::Make();
    for (const Ref<ParticleAnimationSettings>& settings : _animationsSettings) {
        Node* node = settings->GetNode();
        InsertThereAndBack(*_sequence, settings->ScaleSettings,
                           [node](float scale, float seconds) { return Tween::ScaleTo(node, scale, seconds); });
        InsertThereAndBack(*_sequence, settings->RotationSettings, [node](float degrees, float seconds) {
            return Tween::RotateTo(node, Vec3(0, 0, degrees), seconds);
        });
    }
    // Every second loop runs backwards, so the timeline has no jump where it repeats.
    _sequence->SetLoops(-1, LoopKind::Yoyo)->SetEase(_mainSequenceEasing)->SetTimeScale(_timeMultiplier)->SetLink(this);
}

void ParticlesAnimation::OnEnabled() {
    if (_playsWhileActive) Play();
}

void ParticlesAnimation::OnDisabled() {
    if (_playsWhileActive) SafeKill(std::exchange(_sequence, nullptr));
}

void CollectionsConfettiStars::OnCreated() {
    if (_particleSystems.empty()) return;
    const Node& first = *_particleSystems.front()->GetNode();
    // Read before the loop, which overwrites the first system's scale. With a factor and local
    // scale of 1, a world scale of 860.1 gives 0.5.
    const float scale = _scaleFactor * first.WorldScale().x * first.Scale().x / _particlesReferenceLossyScale;
    for (const Ref<Particles>& system : _particleSystems) {
        system->GetNode()->SetScale(scale);
        system->Gravity = scale;
    }
    // Must follow the loop, which sets this gravity too.
    _particleSystems.back()->Gravity = 2 * scale;
}

}  // namespace vellicor::screens
