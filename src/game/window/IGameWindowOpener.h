#pragma once

#include "game/window/IGameWindowView.h"

namespace vellicor::game {

// Puts a level on the game screen, in the game's scene. Without one there is no such screen.
class IGameWindowOpener : public Object {
public:
    // False when the screen can't be made; throws when it can't show the level.
    virtual bool Open(const GameWindowSettings& settings) { return false; }
};

}  // namespace vellicor::game
