#pragma once

#include "engine/Object.h"

namespace vellicor::ui {

// Returns a callback for an animation that owes its end to somebody. The action runs once: when the callback is called,
// or in the next frame if the callback is dropped instead, since the animation has failed or was killed. It does not
// run once the owner is destroyed.
Action Owed(const Object* owner, Action action);

}  // namespace vellicor::ui
