/*
 * Turns a stored server reply into the board that the screens draw, and keeps that board
 * consistent when the player's score runs ahead of the server. Of() takes the rows in the order
 * received; WithPlayerScore() changes a copy, and Sort() then brings Pos and PlayerRank back in
 * line with the row order.
 */
#include "liveops/events/postcardleaderboards/LeaderboardData.h"

#include "core/extensions/StableSort.h"

namespace vellicor::postcardleaderboards {

LeaderboardData LeaderboardData::Of(const StoredLeaderboard& stored, uint32_t stageGoal) {
    const auto& sent = stored.LeaderboardResponse.Leaderboard;
    // Places count from 1 and rows from 0: Place 3 gives PlayerRank 2, which marks the third row
    // as the player's.
    LeaderboardData board{.PlayerRank = sent.HasPlayer() ? static_cast<int>(sent.Place) - 1 : -1,
                          .AvailableTrophies = stored.LeaderboardResponse.Medals,
                          .SeenPlayerRank = stored.SeenPlayerRank,
                          .SeenPlayerScore = stored.SeenPlayerScore,
                          .Stage = stored.Stage,
                          .StageGoal = stageGoal};
    for (const auto& row : sent.Scores) {
        const int pos = static_cast<int>(board.Data.size());
        board.Data.push_back({.Name = row.Name.empty() ? PlaceholderName : row.Name,
                              .Score = row.Score,
                              .Pos = pos,
                              .IsPlayer = pos == board.PlayerRank,
                              .IsCompleted = row.Score >= stageGoal});
    }
    if (board.AvailableTrophies.empty()) {
        board.AvailableTrophies = GetDefaultTrophyInfos(static_cast<uint32_t>(board.Data.size()));
    }
    return board;
}

std::vector<TrophyInfo> LeaderboardData::GetDefaultTrophyInfos(uint32_t rowCount) {
    using enum MedalSubType;
    return {{Gold, 1}, {Silver, 2}, {Bronze, 3}, {White, rowCount}};
}

LeaderboardData LeaderboardData::WithPlayerScore(uint32_t score) const {
    LeaderboardData board = *this;
    if (!Player() || Player()->Score == score) return board;
    // In 90, 70, 70, 40, 10 the player's 40 raised to 70 moves to the end and sorts back to index
    // 3, behind both other 70s.
    const auto player = board.Data.begin() + PlayerRank;
    player->Score = score;
    player->IsCompleted = score >= StageGoal;
    std::rotate(player, player + 1, board.Data.end());  // from the end, the sort leaves the row behind its equals
    board.Sort();
    return board;
}

void LeaderboardData::Sort() {
    // Widened before the minus, because a uint32_t would wrap and a score of 0 would sort first.
    StableSortBy(Data, [](const LeaderboardUserData& row) { return -int64_t{row.Score}; });
    for (int pos = 0; LeaderboardUserData & row : Data) {
        if (row.IsPlayer) PlayerRank = pos;
        row.Pos = pos++;
    }
}

// Of() gives nameless rows the placeholder name, so they count as empty seats here. A board
// without rows is not fake.
bool LeaderboardData::IsFake() const {
    const auto isEmptySeat = [](const auto& row) { return row.IsPlayer || row.Name == PlaceholderName; };
    return !Data.empty() && std::ranges::all_of(Data, isEmptySeat);
}

}  // namespace vellicor::postcardleaderboards
