#pragma once

namespace vellicor::tests {

// For Player::Setup::Begin: starts the whole game, as it starts on the desktop.
void BeginGame();

}  // namespace vellicor::tests
