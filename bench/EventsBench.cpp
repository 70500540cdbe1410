#include <benchmark/benchmark.h>

#include "bench/Allocations.h"
#include "liveops/events/core/EventsController.h"
#include "liveops/events/core/PublicApi.h"
#include "tests/support/Game.h"

// What the live events cost is the difference between the two runs of each benchmark.

namespace vellicor::bench {

namespace {

// The gallery with this week's events downloaded and running, or with the live events switched off.
struct GalleryWithEvents : tests::GamePlayer {
    explicit GalleryWithEvents(benchmark::State& state) : GamePlayer({.Scenario = "water-sort"}) {
        GetScenario().Configuration["events_core_enabled"] = static_cast<int>(state.range(0));
        // The first start downloads the packages, and the second finds them.
        for (int start = 0; start < 2; ++start) {
            Restart();
            DrawEveryFrame();
            WaitForScreen("gallery_screen");
            Seconds(5);
        }
        const size_t running = events::EventsController::Instance()->PublicApi().Events.GetEventsInfos().size();
        if (state.range(0) == 1 && running == 0) state.SkipWithError("no event is running");
    }
};

void EventsInAStillGallery(benchmark::State& state) {
    GalleryWithEvents game(state);
    const uint64_t before = Allocations();
    for (auto _ : state) game.Frame();
    ReportAllocations(state, before);
}
BENCHMARK(EventsInAStillGallery)->ArgName("events")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->Iterations(3600);

// From a new application to the gallery's first frame.
void EventsAtTheStart(benchmark::State& state) {
    GalleryWithEvents game(state);
    for (auto _ : state) {
        state.PauseTiming();
        game.Stop();
        state.ResumeTiming();
        game.Start();
        game.DrawEveryFrame();
        game.WaitForScreen("gallery_screen");
        game.Frame();
    }
}
BENCHMARK(EventsAtTheStart)->ArgName("events")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->Iterations(10);

}  // namespace

}  // namespace vellicor::bench
