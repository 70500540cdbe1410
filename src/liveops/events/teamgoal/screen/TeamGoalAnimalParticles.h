#pragma once

#include "engine/Node.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/ParticleForceField.h"
#include "engine/drawing/Particles.h"
#include "engine/tween/Sequence.h"

namespace vellicor::teamgoal {

// An effect around the animal, made of all particle systems in its tree. Its root needs a NestedSorting.
class TeamGoalAnimalParticlesBehaviour : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<TeamGoalAnimalParticlesBehaviour, Component>(); }

    virtual void Play();  // activates the effect, and starts it from its beginning
    virtual void Stop();
};

// The effect behind which the animal grows: sparks gather in force fields, and an explosion covers the change.
class TeamGoalTransitionParticlesBehaviour : public TeamGoalAnimalParticlesBehaviour {
public:
    struct DelayedForceField {
        Ref<ParticleForceField> Field;
        float Delay = 0;

        static void Describe(auto& fields) {
            fields.template Class<DelayedForceField>();
            fields("field", &DelayedForceField::Field);
            fields("delay", &DelayedForceField::Delay);
        }
    };

    static void Describe(auto& fields) {
        using Self = TeamGoalTransitionParticlesBehaviour;
        fields.template Class<Self, TeamGoalAnimalParticlesBehaviour>();
        fields("explosion", &Self::_explosion);
        fields("forceFields", &Self::_forceFields);
        fields("animations", &Self::_animations);
    }

    void Play() override;
    void Stop() override;
    void SetExplosionMaxSize(float fractionOfView);

private:
    std::vector<Ref<Particles>> _explosion;
    std::vector<DelayedForceField> _forceFields;
    std::vector<Ref<Animator>> _animations;  // each plays its start clip when the effect is activated
    Sequence::Pointer _sequence;
};

}  // namespace vellicor::teamgoal
