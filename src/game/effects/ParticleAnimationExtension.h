#pragma once

#include "engine/drawing/Particles.h"

namespace vellicor::game {

// Lets the radius in which particles are born change over the system's cycle.
class ParticleAnimationExtension : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<ParticleAnimationExtension, Component>();
        fields("radius", &ParticleAnimationExtension::Radius);
        fields("particle", &ParticleAnimationExtension::_particle);
    }

    ParticleValue Radius{1};

    void OnCreated() override {
        if (!_particle) _particle = Get<Particles>();
    }
    void OnUpdate() override;

private:
    Ref<Particles> _particle;
};

}  // namespace vellicor::game
