#pragma once

#include "liveops/events/postcardleaderboards/records/PostcardsLeaderboardsMessages.h"

namespace vellicor::services {

// One player's race through one postcard, against rivals of their own. Its clock starts with the player's first level.
struct StageRace {
    static constexpr uint32_t Rows = 20;
    // No rival finishes faster than this for each picture, so a player who plays right through always wins.
    static constexpr int64_t QuickestPictureSeconds = 3 * 60;

    uint64_t Seed = 0;
    std::string PlayerName;
    uint32_t Goal = 1;      // the levels of the stage
    uint32_t Pictures = 1;  // that it takes to win them, or to earn their keys
    uint32_t Score = 0;
    int64_t Seconds = 0;          // on the race's clock now
    int64_t FinishedSeconds = 0;  // when the score reached the goal

    // Finishers stand in the order of their arrival, so the player's place never changes once it has a medal.
    postcardleaderboards::StageResponse Standings() const;
};

}  // namespace vellicor::services
