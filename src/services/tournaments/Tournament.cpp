/*
 * Derives a tournament's name, trophies and award ids from its number, and ranks rows on two
 * leaderboards, one by total and one by best score. Sorting a leaderboard gives each of its
 * entries a place, counted from 0. TrophiesWon compares that place with the prize table, and
 * SortRows uses it to rearrange the rows themselves.
 */
#include "services/tournaments/Tournament.h"

#include <algorithm>
#include <array>

#include "core/extensions/ParseWhole.h"
#include "liveops/tournaments/records/LeaderboardData.h"

namespace vellicor::services {

namespace {

using tournaments::LeaderboardType;
using tournaments::TrophyType;

constexpr std::string_view TournamentUuidPrefix = "tournament-";
constexpr std::array TournamentBoards{LeaderboardType::total_score, LeaderboardType::max_score};

struct TournamentPrize {
    TrophyType Medal;
    int32_t MaxPlace;
};
// Best medal first: TrophiesWon takes the first prize that fits, so the places must rise.
constexpr TournamentPrize TournamentPrizes[] = {
    {TrophyType::Gold, 1}, {TrophyType::Silver, 2}, {TrophyType::Bronze, 3}, {TrophyType::Copper, 10}};

// Every trophy is an award of its own. Four themes take turns, and each theme and medal has one range of ids in
// assets/awards/tournaments.json. Within it, the two leaderboards of a tournament lie side by side.
uint32_t TrophyAwardId(Tournament tournament, LeaderboardType board, TrophyType medal) {
    constexpr int64_t FirstId = 2'000'000, RangeSize = 50'000, Themes = 4, Medals = 4;
    // Medals must be numbered from 1 to 4 for this. For tournament 5 and medal 1 the range is 5 %
    // 4 * 4 + 0 = 4.
    const int64_t range = tournament.Number % Themes * Medals + static_cast<int>(medal) - 1;
    // Each tournament takes two neighbouring places. Tournament 5 has 10 and 11, so in range 4 its
    // ids are 2,200,010 for the total and 2,200,011 for the best score. The places start over
    // after 25,000 tournaments.
    const int64_t place = tournament.Number * 2 % RangeSize + (board == LeaderboardType::max_score ? 1 : 0);
    return static_cast<uint32_t>(FirstId + range * RangeSize + place);
}

}  // namespace

std::optional<Tournament> Tournament::Named(std::string_view uuid) {
    // Even the largest uint32_t times the 259,200 seconds of a tournament is about 1.1e15, so the
    // times of any name that parses fit into int64_t.
    uint32_t number = 0;
    if (!uuid.starts_with(TournamentUuidPrefix) || !ParseWhole(uuid.substr(TournamentUuidPrefix.size()), number))
        return std::nullopt;
    return Tournament{number};
}

std::string Tournament::Uuid() const {
    return std::string(TournamentUuidPrefix) + std::to_string(Number);
}

std::shared_ptr<tournaments::TournamentsResponseTournamentInfoData> Tournament::Info() const {
    auto info = std::make_shared<tournaments::TournamentsResponseTournamentInfoData>();
    *info = {.Name = Uuid(), .StartTime = Start(), .EndTime = End(), .HasMaxScore = true, .HasTotalScore = true};
    for (LeaderboardType board : TournamentBoards) {
        for (const auto& [medal, maxPlace] : TournamentPrizes)
            info->Trophies.push_back({TrophyAwardId(*this, board, medal), WordOf(board), WordOf(medal), maxPlace});
    }
    return info;
}

std::vector<tournaments::TournamentsResponseTournamentAchievementData> Tournament::TrophiesWon(
    const tournaments::LeaderboardRows& rows) const {
    std::vector<tournaments::TournamentsResponseTournamentAchievementData> won;
    for (LeaderboardType type : TournamentBoards) {
        auto board = tournaments::LeaderboardData::Of(type, rows);
        board.Sort();
        const auto own = std::ranges::find_if(board.data, [](const auto& row) { return row->IsPlayer(); });
        // A score of 0 wins nothing, however high the row stands among the others.
        if (own == board.data.end() || (*own)->GetActualScore() == 0) continue;
        for (const auto& [medal, maxPlace] : TournamentPrizes) {
            // Pos counts from 0 and maxPlace from 1. Pos 3 is the fourth place: it fails for 1, 2
            // and 3 and passes for 10, which gives copper.
            if ((*own)->Pos >= maxPlace) continue;
            won.push_back({.Trophy = Uuid() + "-" + WordOf(type),
                           .Award = TrophyAwardId(*this, type, medal),
                           .Type = WordOf(type),
                           .Medal = WordOf(medal),
                           .ClaimedAt = End()});
            break;
        }
    }
    return won;
}

void SortRows(tournaments::LeaderboardRows& rows, LeaderboardType type) {
    auto board = tournaments::LeaderboardData::Of(type, rows);
    // Sort reorders board.data, so this copy keeps the old order, in which views[i] belongs to
    // rows[i].
    const auto views = board.data;
    board.Sort();
    tournaments::LeaderboardRows sorted(rows.size());
    // Needs the places to be distinct and to run from 0 to size - 1, so that each slot is filled
    // once. If three rows get the places 2, 0 and 1, the new order is the second, the third, the
    // first.
    for (size_t i = 0; i < rows.size(); ++i) sorted[static_cast<size_t>(views[i]->Pos)] = std::move(rows[i]);
    rows = std::move(sorted);
}

}  // namespace vellicor::services
