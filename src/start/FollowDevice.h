#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::start {

// How the game reacts to what the device reports while it runs.

// Looks for a deep link whenever the game regains the focus. If the device's clock was ahead and has been set right
// meanwhile, the game starts anew.
void FollowFocus(core::ContextBase& context);
// Reports the active screen on every return to the foreground, and the device at every session start.
void FollowAppState(core::ContextBase& context);

}  // namespace vellicor::start
