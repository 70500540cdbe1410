#pragma once

#include "liveops/tournaments/records/LeaderboardData.h"

namespace vellicor::tournaments {

// Where the player stands on each leaderboard. Every query returns -1 for an index that is no leaderboard's.
class PlayerEntryData {
public:
    PlayerEntryData() = default;
    // The changes of rank add up over the earlier standings until they are reset.
    PlayerEntryData(const std::vector<LeaderboardData>& boards, const PlayerEntryData& oldData);

    int Count() const { return static_cast<int>(_standings.size()); }
    int GetScore(int index) const { return At(index).Score; }
    int GetRank(int index) const { return At(index).Rank; }            // from 0; -1 if the leaderboard lacks the player
    int GetRankDelta(int index) const { return At(index).RankDelta; }  // positive is upwards
    void ResetRanksDelta();

private:
    struct Standing {
        int Score = -1, Rank = -1, RankDelta = -1;
    };
    Standing At(int index) const { return index >= 0 && index < Count() ? _standings[index] : Standing{}; }

    std::vector<Standing> _standings;
};

}  // namespace vellicor::tournaments
