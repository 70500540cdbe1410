#pragma once

#include "liveops/tournaments/records/TournamentsMessages.h"
#include "services/MadeUpPlayers.h"

namespace vellicor::services {

using TournamentRow = tournaments::TournamentsResponseTournamentLeaderboardData;

inline constexpr int RivalsOfALeague = 40;

// These add points to a row. Only a game counts for the best score.
void CountPoints(TournamentRow& row, int32_t score, int64_t time);
void CountGame(TournamentRow& row, int32_t score, int64_t time);

// Returns the made-up participants of a league as they stand at a time.
tournaments::LeaderboardRows RivalsAt(uint64_t seed, int64_t firstTime, int64_t openedAt, int64_t time);

}  // namespace vellicor::services
