#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

namespace vellicor::engine {

// A round region about its node that pushes the particles of the systems which name it, while it is active. Its numbers
// are in the units of the node's own space, so an effect behaves the same at any scale.
class ParticleForceField : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<ParticleForceField, Component>();
        fields("radius", &ParticleForceField::Radius);
        fields("pull", &ParticleForceField::Pull);
        fields("swirl", &ParticleForceField::Swirl);
        fields("direction", &ParticleForceField::Direction);
        fields("drag", &ParticleForceField::Drag);
    }

    float Radius = 1;
    // These three are accelerations.
    float Pull = 0;   // towards the middle; a negative one blows outwards
    float Swirl = 0;  // about the middle, counterclockwise
    Vec2 Direction;
    float Drag = 0;  // how fast particles lose their speed, as that of Particles

    // Returns a particle's velocity after so many seconds in the field. Place and velocity are in the node's space.
    Vec2 Push(Vec2 place, Vec2 velocity, float seconds) const {
        const float distance = place.Length();
        if (distance > Radius) return velocity;
        const Vec2 outwards = distance > 1e-5f ? place / distance : Vec2{};
        const Vec2 acceleration = Direction - outwards * Pull + Vec2{-outwards.y, outwards.x} * Swirl;
        return (velocity + acceleration * seconds) * std::exp(-std::max(0.0f, Drag) * seconds);
    }
};

}  // namespace vellicor::engine
