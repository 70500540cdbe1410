/*
 * Derives rivals and their games from seeds alone. Each player gets a seed of its own, and Replay
 * starts a new generator from it at every call, so a later time repeats the earlier games and adds
 * to them. The order and number of draws are thus part of the result: one draw more changes all
 * that follow. The callback draws from the same generator and must do so in the same way each
 * time.
 */
#include "services/MadeUpPlayers.h"

#include <algorithm>
#include <iterator>

namespace vellicor::services {

namespace {

// Names are drawn by position, so a change to this list renames players of existing seeds.
constexpr const char* RivalNames[] = {
    "Ada",  "Aiko",  "Alba",  "Amara", "Anders", "Anika", "Aria",  "Arjun", "Bea",   "Bruno", "Camila", "Carlos",
    "Chen", "Clara", "Dara",  "Diego", "Elena",  "Elif",  "Emil",  "Enzo",  "Farah", "Felix", "Freya",  "Grace",
    "Hana", "Hugo",  "Ida",   "Imani", "Ines",   "Ivan",  "Jade",  "Jonas", "Julia", "Kai",   "Kenji",  "Kofi",
    "Lars", "Layla", "Lena",  "Leo",   "Lucia",  "Malik", "Marco", "Maya",  "Mei",   "Milo",  "Mina",   "Nadia",
    "Nico", "Noor",  "Nora",  "Olga",  "Omar",   "Oscar", "Pablo", "Petra", "Priya", "Rafa",  "Rosa",   "Ruby",
    "Sami", "Sana",  "Sofia", "Sven",  "Tariq",  "Tess",  "Theo",  "Uma",   "Vera",  "Wren",  "Yara",   "Zoe"};
constexpr const char* RivalNamePrefixes[] = {"Lucky", "Sunny", "Swift", "Cosy", "Clever", "Happy", "Quiet", "Jolly"};
constexpr int RivalNameCount = std::size(RivalNames);

// Three players in five keep the plain name. A number added here has two digits.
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

}  // namespace

void MadeUpPlayer::Replay(int64_t firstTime, int64_t openedAt, int64_t time, const OnGame& onGame) const {
    constexpr int Minute = 60, Hour = 60 * Minute;
    Random chance(Seed);
    // A sitting has up to 1 to 6 games, and the usual pause lasts 18 down to 8 hours. A keenness
    // of 0.5 gives 3 games and 13 hours.
    const int longestSitting = 1 + static_cast<int>(Keenness * 5);
    const int usualPause = static_cast<int>((18 - 10 * Keenness) * Hour);
    int64_t next = std::max(firstTime, openedAt - chance.Range(0, 15 * Minute));
    while (next <= time) {
        for (int games = chance.Range(1, longestSitting + 1); games > 0 && next <= time; --games) {
            onGame(next, chance);
            next += chance.Range(2 * Minute, 7 * Minute);
        }
        // The pause varies evenly around the usual one: 8 hours become 2 to 14.
        next += chance.Range(usualPause / 4, usualPause * 7 / 4);
    }
}

std::vector<MadeUpPlayer> MakeUpPlayers(uint64_t seed, int count) {
    Random chance(seed);
    std::vector<const char*> names(std::begin(RivalNames), std::end(RivalNames));
    std::vector<MadeUpPlayer> players;
    for (int i = 0; i < std::min(count, RivalNameCount); ++i) {
        // Swapping only with later places keeps the names already given out of the draw.
        std::swap(names[i], names[chance.Range(i, RivalNameCount)]);
        // Squaring makes most players lazy: the fifth of ten gets 0.25, and the tenth gets 1.
        const float share = static_cast<float>(i + 1) / static_cast<float>(count);
        players.push_back({DecoratedName(names[i], chance), share * share, chance.Next()});
    }
    return players;
}

std::string PlayerNameOf(uint64_t seed) {
    Random chance(seed);
    const std::string name = RivalNames[chance.Range(0, RivalNameCount)];
    // Four digits set the name apart from the made-up ones, which have two at most.
    return name + std::to_string(chance.Range(1000, 10000));
}

}  // namespace vellicor::services
