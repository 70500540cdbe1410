#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/Namespaces.h"
#include "engine/Random.h"

namespace vellicor::services {

// A rival on a leaderboard. Nothing of it is stored: the same seed always replays the same games.
struct MadeUpPlayer {
    using OnGame = std::function<void(int64_t time, Random& chance)>;

    std::string Name;
    float Keenness = 0;  // from 0, a picture or two a day, to 1, about ten
    uint64_t Seed = 0;

    // Replays its games up to `time`, in a few sittings a day. The first ends shortly before its leaderboard opens, as
    // that of the player who opens it does, but not before `firstTime`.
    void Replay(int64_t firstTime, int64_t openedAt, int64_t time, const OnGame& onGame) const;
};

// Returns players of different names, 72 at most. A few of them are keen, and most are not.
std::vector<MadeUpPlayer> MakeUpPlayers(uint64_t seed, int count);

// Returns the name under which others see a real player. It never equals the name of a made-up one.
std::string PlayerNameOf(uint64_t seed);

}  // namespace vellicor::services
