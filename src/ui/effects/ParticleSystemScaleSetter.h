#pragma once

#include "engine/drawing/Particles.h"
#include "ui/effects/RendererMaterialFader.h"

namespace vellicor::ui {

// A value that depends on the camera's size: the straight line through two references.
struct LerpParams {
    static void Describe(auto& fields) {
        fields.template Class<LerpParams>();
        fields("cameraSizeA", &LerpParams::ReferenceCameraSizeA);
        fields("valueA", &LerpParams::ReferenceValueA);
        fields("cameraSizeB", &LerpParams::ReferenceCameraSizeB);
        fields("valueB", &LerpParams::ReferenceValueB);
    }
    float ReferenceCameraSizeA = 0, ReferenceValueA = 1;
    float ReferenceCameraSizeB = 0, ReferenceValueB = 1;

    float Evaluate(float camSize) const;
};

// Makes a particle effect look the same on every screen, by scaling it with the camera's size, and steers all its
// systems together.
class ParticleSystemScaleSetter : public Component {
public:
    struct ParticleSystemLifetimeLerpParams {
        static void Describe(auto& fields) {
            using Self = ParticleSystemLifetimeLerpParams;
            fields.template Class<Self>();
            fields("particles", &Self::ParticleSystem);
            fields("lifetime", &Self::LifetimeLerpParams);
            fields("gravity", &Self::GravityRefValue);
            fields("phoneShapeScale", &Self::PhoneShapeScale);
            fields("tabletShapeScale", &Self::TabletShapeScale);
            fields("fader", &Self::Fader);
        }
        Ref<Particles> ParticleSystem;
        // What is left out stays as the system has it.
        std::optional<LerpParams> LifetimeLerpParams;
        std::optional<float> GravityRefValue;  // at scale 1
        std::optional<Vec3> PhoneShapeScale, TabletShapeScale;
        Ref<RendererMaterialFader> Fader;

        void EvaluateAndSet(float camSize, float scale) const;
    };

    static void Describe(auto& fields) {
        fields.template Class<ParticleSystemScaleSetter, Component>();
        fields("root", &ParticleSystemScaleSetter::_rootTransformForScale);
        fields("scale", &ParticleSystemScaleSetter::_scaleParams);
        fields("systems", &ParticleSystemScaleSetter::_particleSystems);
    }

    void Setup(float cameraSize);
    std::vector<Particles*> ParticleSystems() const;

    // Without `withRestart` a paused system goes on and a playing one is left alone.
    void PlayParticles(bool withRestart);
    void PauseParticles();
    void UnPauseParticles();
    void StopParticles();

private:
    Ref<Node> _rootTransformForScale;
    LerpParams _scaleParams;
    std::vector<ParticleSystemLifetimeLerpParams> _particleSystems;
};

}  // namespace vellicor::ui
