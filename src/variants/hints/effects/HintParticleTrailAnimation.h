#pragma once

#include "engine/Component.h"
#include "engine/tween/Sequence.h"

namespace vellicor::engine {
class Template;
}
namespace vellicor::game {
class IGameWindowView;
}

namespace vellicor::variants {

// A spark that flies to a point, circles it twice, leaves along the tangent and destroys itself.
class HintParticleTrailAnimation : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<HintParticleTrailAnimation, Component>(); }

    // Creates the spark on the screen's hint button. Returns null if there is no template or no such button.
    static HintParticleTrailAnimation* CreateAtHintButton(const Template* particle, game::IGameWindowView& view);

    // Starts from where the spark is. A flight that is still under way ends without its callbacks.
    void Play(Vec3 orbitCenter, Action onComplete, Action onOrbitComplete = {});
    void Kill() { SafeKill(std::exchange(_flight, nullptr)); }

private:
    Sequence::Pointer _flight;
};

}  // namespace vellicor::variants
