#include <benchmark/benchmark.h>

#include <cmath>

#include "bench/Allocations.h"
#include "engine/drawing/Renderer.h"
#include "engine/ui/ScrollView.h"
#include "tests/support/Game.h"

namespace vellicor::bench {
namespace {

// A frame of the world map while it scrolls up and down. Every frame is drawn, but for the filling of pixels. It should
// take less than a millisecond.
void WorldMapScrolls(benchmark::State& state) {
    tests::GamePlayer game({.Scenario = "world-map-underway"});
    game.DrawEveryFrame();
    game.WaitFor("WorldMapBanner");
    game.Seconds(2);
    game.TapOnceStill("WorldMapBanner");
    game.WaitForScreen("ge_screen");
    game.Seconds(1);

    auto* map = game.Find("Map/Scroll")->Get<ScrollView>();
    float phase = 0;
    const uint64_t before = Allocations();
    for (auto _ : state) {
        map->SetVerticalPosition(0.5f + 0.5f * std::cos(phase += 0.02f));
        game.Frame();
    }
    state.counters["calls"] = App().GetRenderer().Figures().Calls;
    ReportAllocations(state, before);
}
BENCHMARK(WorldMapScrolls)->Unit(benchmark::kMillisecond)->Iterations(3000);

}  // namespace
}  // namespace vellicor::bench
