#pragma once

#include "engine/Math.h"
#include "engine/Object.h"

namespace vellicor::game {
class GameWindowViewAbObjects;
}

namespace vellicor::variants {

// Celebrates a finished picture with an effect of its own. Without the feature there is none.
class IFinishFx : public Object {
public:
    virtual void PlayAnimation(Vec2 initialLevelSize, game::GameWindowViewAbObjects& abObjects) {}
};

}  // namespace vellicor::variants
