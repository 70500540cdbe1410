#include <benchmark/benchmark.h>

#include "bench/Allocations.h"
#include "engine/drawing/Renderer.h"
#include "liveops/events/watersort/game/WaterSortRules.h"
#include "tests/support/Game.h"
#include "tests/support/Sorter.h"

namespace vellicor::bench {
namespace {

// A frame of the water sort screen with ten flasks, one of which is pouring three portions. Every frame is drawn, but
// for the filling of pixels. It should take less than half a millisecond.
void WaterSortPours(benchmark::State& state) {
    using tests::Sorter;
    tests::GamePlayer game({.Scenario = "water-sort-finale"});
    game.DrawEveryFrame();
    game.WaitFor("WaterSortBanner");
    game.Seconds(2);
    game.TapOnceStill("WaterSortBanner");
    Sorter(game).AwaitCalm();

    watersort::WaterSortFlaskBehaviour &from = Sorter::Flask(0), &to = Sorter::Flask(9);
    auto pourAgain = [&] {
        from.Data().Colors = {0, 1, 1, 1};
        to.Data().Colors = {};
        Sorter::View()->Layout->UpdateFlasks();
        from.RemoveColorAnimated(to, -1, watersort::WaterSortRules::MakeMove(from.Data(), to.Data(), 4));
    };
    const uint64_t before = Allocations();
    for (auto _ : state) {
        if (!from.IsSequenceActive()) pourAgain();
        game.Frame();
    }
    state.counters["calls"] = App().GetRenderer().Figures().Calls;
    ReportAllocations(state, before);
}
BENCHMARK(WaterSortPours)->Unit(benchmark::kMillisecond)->Iterations(3000);

}  // namespace
}  // namespace vellicor::bench
