#pragma once

#include "liveops/tournaments/records/TournamentsMessages.h"

namespace vellicor::services {

using TournamentRow = tournaments::TournamentsResponseTournamentLeaderboardData;

inline constexpr int RivalsOfALeague = 40;

// These add points to a row. Only a game counts for the best score.
void CountPoints(TournamentRow& row, int32_t score, int64_t time);
void CountGame(TournamentRow& row, int32_t score, int64_t time);

// Returns the made-up participants of a league as they stand at a time. Nothing of them is stored: each replays the
// same games from the seed, in a few sittings a day. A few of them are keen, and most are not.
tournaments::LeaderboardRows RivalsAt(uint64_t seed, int64_t firstTime, int64_t openedAt, int64_t time);

// Returns the name under which others see a real player. It never equals the name of a rival.
std::string PlayerNameOf(uint64_t seed);

}  // namespace vellicor::services
