#pragma once

#include <cstdint>
#include <string>

namespace vellicor::liveops {

// Asks for a level of a live event to be played.
struct EventPlayRequest {
    uint32_t EventType = 0;
    uint32_t EventId = 0;
    std::string LevelId;  // in the catalogue, in decimal
    uint32_t LevelNum = 0;
};

}  // namespace vellicor::liveops
