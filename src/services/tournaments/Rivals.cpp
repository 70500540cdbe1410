#include "services/tournaments/Rivals.h"

#include <algorithm>
#include <iterator>
#include <limits>

#include "engine/Random.h"

namespace vellicor::services {

namespace {

constexpr const char* RivalNames[] = {
    "Ada",  "Aiko",  "Alba",  "Amara", "Anders", "Anika", "Aria",  "Arjun", "Bea",   "Bruno", "Camila", "Carlos",
    "Chen", "Clara", "Dara",  "Diego", "Elena",  "Elif",  "Emil",  "Enzo",  "Farah", "Felix", "Freya",  "Grace",
    "Hana", "Hugo",  "Ida",   "Imani", "Ines",   "Ivan",  "Jade",  "Jonas", "Julia", "Kai",   "Kenji",  "Kofi",
    "Lars", "Layla", "Lena",  "Leo",   "Lucia",  "Malik", "Marco", "Maya",  "Mei",   "Milo",  "Mina",   "Nadia",
    "Nico", "Noor",  "Nora",  "Olga",  "Omar",   "Oscar", "Pablo", "Petra", "Priya", "Rafa",  "Rosa",   "Ruby",
    "Sami", "Sana",  "Sofia", "Sven",  "Tariq",  "Tess",  "Theo",  "Uma",   "Vera",  "Wren",  "Yara",   "Zoe"};
constexpr const char* RivalNamePrefixes[] = {"Lucky", "Sunny", "Swift", "Cosy", "Clever", "Happy", "Quiet", "Jolly"};
constexpr int RivalNameCount = std::size(RivalNames);
static_assert(RivalNameCount >= RivalsOfALeague);

std::string DecoratedName(const std::string& name, Random& chance) {
    switch (chance.Range(0, 5)) {
        case 0:
            return name + std::to_string(chance.Range(10, 100));
        case 1:
            return name + " " + static_cast<char>('A' + chance.Range(0, 26)) + ".";
        case 2:
            return RivalNamePrefixes[chance.Next() % std::size(RivalNamePrefixes)] + name;
        default:
            return name;
    }
}

// Keenness goes from 0, a picture or two a day, to 1, about ten. A picture is worth two or three stars.
void ReplayRival(TournamentRow& row, Random chance, float keenness, int64_t firstTime, int64_t openedAt, int64_t time) {
    constexpr int Minute = 60, Hour = 60 * Minute;
    const int longestSitting = 1 + static_cast<int>(keenness * 5);
    const int usualPause = static_cast<int>((18 - 10 * keenness) * Hour);
    // Their first games end shortly before the league opens, as those of the player who opens it do.
    int64_t next = std::max(firstTime, openedAt - chance.Range(0, 15 * Minute));
    while (next <= time) {
        for (int games = chance.Range(1, longestSitting + 1); games > 0 && next <= time; --games) {
            CountGame(row, chance.Range(0, 2) + 2, next);
            next += chance.Range(2 * Minute, 7 * Minute);
        }
        next += chance.Range(usualPause / 4, usualPause * 7 / 4);
    }
}

}  // namespace

void CountPoints(TournamentRow& row, int32_t score, int64_t time) {
    if (score <= 0) return;
    row.Ts += std::min(score, std::numeric_limits<int32_t>::max() - row.Ts);
    row.Tt = std::max(row.Tt, time);
}

void CountGame(TournamentRow& row, int32_t score, int64_t time) {
    CountPoints(row, score, time);
    if (score <= row.Ms) return;
    row.Ms = score;
    row.Mt = time;
}

tournaments::LeaderboardRows RivalsAt(uint64_t seed, int64_t firstTime, int64_t openedAt, int64_t time) {
    Random chance(seed);
    std::vector<const char*> names(std::begin(RivalNames), std::end(RivalNames));
    tournaments::LeaderboardRows rows;
    for (int i = 0; i < RivalsOfALeague; ++i) {
        std::swap(names[i], names[chance.Range(i, RivalNameCount)]);
        auto row = std::make_shared<TournamentRow>();
        row->U = DecoratedName(names[i], chance);
        const float share = static_cast<float>(i + 1) / RivalsOfALeague;
        ReplayRival(*row, Random(chance.Next()), share * share, firstTime, openedAt, time);
        rows.push_back(std::move(row));
    }
    return rows;
}

std::string PlayerNameOf(uint64_t seed) {
    Random chance(seed);
    const std::string name = RivalNames[chance.Range(0, RivalNameCount)];
    return name + std::to_string(chance.Range(1000, 10000));
}

}  // namespace vellicor::services
