#include <benchmark/benchmark.h>

#include "engine/drawing/Renderer.h"
#include "tests/support/Digger.h"
#include "tests/support/Game.h"

namespace vellicor::bench {
namespace {

// A frame of the team goal's screen with its largest field, while the animal's video plays. With the argument 1, cells
// burst and a jewel flies all the time. Every frame is drawn, but for the filling of pixels. The decoder has a thread
// of its own, so waiting for it does not count. A frame should take less than a millisecond.
void TeamGoalScreen(benchmark::State& state) {
    using tests::Digger;
    tests::GamePlayer game({.Scenario = "team-goal-last-field"});
    game.DrawEveryFrame();
    game.WaitFor("TeamGoalBanner");
    game.Seconds(2);
    Digger::RunningEvent()->Data().Bots.clear();
    game.TapOnceStill("TeamGoalBanner");
    Digger(game).AwaitCalm();

    teamgoal::TeamGoalEventScreenFieldBehaviour& field = *Digger::View()->Field;
    const VideoPlayer& video = *Digger::View()->GetInChildren<VideoPlayer>();
    const auto level = Digger::RunningEvent()->Data().Progress;
    const auto findJewelAgain = [&] {
        field.UpdateLevel(*level);
        for (const teamgoal::Cell cell : level->Jewels.at(0).Cells()) field.RemoveCell(cell);
        field.JewelFound(level->Jewels.at(0), false);
    };
    for (auto _ : state) {
        game.Frame();
        state.PauseTiming();
        video.WaitForDecoder();
        if (state.range(0) == 1 && !field.IsAnyJewelAnimationPlayed()) findJewelAgain();
        state.ResumeTiming();
    }
    state.counters["calls"] = App().GetRenderer().Figures().Calls;
}
BENCHMARK(TeamGoalScreen)->Unit(benchmark::kMillisecond)->Arg(0)->Arg(1)->Iterations(1200);

}  // namespace
}  // namespace vellicor::bench
