#pragma once

#include <optional>

#include "liveops/tournaments/records/TournamentsMessages.h"

namespace vellicor::services {

// One tournament. They follow each other without a gap, and all that describes one follows from its number.
struct Tournament {
    static constexpr int64_t Seconds = 3 * 24 * 3600;

    int64_t Number = 0;

    static Tournament At(int64_t unixSeconds) { return {unixSeconds / Seconds}; }
    static std::optional<Tournament> Named(std::string_view uuid);

    int64_t Start() const { return Number * Seconds; }
    int64_t End() const { return Start() + Seconds; }
    std::string Uuid() const;
    std::shared_ptr<tournaments::TournamentsResponseTournamentInfoData> Info() const;
    // Returns the trophies that the player's row wins among these final rows: at most one on each leaderboard.
    std::vector<tournaments::TournamentsResponseTournamentAchievementData> TrophiesWon(
        const tournaments::LeaderboardRows& rows) const;
};

// Puts rows into the order of a leaderboard, by the rule that the client applies too.
void SortRows(tournaments::LeaderboardRows& rows, tournaments::LeaderboardType type);

}  // namespace vellicor::services
