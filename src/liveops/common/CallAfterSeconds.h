#pragma once

#include <cstdint>

#include "engine/Event.h"
#include "engine/Routine.h"

namespace vellicor::liveops {

// Runs the action after seconds of real time, whatever the scene and the game's time scale.
RoutineHandle CallAfterSeconds(int64_t seconds, Action action);

}  // namespace vellicor::liveops
