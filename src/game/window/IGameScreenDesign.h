#pragma once

#include "engine/Object.h"

namespace vellicor::game {

enum class GameWindowType { Default = 0, BigThreeColumnDeckLandscapeOnly = 1 };

// The design of the game screen in force. Without the feature there is one for all devices.
class IGameScreenDesign : public Object {
public:
    virtual GameWindowType GetGameWindowType() { return GameWindowType::Default; }
};

}  // namespace vellicor::game
