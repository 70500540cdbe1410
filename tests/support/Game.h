#pragma once

#include "tests/support/Player.h"

namespace vellicor::tests {

// For Player::Setup::Begin: starts the whole game, as it starts on the desktop.
void BeginGame();

// A player of the whole game.
class GamePlayer : public Player {
public:
    explicit GamePlayer(Setup setup = {});

    void WaitForScreen(const std::string& screenId, int frames = 1200);
    void TapOnceStill(std::string_view pathOrText);  // when it is there and has stopped moving
};

}  // namespace vellicor::tests
