/*
 * Builds the table of a race at its present second. The rivals are made from the seed and their
 * games replayed up to that second, then the player joins them, and sorting gives the places.
 * Nothing is kept between calls.
 */
#include "services/leaderboards/StageRace.h"

#include "core/extensions/StableSort.h"
#include "services/MadeUpPlayers.h"

namespace vellicor::services {

namespace {

using postcardleaderboards::MedalSubType;

struct Runner {
    std::string Name;
    uint32_t Score = 0;
    int64_t FinishedSeconds = 0;  // stays 0 below the goal
    bool IsPlayer = false;
};

// The game's small cards show only the second word of a name, which would make "E." of "Lucia E.".
std::string InOneWord(std::string name) {
    std::erase_if(name, [](char letter) { return letter == ' ' || letter == '.'; });
    return name;
}

// Pictures become levels in proportion: 3 games of 8 towards a goal of 12 show 3 * 12 / 8 = 4. A
// rival with 10 pictures to do can't finish before 1800 seconds, so one whose tenth game came at
// 1500 waits at one below the goal until then.
Runner RunnerOf(const MadeUpPlayer& rival, const StageRace& race) {
    uint64_t games = 0;
    int64_t finish = race.Pictures * StageRace::QuickestPictureSeconds;
    rival.Replay(INT64_MIN, 0, race.Seconds, [&](int64_t time, Random&) {
        if (++games == race.Pictures) finish = std::max(finish, time + 1);
    });
    if (games >= race.Pictures && finish <= race.Seconds) return {InOneWord(rival.Name), race.Goal, finish};
    return {InOneWord(rival.Name),
            static_cast<uint32_t>(std::min<uint64_t>(games * race.Goal / race.Pictures, race.Goal - 1))};
}

}  // namespace

postcardleaderboards::StageResponse StageRace::Standings() const {
    using enum MedalSubType;
    const bool hasFinished = Score >= Goal;
    std::vector<Runner> runners;
    for (const MadeUpPlayer& rival : MakeUpPlayers(Seed, Rows - 1)) runners.push_back(RunnerOf(rival, *this));
    // The player comes last, and so stays behind equal scores, as the game expects.
    runners.push_back({PlayerName, Score, hasFinished ? FinishedSeconds : 0, true});
    // The score is widened before the minus, which would wrap around in 32 unsigned bits.
    StableSortBy(runners,
                 [](const Runner& runner) { return std::pair(-int64_t{runner.Score}, runner.FinishedSeconds); });

    postcardleaderboards::StageResponse response{.Medals = {{Gold, 1}, {Silver, 2}, {Bronze, 3}, {White, Rows}}};
    auto& board = response.Leaderboard;
    for (const Runner& runner : runners) {
        board.Scores.push_back({runner.Name, runner.Score});
        // The row is already added, so the size is the place counted from 1.
        if (runner.IsPlayer) board.Place = static_cast<uint32_t>(board.Scores.size());
    }
    // Without a finish there is no medal, and so the service keeps asking for polls.
    if (hasFinished) board.Medal = postcardleaderboards::GetMedalType(response.Medals, board.Place);
    return response;
}

}  // namespace vellicor::services
