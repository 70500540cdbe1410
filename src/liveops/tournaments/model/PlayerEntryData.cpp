/*
 * Finds the player's row on each board, takes its position as the rank, and adds the movement
 * since the old standing at the same index.
 */
#include "liveops/tournaments/model/PlayerEntryData.h"

#include <algorithm>

namespace vellicor::tournaments {

PlayerEntryData::PlayerEntryData(const std::vector<LeaderboardData>& boards, const PlayerEntryData& oldData) {
    // With fewer old standings than boards, no old rank is used and the changes start at 0.
    const bool isComparable = oldData._standings.size() >= boards.size();
    for (const LeaderboardData& board : boards) {
        const Standing before = isComparable ? oldData.At(Count()) : Standing{};
        Standing& now = _standings.emplace_back(Standing{.RankDelta = 0});
        const auto row = std::ranges::find_if(board.data, &LeaderboardUserData::IsPlayer);
        if (row == board.data.end()) continue;
        now.Score = (*row)->GetActualScore();
        now.Rank = static_cast<int>(row - board.data.begin());
        // Rising from rank 7 to 4 with an earlier change of 2 gives 2 + 7 - 4 = 5.
        if (before.Rank >= 0) now.RankDelta = before.RankDelta + before.Rank - now.Rank;
    }
}

void PlayerEntryData::ResetRanksDelta() {
    for (Standing& standing : _standings) standing.RankDelta = 0;
}

}  // namespace vellicor::tournaments
