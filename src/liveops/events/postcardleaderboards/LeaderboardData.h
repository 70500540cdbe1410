#pragma once

#include "liveops/events/postcardleaderboards/records/PostcardsLeaderboardsRecords.h"

namespace vellicor::postcardleaderboards {

struct PlaceAndMedal {
    uint32_t Place = 0;  // 1 is the first
    MedalSubType Medal = MedalSubType::None;

    bool operator==(const PlaceAndMedal&) const = default;
};

struct LeaderboardUserData {
    std::string Name;  // another player chose it, so it must not be drawn as markup
    uint32_t Score = 0;
    int Pos = 0;  // its index among the rows
    bool IsPlayer = false;
    bool IsCompleted = false;  // the score reaches the stage's goal
};

// The leaderboard of one stage, as the screens show it. It is a value: changing a copy leaves the original alone.
struct LeaderboardData {
    std::vector<LeaderboardUserData> Data;  // the best first
    int PlayerRank = -1;                    // the index of the player's row, or -1 if there is none
    std::vector<TrophyInfo> AvailableTrophies;
    int SeenPlayerRank = -1;  // these two are what the player saw last time
    uint32_t SeenPlayerScore = 0;
    uint32_t Stage = 0, StageGoal = 0;

    // Keeps the server's order. Without a table of medals, the default one serves.
    static LeaderboardData Of(const StoredLeaderboard& stored, uint32_t stageGoal);
    static std::vector<TrophyInfo> GetDefaultTrophyInfos(uint32_t rowCount);

    // Returns the board with a score that the server doesn't know yet. The player never overtakes an equal score.
    LeaderboardData WithPlayerScore(uint32_t score) const;
    LeaderboardData WithPlayerScoreOfAtLeast(uint32_t score) const {
        return Player() && Player()->Score < score ? WithPlayerScore(score) : *this;
    }
    void Sort();  // by score; equal ones keep their order

    const LeaderboardUserData* Player() const { return PlayerRank < 0 ? nullptr : &Data[PlayerRank]; }
    MedalSubType MedalAt(int rank) const { return GetMedalType(AvailableTrophies, static_cast<uint32_t>(rank + 1)); }
    bool IsFake() const;  // it is the placeholder, so its place means nothing
};

}  // namespace vellicor::postcardleaderboards
