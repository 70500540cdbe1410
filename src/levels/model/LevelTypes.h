#pragma once

#include <cstdint>

namespace vellicor::levels {

enum class LevelType : uint8_t {
    Progression = 0,  // of the gallery, bonus levels among them
    DC = 1,           // daily challenge
    TodaysGoals = 3,
    EventCore = 4,  // of a live event
    Extra = 5,      // special levels of the extra pieces
    Debug = 6
};

enum class LevelMode : uint8_t {
    Game = 0,
    Win = 1  // a completed picture is shown again
};

enum class LevelSubtype : uint8_t { Normal = 0, Mystery = 2 };

}  // namespace vellicor::levels
