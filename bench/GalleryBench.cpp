#include <benchmark/benchmark.h>

#include "bench/Allocations.h"
#include "engine/Scenes.h"
#include "engine/drawing/Renderer.h"
#include "savedata/player/PlayerData.h"
#include "screens/main/list/LibraryScrollController.h"
#include "tests/support/Game.h"
#include "tests/support/LongCatalog.h"

namespace vellicor::bench {

namespace {

constexpr float PointsASecond = 900;

// The gallery of a player who has finished half of 1,000 levels. Every frame is drawn, but for the filling of pixels.
struct LongGallery : tests::GamePlayer {
    LongGallery() : GamePlayer({.Scenario = "five-pictures"}) {
        DrawEveryFrame();
        WaitForScreen("gallery_screen");
        tests::UnloadMenuWindows();
        Ref<tests::LongCatalog> catalog = tests::LongCatalog::Install(0);
        catalog->RemoteLevels = 1000 - catalog->BuiltInLevelsCount();
        ProjectContext::GetInstance<savedata::PlayerData>()->SetCompletedLevelsCount(500);
        tests::OpenGallery();
        Seconds(2);
    }
};

// From no window to the end of its first frame.
void GalleryOpens(benchmark::State& state) {
    LongGallery game;
    for (auto _ : state) {
        state.PauseTiming();
        tests::UnloadMenuWindows();
        game.Seconds(1);
        state.ResumeTiming();
        tests::OpenGallery();
        game.Frame();
    }
}
BENCHMARK(GalleryOpens)->Unit(benchmark::kMillisecond)->Iterations(10);

// A frame of brisk scrolling, in which a row comes every twelve frames, and what the whole way leaves in memory.
void GalleryScrolls(benchmark::State& state) {
    LongGallery game;
    RecyclingList& list = *App().GetScenes().Find<screens::VellicorScroller>();
    auto scroll = [&] {
        list.SetVelocity(PointsASecond);
        game.Frame();
    };
    list.SetScrollPosition(0);
    for (int frame = 0; frame < 300; ++frame) scroll();
    const double used = UsedMegabytes();
    for (auto _ : state) scroll();
    state.counters["left_MB"] = UsedMegabytes() - used;
    state.counters["calls"] = App().GetRenderer().Figures().Calls;
}
BENCHMARK(GalleryScrolls)->Unit(benchmark::kMillisecond)->Iterations(5000);

// The same through the real catalogue, whose previews are not kept: every row brings new textures. The time is that of
// the main thread; the frames wait for the background, which real ones don't.
void GalleryScrollsNewPreviews(benchmark::State& state) {
    tests::GamePlayer game({.Scenario = "thirty-pictures"});
    game.DrawEveryFrame();
    game.WaitForScreen("gallery_screen");
    game.Seconds(2);
    RecyclingList& list = *App().GetScenes().Find<screens::VellicorScroller>();
    int frame = 0;
    auto scroll = [&] {
        constexpr int FramesOneWay = 150;
        list.SetVelocity(frame++ / FramesOneWay % 2 == 0 ? PointsASecond : -PointsASecond);
        game.Frame();
    };
    while (frame < 600) scroll();  // downloads them
    const double used = UsedMegabytes();
    for (auto _ : state) scroll();
    state.counters["left_MB"] = UsedMegabytes() - used;
    state.counters["calls"] = App().GetRenderer().Figures().Calls;
    state.counters["triangles"] = App().GetRenderer().Figures().Triangles;
}
BENCHMARK(GalleryScrollsNewPreviews)->Unit(benchmark::kMillisecond)->Iterations(1500);

}  // namespace

}  // namespace vellicor::bench
