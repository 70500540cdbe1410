#pragma once

#include <cstdint>
#include <string>

#include "engine/Math.h"
#include "engine/Namespaces.h"

namespace vellicor::events {

// Which levels count for an event.
enum class EventLevelMode : int32_t {
    Self = 0,  // those of its own levels package
    Any = 1,   // those of the main game
    Universal = 2,
    ScorePoints = 3,  // those of the main game, by their score
};

// Asks the game to play a level of a live event. The game hands it back with everything it reports about that level.
struct EventPlayRequest {
    uint32_t EventType = 0;
    uint32_t EventId = 0;
    std::string LevelId;    // in the catalogue, in decimal
    uint32_t LevelNum = 0;  // within the event, counted from 1
    std::string EventAnalyticsId;
    uint32_t Segment = 0;
    EventLevelMode LevelMode = EventLevelMode::Self;
    uint32_t Difficulty = 0;
    float Progress = 0;  // of the item that the level advances
    Area PlayButton;     // on the screen
    // What the game's analytics call the level, such as "postcard" and "postcard_4". Both may be empty.
    std::string AnalyticsMode, AnalyticsNum;

    bool UseAnyLevel() const { return LevelMode == EventLevelMode::Any; }
};

}  // namespace vellicor::events
