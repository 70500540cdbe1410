/*
 * Starts and stops whole trees of particle systems. The transition effect adds force fields that a
 * sequence switches on after their delays, and its Stop undoes both.
 */
#include "liveops/events/teamgoal/screen/TeamGoalAnimalParticles.h"

namespace vellicor::teamgoal {

void TeamGoalAnimalParticlesBehaviour::Play() {
    Stop();
    GetNode()->SetActive(true);
    for (Particles* system : GetNode()->GetAllInChildren<Particles>()) system->Play(false);
}

void TeamGoalAnimalParticlesBehaviour::Stop() {
    for (Particles* system : GetNode()->GetAllInChildren<Particles>()) system->StopAndClear(false);
    GetNode()->SetActive(false);
}

void TeamGoalTransitionParticlesBehaviour::Play() {
    // The base Play calls the virtual Stop, so this class's old sequence and force fields are
    // cleared before new ones are scheduled.
    TeamGoalAnimalParticlesBehaviour::Play();
    _sequence = Sequence::Make()->SetLink(this);
    for (const DelayedForceField& force : _forceFields) {
        // Delays count from the start and do not add up: 0.5 and 1.2 fire at 0.5 and 1.2.
        _sequence->InsertCallback(force.Delay, [field = force.Field] { field->SetEnabled(true); });
    }
}

void TeamGoalTransitionParticlesBehaviour::Stop() {
    // Killed first, so that no pending callback switches a field on again.
    SafeKill(_sequence);
    for (const DelayedForceField& force : _forceFields) force.Field->SetEnabled(false);
    for (const Ref<Animator>& animation : _animations) animation->Stop();
    TeamGoalAnimalParticlesBehaviour::Stop();
}

void TeamGoalTransitionParticlesBehaviour::SetExplosionMaxSize(float fractionOfView) {
    for (const Ref<Particles>& system : _explosion) system->MaxViewSize = fractionOfView;
}

}  // namespace vellicor::teamgoal
