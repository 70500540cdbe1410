#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include "bench/Allocations.h"
#include "devtools/menu/PirkController.h"
#include "devtools/menu/ViewData.h"
#include "devtools/menu/widgets/PirkScrollView.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "tests/support/Game.h"

namespace vellicor::bench {
namespace {

using devtools::PirkController;

// The debug menu's log page with 50,000 messages. Every frame is drawn, but for the filling of pixels.
struct FullLog : tests::GamePlayer {
    static constexpr int Messages = 50'000;

    FullLog() : GamePlayer({.Scenario = "debug-menu"}) {
        DrawEveryFrame();
        WaitForScreen("gallery_screen");
        PirkController::ChangeViewData([](devtools::ViewData& data) {
            data.LogsLimit = Messages;
            data.IsLogToFile = false;
            data.CurrentItemFullName = "PirkLog~Logs";
        });
        PirkController::OpenFullView();
        Write(Messages);
        Seconds(2);
    }

    void Write(int count) {
        while (count-- > 0)
            LogInfo(fmt::format("[network] Request {} for the level's pictures was answered in time", ++Written));
    }

    int Written = 0;
};

// A frame of brisk scrolling, in which a row comes about every second frame.
void DebugLogScrolls(benchmark::State& state) {
    FullLog game;
    devtools::PirkScrollView& list = *App().GetScenes().Find<devtools::PirkScrollView>();
    for (auto _ : state) {
        list.Scroll(20);
        game.Frame();
    }
    state.counters["messages"] = list.Count();
    state.counters["rows"] = static_cast<double>(list.GetItems().size());
}
BENCHMARK(DebugLogScrolls)->Unit(benchmark::kMillisecond)->Iterations(3000);

// Twenty messages arrive in each frame and push out the oldest ones, until the whole list was replaced.
void DebugLogOverflows(benchmark::State& state) {
    FullLog game;
    const double before = UsedMegabytes();
    for (auto _ : state) {
        game.Write(20);
        game.Frame();
    }
    state.counters["grown_MB"] = UsedMegabytes() - before;
}
BENCHMARK(DebugLogOverflows)->Unit(benchmark::kMillisecond)->Iterations(3000);

}  // namespace
}  // namespace vellicor::bench
