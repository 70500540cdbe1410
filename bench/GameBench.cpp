#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include <algorithm>

#include "bench/Allocations.h"
#include "bench/ThreadTime.h"
#include "core/di/ProjectContext.h"
#include "engine/drawing/Renderer.h"
#include "levels/flow/ILevelOpener.h"
#include "levels/model/MainModel.h"
#include "tests/support/Game.h"
#include "tests/support/Puzzler.h"

namespace vellicor::bench {
namespace {

int Textures() {
    int count = 0;
    for (GLuint id = 1; id < 1000; ++id) count += glIsTexture(id);
    return count;
}

// The whole game, played by touches. Every frame is drawn, but for the filling of pixels.
class WholeGame : public tests::GamePlayer {
public:
    explicit WholeGame(Setup setup = {}, const char* firstScreen = "game_screen") : GamePlayer(std::move(setup)) {
        DrawEveryFrame();
        WaitForScreen(firstScreen);
    }
    bool Frame() override {
        double start = ThreadMilliseconds();
        bool goesOn = Player::Frame();
        glFlush();  // as presenting to a window does; without it the driver piles up the work of many frames
        SlowestFrame = std::max(SlowestFrame, ThreadMilliseconds() - start);
        MostCalls = std::max(MostCalls, App().GetRenderer().Figures().Calls);
        return goesOn;
    }
    void PlacePieces() { tests::Puzzler(*this).PlayLevel(); }
    void GoToWinScreen() {
        TapOnceStill("Continue");
        WaitForScreen("win_screen");
    }
    void GoToMainScreen() {
        TapOnceStill("Next");
        WaitForScreen("gallery_screen");
    }

    double SlowestFrame = 0;  // milliseconds of the main thread
    int MostCalls = 0;
};

void Measure(benchmark::State& state, WholeGame& game) {
    game.Seconds(4);
    uint64_t before = Allocations();
    for (auto _ : state) game.Frame();
    ReportAllocations(state, before);
    App().GetRenderer().Draw();
    state.counters["calls"] = App().GetRenderer().Figures().Calls;
    state.counters["drawn"] = App().GetRenderer().Figures().Drawables;
}

void GameScreen(benchmark::State& state) {
    WholeGame game;
    Measure(state, game);
}
BENCHMARK(GameScreen)->Unit(benchmark::kMillisecond);

void WinScreen(benchmark::State& state) {
    WholeGame game;
    game.PlacePieces();
    game.GoToWinScreen();
    Measure(state, game);
}
BENCHMARK(WinScreen)->Unit(benchmark::kMillisecond);

void MainScreen(benchmark::State& state) {
    WholeGame game;
    game.PlacePieces();
    game.GoToWinScreen();
    game.GoToMainScreen();
    Measure(state, game);
}
BENCHMARK(MainScreen)->Unit(benchmark::kMillisecond);

// The slowest frame from the gallery until a level's deck has come in: for the first level of a run, which is built in,
// for one that is downloaded, and for the same one from the cache.
void OpenLevelFrames(benchmark::State& state) {
    for (auto _ : state) {
        WholeGame game({.Scenario = "thirty-pictures"}, "gallery_screen");
        auto model = ProjectContext::GetInstance<levels::MainModel>();
        for (auto [name, place] : {std::pair{"built_in_ms", 1}, {"downloaded_ms", 59}, {"cached_ms", 59}}) {
            game.Seconds(4);
            auto level = model->GetLevels().TryGetLevelModelByGeneralIndex(place);
            const double start = ThreadMilliseconds();
            ProjectContext::GetInstance<levels::ILevelOpener>()->OpenGame(level, "gallery_screen");
            game.SlowestFrame = ThreadMilliseconds() - start;
            game.WaitForScreen("game_screen");
            game.Seconds(5);
            state.counters[name] = game.SlowestFrame;
            game.Back();
            game.WaitForScreen("gallery_screen");
        }
    }
}
BENCHMARK(OpenLevelFrames)->Unit(benchmark::kMillisecond)->Iterations(1);

// Ten levels in one go: the slowest frame while pieces are put in place, what the last eight leave in memory, and the
// most calls that any frame was drawn with.
void TenLevels(benchmark::State& state) {
    for (auto _ : state) {
        WholeGame game;
        double slowest = 0, used = 0;
        int textures = 0;
        for (int level = 1; level <= 10; ++level) {
            game.Seconds(2);
            game.SlowestFrame = 0;
            game.PlacePieces();
            slowest = std::max(slowest, game.SlowestFrame);
            game.GoToWinScreen();
            game.GoToMainScreen();
            game.Seconds(2);
            if (level == 2) used = UsedMegabytes(), textures = Textures();
            if (level == 10) break;
            game.Tap("Play");
            game.WaitForScreen("game_screen");
        }
        state.counters["slowest_ms"] = slowest;
        state.counters["left_MB"] = UsedMegabytes() - used;
        state.counters["left_textures"] = Textures() - textures;
        state.counters["calls"] = game.MostCalls;
    }
}
BENCHMARK(TenLevels)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
}  // namespace vellicor::bench
