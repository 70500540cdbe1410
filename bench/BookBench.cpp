#include <benchmark/benchmark.h>

#include "bench/Allocations.h"
#include "engine/drawing/Renderer.h"
#include "liveops/events/bookstory/screen/EventsBookStoryScreenView.h"
#include "tests/support/Game.h"

namespace vellicor::bench {
namespace {

// A frame of the story book while a leaf turns, back and forth between a page with its story and one with its covers.
// Every frame is drawn, but for the filling of pixels. It should take less than a millisecond.
void BookPageTurns(benchmark::State& state) {
    tests::GamePlayer game({.Scenario = "book-story-chapter"});
    game.DrawEveryFrame();
    game.WaitFor("BookStoryBanner");
    game.Seconds(2);
    game.TapOnceStill("BookStoryBanner");
    const Ref view = game.WaitFor("Book/Pages")->GetInParents<bookstory::EventsBookStoryScreenView>();
    game.Seconds(1);

    bool goesBack = false;
    const uint64_t before = Allocations();
    for (auto _ : state) {
        if (view->IsAtRest()) (goesBack = !goesBack) ? view->FlipToLeft(false) : view->FlipToRight(false);
        game.Frame();
    }
    state.counters["calls"] = App().GetRenderer().Figures().Calls;
    ReportAllocations(state, before);
}
BENCHMARK(BookPageTurns)->Unit(benchmark::kMillisecond)->Iterations(3000);

}  // namespace
}  // namespace vellicor::bench
