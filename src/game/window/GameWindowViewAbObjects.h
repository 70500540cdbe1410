#pragma once

#include <vector>

#include "engine/Component.h"

namespace vellicor::engine {
class Particles;
}

namespace vellicor::game {

// Where variants of the game find places and objects of the game screen.
class GameWindowViewAbObjects : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<GameWindowViewAbObjects, Component>(); }

    // Stars for a piece that has come to its place; they are used again and again.
    Particles* GetFreeStarParticles(Node* parent);
    void ReleaseStarParticles(Particles* particles);

private:
    struct StarParticles {
        Ref<Particles> Effect;
        bool IsFree = false;
    };
    std::vector<StarParticles> _starParticles;
};

}  // namespace vellicor::game
