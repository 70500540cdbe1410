#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "bench/Allocations.h"
#include "engine/Scenes.h"
#include "engine/drawing/Renderer.h"
#include "engine/platform/Window.h"
#include "savedata/player/PlayerData.h"
#include "screens/main/list/LibraryScrollController.h"
#include "tests/support/Game.h"
#include "tests/support/LongCatalog.h"

namespace vellicor::bench {

namespace {

// The gallery of a player who has finished half of 1,000 levels. Every frame is drawn, but for the filling of pixels.
struct LongGallery : tests::GamePlayer {
    LongGallery() : GamePlayer({.Scenario = "five-pictures"}) {
        App().GetRenderer().SetPaused(false);
        App().GetWindow().OpenGraphics();
        glEnable(GL_RASTERIZER_DISCARD);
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
    constexpr float PointsASecond = 900;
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

// From the application's start to the gallery's first frame, without the waits between frames.
void StartToGallery(benchmark::State& state) {
    tests::GamePlayer game({.Scenario = "five-pictures"});
    game.WaitForScreen("gallery_screen");
    ProjectContext::GetInstance<savedata::PlayerData>()->SetCompletedLevelsCount(50);
    int frames = 0;
    for (auto _ : state) {
        state.PauseTiming();
        game.Stop();
        state.ResumeTiming();
        game.Start();
        App().GetRenderer().SetPaused(false);
        App().GetWindow().OpenGraphics();
        glEnable(GL_RASTERIZER_DISCARD);
        for (frames = 1; app::ScreenManager::ActualScreenId() != "gallery_screen"; ++frames) game.Frame();
        game.Frame();
    }
    state.counters["frames"] = frames;
}
BENCHMARK(StartToGallery)->Unit(benchmark::kMillisecond)->Iterations(3)->UseRealTime();

}  // namespace

}  // namespace vellicor::bench
