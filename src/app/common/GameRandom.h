#pragma once

#include "engine/Application.h"
#include "engine/Random.h"

namespace vellicor::app {

// Chance in the game's own code. All of it comes from the application's one source, so that a seed repeats a run.
struct GameRandom {
    static int Range(int minInclusive, int maxExclusive) { return App().GetRandom().Range(minInclusive, maxExclusive); }
    static float Range(float from, float upTo) { return App().GetRandom().Range(from, upTo); }
};

}  // namespace vellicor::app
