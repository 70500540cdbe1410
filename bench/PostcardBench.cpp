#include <benchmark/benchmark.h>

#include "engine/drawing/Renderer.h"
#include "liveops/events/postcards/screen/StageUi.h"
#include "tests/support/Game.h"
#include "tests/support/PostcardsOnScreen.h"

namespace vellicor::bench {
namespace {

using tests::PostcardsOnScreen;

// The gallery, with a postcard event whose packages are loaded. Every frame is drawn, but for the filling of pixels.
struct PostcardGame : tests::GamePlayer {
    PostcardGame() : GamePlayer({.Scenario = "postcard-keys-rich"}) {
        DrawEveryFrame();
        WaitFor("PostcardBanner");
        Seconds(2);
        Event().Wallet().Set(0);
    }

    static events::StageEvent& Event() { return *PostcardsOnScreen::RunningEvent(); }
    void OpenScreen() {
        postcards::StageUi::Of(Event()).TryOpenEventScreen(Event(), "bench");
        WaitUntil("the screen", [this] { return PostcardsOnScreen::Screen(*this) != nullptr; });
        Frame();
    }
};

// From the request to the first frame of the event's screen. It should take less than 40 ms.
void PostcardScreenOpens(benchmark::State& state) {
    PostcardGame game;
    for (auto _ : state) {
        game.OpenScreen();
        state.PauseTiming();
        PostcardsOnScreen::AwaitCalm(game);
        game.Back();
        game.WaitForScreen("gallery_screen");
        game.Seconds(1);
        state.ResumeTiming();
    }
}
BENCHMARK(PostcardScreenOpens)->Unit(benchmark::kMillisecond)->Iterations(20);

// A frame in which a card of 225 cells slides in or out. It should take less than a millisecond.
void PostcardOfManyCellsTurns(benchmark::State& state) {
    constexpr int Cells = 225, FramesOfTurn = 20;
    PostcardGame game;
    events::StageProgress& progress = game.Event().Progress();
    const int card = static_cast<int>(progress.CurrentStageIndex());
    events::StageBalance balance = progress.Balance();
    auto& levels = balance.Stages[card].Levels;
    while (levels.size() < Cells) levels.push_back({.LevelId = std::to_string(levels.size()), .Unlock = 1});
    progress.ApplyBalance(std::move(balance), true);
    game.OpenScreen();
    PostcardsOnScreen::AwaitCalm(game);

    postcards::PostcardViewer& viewer = *PostcardsOnScreen::Screen(game)->Parts().Viewer;
    int frame = 0;
    for (auto _ : state) {
        if (frame++ % FramesOfTurn == 0)
            viewer.MoveContentToSlideIndex(card + (viewer.SelectedSlideIndex() == card), true);
        game.Frame();
    }
    state.counters["cells"] = static_cast<double>(viewer.StageView(card)->LevelViews().size());
    state.counters["calls"] = App().GetRenderer().Figures().Calls;
}
BENCHMARK(PostcardOfManyCellsTurns)->Unit(benchmark::kMillisecond)->Iterations(2000);

}  // namespace
}  // namespace vellicor::bench
