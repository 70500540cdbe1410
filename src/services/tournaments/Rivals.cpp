/*
 * Adds scores to leaderboard rows, and fills the rows of a league's made-up players by replaying
 * their games up to a given time.
 */
#include "services/tournaments/Rivals.h"

#include <algorithm>
#include <limits>

namespace vellicor::services {

void CountPoints(TournamentRow& row, int32_t score, int64_t time) {
    if (score <= 0) return;
    // Adding no more than the room that is left stops the total at the largest int32_t instead of
    // overflowing: 5 below it, a score of 8 adds 5.
    row.Ts += std::min(score, std::numeric_limits<int32_t>::max() - row.Ts);
    row.Tt = std::max(row.Tt, time);
}

void CountGame(TournamentRow& row, int32_t score, int64_t time) {
    CountPoints(row, score, time);
    // Equalling the best score isn't enough, so the row keeps the time at which it was first
    // reached.
    if (score <= row.Ms) return;
    row.Ms = score;
    row.Mt = time;
}

tournaments::LeaderboardRows RivalsAt(uint64_t seed, int64_t firstTime, int64_t openedAt, int64_t time) {
    tournaments::LeaderboardRows rows;
    for (const MadeUpPlayer& rival : MakeUpPlayers(seed, RivalsOfALeague)) {
        TournamentRow& row = *rows.emplace_back(std::make_shared<TournamentRow>());
        row.U = rival.Name;
        rival.Replay(firstTime, openedAt, time, [&row](int64_t gameTime, Random& chance) {
            CountGame(row, chance.Range(0, 2) + 2, gameTime);  // a picture is worth two or three stars
        });
    }
    return rows;
}

}  // namespace vellicor::services
