#pragma once

#include "engine/drawing/Particles.h"

namespace vellicor::game {

// Lets the radius in which particles are born change over the system's cycle.
class ParticleAnimationExtension : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<ParticleAnimationExtension, Component>();
        fields("radius", &ParticleAnimationExtension::_radius);
        fields("particle", &ParticleAnimationExtension::_particle);
    }

    void OnCreated() override {
        if (!_particle) _particle = Get<Particles>();
    }
    void OnUpdate() override;

private:
    ParticleValue _radius{1};
    Ref<Particles> _particle;
};

}  // namespace vellicor::game
