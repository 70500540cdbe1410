#include <benchmark/benchmark.h>

#include "engine/Scenes.h"
#include "engine/drawing/Renderer.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/awards/ui/AwardsTabsViewer.h"
#include "tests/support/Game.h"
#include "tests/support/LongCatalog.h"

namespace vellicor::bench {

namespace {

// A player with 500 trophies, on the only tab. Every frame is drawn, but for the filling of pixels.
struct LongShelf : tests::GamePlayer {
    LongShelf() : GamePlayer({.Scenario = "five-pictures"}) {
        DrawEveryFrame();
        WaitForScreen("gallery_screen");
        std::vector<awards::ClaimAwardModel> claims;
        for (uint32_t i = 0; i < 500; ++i) {
            claims.push_back({.AwardId = 2000000 + i,
                              .AdditionalParams = {{1, 100 * (i % 5)}, {2, i + 1}},
                              .ReceivedTime = awards::AwardTimeNow() - i * 3 * 24 * 3600});
        }
        awards::AwardsManager& manager = *ProjectContext::GetInstance<awards::AwardsManager>();
        manager.SetOptions(awards::ActiveOptions::Events);
        manager.ClaimAwards(claims, true);
        manager.UpdateAwardsCatalogForced();
        Seconds(2);
    }
    static void Open() { ProjectContext::GetInstance<app::ScreenManager>()->LoadAwards(); }
};

// From no window to the end of its first frame.
void ShelfOpens(benchmark::State& state) {
    LongShelf game;
    for (auto _ : state) {
        state.PauseTiming();
        tests::UnloadMenuWindows();
        tests::OpenGallery();
        game.Seconds(1);
        state.ResumeTiming();
        game.Open();
        game.Frame();
        state.PauseTiming();
        game.Seconds(1);
        state.ResumeTiming();
    }
}
BENCHMARK(ShelfOpens)->Unit(benchmark::kMillisecond)->Iterations(10);

// A frame of brisk scrolling, in which a row comes every fourteen frames.
void ShelfScrolls(benchmark::State& state) {
    LongShelf game;
    if (state.range(0) == 1) {
        game.Open();  // a popup, so the gallery is still drawn below it
    } else {
        game.TapOnceStill("Tabs/Me");
        game.TapOnceStill("Your cups and medals");
    }
    game.Seconds(1);
    RecyclingList& list = App().GetScenes().Find<awards::AwardsTabsViewerBase>()->CurrentTab().Scroller();
    for (auto _ : state) {
        list.SetVelocity(900);
        game.Frame();
    }
    state.counters["calls"] = App().GetRenderer().Figures().Calls;
    state.counters["triangles"] = App().GetRenderer().Figures().Triangles;
}
BENCHMARK(ShelfScrolls)->ArgName("own_window")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->Iterations(2000);

}  // namespace

}  // namespace vellicor::bench
