/*
 * Times the loading of one level from disk in a headless application, again and again. Each
 * iteration opens the bundle, builds the level and asks for its textures; clearing up happens
 * while the timer is paused.
 */
#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/Application.h"
#include "engine/Node.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Texture.h"
#include "game/board/InstallBoard.h"
#include "tests/support/SteppedTime.h"

namespace vellicor::bench {
namespace {

// From the bundle's file to the level object on stage, with its textures on the graphics card.
void OpenLevel(benchmark::State& state) {
    ApplicationOptions options{.Headless = true, .Time = std::make_shared<tests::SteppedTime>(), .Seed = 1};
    // Starting from the program's own path, the assets are found whatever the working directory
    // is. The options must be complete before `game` is built from them.
    options.AssetsFolder = std::filesystem::canonical("/proc/self/exe").parent_path() / "../assets";
    Application game(options);
    game::InstallBoardClasses();
    for (auto _ : state) {
        std::shared_ptr<Bundle> bundle = game.GetAssets().Open(options.AssetsFolder + "/levels/0/1/level.bundle");
        Node* level = bundle->First<Template>()->Instantiate();
        for (const std::string& name : bundle->Names<Texture>())
            benchmark::DoNotOptimize(bundle->Get<Texture>(name)->Id());
        state.PauseTiming();
        // The level goes before the bundle that it was made from, and a frame follows before the
        // timer resumes.
        level->DestroyNow();
        bundle->Unload(true);
        game.Frame();
        state.ResumeTiming();
    }
}
BENCHMARK(OpenLevel)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace vellicor::bench
