/*
 * Merges the server's leaderboard rows with games it hasn't counted yet, and ranks the result. Of
 * wraps the rows and numbers them, UpdatePendingScores adds local games to a row, and Sort orders
 * the rows by the merged values and numbers them again. The Create functions and the time
 * conversion turn other parts of a reply into the types that the model uses.
 */
#include "liveops/tournaments/records/LeaderboardData.h"

#include <algorithm>
#include <limits>
#include <tuple>

namespace vellicor::tournaments {

bool LeaderboardUserData::UpdatePendingScores(const SavedGameResults& gameResults) {
    const std::pair before(_pendingScore, _pendingTime);
    for (const auto& entry : gameResults) {
        if (!entry || !entry->IsValid()) continue;
        const TournamentsRequestGameData& game = entry->Result.GameInfo;
        // With 500 on the server, games of 450, 520 and 510 leave 520 pending with its own time,
        // as each game is compared with the best so far.
        if (IsMaxLeaderboard() && game.Score <= GetActualScore()) continue;
        _pendingScore = IsMaxLeaderboard() ? game.Score : _pendingScore + game.Score;
        _pendingTime = game.Time;
    }
    return before != std::pair(_pendingScore, _pendingTime);
}

int32_t LeaderboardUserData::GetActualScore() const {
    const int64_t score =
        IsMaxLeaderboard() ? std::max<int64_t>(_response->Ms, _pendingScore) : _response->Ts + _pendingScore;
    // The sum is made in 64 bits and capped, so a large total stays at 2147483647 and doesn't wrap
    // to a negative number.
    return static_cast<int32_t>(std::min<int64_t>(score, std::numeric_limits<int32_t>::max()));
}

int64_t LeaderboardUserData::GetActualTime() const {
    return std::max(IsMaxLeaderboard() ? _response->Mt : _response->Tt, _pendingTime);
}

LeaderboardData LeaderboardData::Of(LeaderboardType type, const LeaderboardRows& rows) {
    LeaderboardData board{type};
    for (const auto& row : rows) board.data.push_back(std::make_shared<LeaderboardUserData>(row, type));
    board.FillCorrectPos();
    return board;
}

void LeaderboardData::Sort() {
    std::ranges::sort(data, {}, [](const auto& row) {
        const int64_t score = row->GetActualScore();
        // The negated score puts 90 before 70. Rows with zero points ignore their time, and the
        // old Pos settles ties because this sort isn't stable, so Pos must be filled beforehand.
        return std::tuple(-score, score == 0 ? 0 : row->GetActualTime(), row->Pos);
    });
    FillCorrectPos();
}

void LeaderboardData::FillCorrectPos() {
    int32_t pos = 0;
    for (const auto& row : data) row->Pos = pos++;
}

TrophyInfo TrophyInfo::Create(const TournamentsResponseTournamentTrophyData& trophy) {
    return {ParseTrophyType(trophy.Medal), trophy.MaxPlace, trophy.AwardResourceId};
}

AchievementInfo AchievementInfo::Create(const TournamentsResponseTournamentAchievementData& achievement) {
    return {ConvertFromUnixTimestamp(achievement.ClaimedAt), ParseTrophyType(achievement.Medal),
            ParseLeaderboardType(achievement.Type), achievement.Award, achievement.Trophy};
}

DateTime ConvertFromUnixTimestamp(int64_t seconds) {
    // The limits stay one day inside the range, which leaves room for adding the local offset
    // below.
    const int64_t first = DateTime::MinValue().AddDays(1).UnixSeconds();
    const int64_t last = DateTime::MaxValue().AddDays(-1).UnixSeconds();
    const DateTime now = DateTime::UtcNow();
    return DateTime::FromUnixSeconds(std::clamp(seconds, first, last), DateTimeKind::Local) + (now.ToLocalTime() - now);
}

}  // namespace vellicor::tournaments
