/*
 * Times one stretch inside a played daily level: from the event before a piece is matched to the
 * event of the match. The player is first given a long history and restarted with it, then a level
 * is opened and one piece is placed in each iteration. The two listeners write the clock's
 * readings, and the loop hands their difference to the benchmark.
 */
#include <benchmark/benchmark.h>

#include <chrono>

#include "core/di/ProjectContext.h"
#include "game/events/VellicorGameEvents.h"
#include "liveops/adapters/daily/DailyChallengeWrapper.h"
#include "liveops/daily/data/DailyChallengeDataController.h"
#include "tests/support/Game.h"
#include "tests/support/Puzzler.h"

namespace vellicor::bench {
namespace {

// All that listens to a matched piece of a daily level, with every record that is saved, for a player whose calendar has
// grown to 36 months. It should stay under 2 ms.
void DailyPieceMatched(benchmark::State& state) {
    using Clock = std::chrono::steady_clock;
    tests::GamePlayer player({.Scenario = "thirty-pictures"});
    player.WaitForScreen("gallery_screen");
    const auto wrapper = ProjectContext::GetInstance<adapters::DailyChallengeWrapper>();
    daily::DailyChallengeModuleDataModel veteran = wrapper->Controller->Data();
    // The current month counts too, so 35 months back makes 36.
    veteran.FirstMonthDate = ToUnixTimestamp(DateTime::Today().AddMonths(-35));
    wrapper->Controller->DataController().SetModuleData(veteran);
    player.Restart();
    player.WaitForScreen("gallery_screen");
    player.Seconds(1);
    // Fetched anew, since the wrapper from above belongs to the application before the restart.
    ProjectContext::GetInstance<adapters::DailyChallengeWrapper>()->AppStateSender->RequestLevelStart(
        DateTime::Today(), 0, daily::PlayClickSource::banner, false);
    player.WaitForScreen("game_screen");
    player.Seconds(3);

    const auto events = ProjectContext::GetInstance<game::VellicorGameEvents>();
    Object listener;
    Clock::time_point start, end;
    events->OnPreMatchPiece.AddCall(&listener, [&](game::DraggablePiece*) { start = Clock::now(); });
    events->OnMatchPiece.AddCall(&listener, [&](game::DraggablePiece*) { end = Clock::now(); });
    double longest = 0;
    for (auto _ : state) {
        tests::Puzzler(player).PlacePiece();
        player.Seconds(1);
        const double seconds = std::chrono::duration<double>(end - start).count();
        longest = std::max(longest, seconds);
        // With manual time this alone is the iteration's result; finding and placing the piece and
        // the second of frames after it stay out.
        state.SetIterationTime(seconds);
    }
    state.counters["worst ms"] = longest * 1000;
}
// The count is fixed because each iteration uses up a piece of the level.
BENCHMARK(DailyPieceMatched)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(8);

}  // namespace
}  // namespace vellicor::bench
