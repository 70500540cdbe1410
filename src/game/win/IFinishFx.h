#pragma once

#include "engine/Math.h"
#include "engine/Object.h"

namespace vellicor::game {

class GameWindowViewAbObjects;

// Celebrates a finished picture with an effect of its own. Without the feature there is none.
class IFinishFx : public Object {
public:
    virtual void PlayAnimation(Vec2 initialLevelSize, GameWindowViewAbObjects& abObjects) {}
};

}  // namespace vellicor::game
