#pragma once

#include "host/DesktopHost.h"
#include "tests/support/Player.h"

namespace vellicor::tests {

// Gives the window of the whole game the focus again. The game starts anew if it asks for that.
inline void ComeBack(Player& player) {
    player.SetFocus(true);
    if (host::DesktopHost::Running().IsRestartRequested()) player.Restart();
}

}  // namespace vellicor::tests
