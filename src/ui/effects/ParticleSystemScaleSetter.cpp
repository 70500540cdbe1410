/*
 * Fits a group of particle systems to the camera's size and plays, pauses and stops them together
 * with their faders. Setup derives one scale for the root node and hands it to each entry, which
 * also sets its own lifetime, gravity and shape. The play methods walk the same entries, whose
 * ParticleSystem must be set, while the fader is optional.
 */
#include "ui/effects/ParticleSystemScaleSetter.h"

#include "core/screen/ScreenUtils.h"

namespace vellicor::ui {

namespace {

// Leaves a curve or the lower end of a range as it is.
void SetConstant(ParticleValue& value, float constant) {
    if (value.Mode == ParticleValue::Kind::Constant) value.Min = constant;
    value.Max = constant;
}

}  // namespace

float LerpParams::Evaluate(float camSize) const {
    float span = ReferenceCameraSizeB - ReferenceCameraSizeA;
    // With sizes 5 and 10 and values 1 and 2, a camera of 7.5 gives 1.5. Equal sizes, as in the
    // defaults, would divide by zero, so the first value stands.
    return span == 0 ? ReferenceValueA
                     : Lerp(ReferenceValueA, ReferenceValueB, (camSize - ReferenceCameraSizeA) / span);
}

void ParticleSystemScaleSetter::ParticleSystemLifetimeLerpParams::EvaluateAndSet(float camSize, float scale) const {
    if (LifetimeLerpParams) SetConstant(ParticleSystem->Lifetime, LifetimeLerpParams->Evaluate(camSize));
    // Computed from the reference and not from the current gravity, so repeated calls of Setup
    // don't add up.
    if (GravityRefValue) SetConstant(ParticleSystem->Gravity, *GravityRefValue * scale);
    // A missing scale for this kind of device leaves the shape alone; the other device's scale is
    // not used instead.
    const std::optional<Vec3>& shapeScale = ScreenUtils::IsTablet() ? TabletShapeScale : PhoneShapeScale;
    if (shapeScale) ParticleSystem->ShapeScale = *shapeScale;
}

void ParticleSystemScaleSetter::Setup(float cameraSize) {
    float scale = _scaleParams.Evaluate(cameraSize);
    _rootTransformForScale->SetScale(scale);
    for (const auto& entry : _particleSystems) entry.EvaluateAndSet(cameraSize, scale);
}

std::vector<Particles*> ParticleSystemScaleSetter::ParticleSystems() const {
    std::vector<Particles*> systems;
    for (const auto& entry : _particleSystems) systems.push_back(entry.ParticleSystem.Get());
    return systems;
}

void ParticleSystemScaleSetter::PlayParticles(bool withRestart) {
    for (const auto& entry : _particleSystems) {
        Particles& system = *entry.ParticleSystem;
        if (withRestart) system.StopAndClear();
        if (system.IsPlaying()) continue;
        // Has to be read before Play: it decides whether the fade goes on from where it stood or
        // begins again.
        bool goesOn = system.IsPaused();
        system.Play();
        if (entry.Fader) goesOn ? entry.Fader->UnPauseFadeAnimation() : entry.Fader->RestartFadeAnimation();
    }
}

void ParticleSystemScaleSetter::PauseParticles() {
    for (const auto& entry : _particleSystems) {
        entry.ParticleSystem->Pause();
        if (entry.Fader) entry.Fader->PauseFadeAnimation();
    }
}

void ParticleSystemScaleSetter::UnPauseParticles() {
    for (const auto& entry : _particleSystems) {
        // Unlike PlayParticles, this does not start a system that was never paused.
        if (!entry.ParticleSystem->IsPaused() || !entry.ParticleSystem->IsAlive()) continue;
        entry.ParticleSystem->Play();
        if (entry.Fader) entry.Fader->UnPauseFadeAnimation();
    }
}

void ParticleSystemScaleSetter::StopParticles() {
    for (const auto& entry : _particleSystems) {
        if (entry.ParticleSystem->IsStopped()) continue;
        entry.ParticleSystem->StopAndClear();
        if (entry.Fader) entry.Fader->StopFadeAnimation();
    }
}

}  // namespace vellicor::ui
