#include <benchmark/benchmark.h>
#include <spawn.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <string>
#include <string_view>

#include "desktop/Heap.h"
#include "engine/Application.h"
#include "engine/drawing/TextureLoader.h"
#include "tests/touring/EverydayPlayer.h"

namespace vellicor::bench {
namespace {

constexpr const char* StartOption = "--start-to-gallery";

// The process that is measured. It stops itself after the gallery's first frame, so that its teardown isn't counted.
[[noreturn]] void RunUntilGallery(const char* storedData) {
    // Its files go into the parent's temporary folder, which the parent removes.
    setenv("TMPDIR", std::filesystem::path(storedData).parent_path().c_str(), 1);
    auto* game = new tests::GamePlayer({.Scenario = "long-played", .StoredData = storedData});
    game->DrawEveryFrame();
    game->WaitForScreen("gallery_screen");
    do game->Frame();  // the screen shows no frame before its textures are there
    while (App().Shared<engine::TextureLoader>().IsBusy());
    std::raise(SIGSTOP);
    std::_Exit(0);
}

double Milliseconds(timeval time) {
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_usec) * 1e-3;
}

// From a new process to the gallery's first frame, with everything on and without the waits between frames. It includes
// loading the graphics driver and touching memory for the first time. The counter sums up all its threads.
void StartToGallery(benchmark::State& state) {
    // The first days bring the tutorials and download what the events need.
    tests::Tour game({.Scenario = "long-played"});
    for (int start = 0; start < 3; ++start) {
        game.Restart();
        tests::EverydayPlayer(game).GoToGallery();
    }
    game.Stop();
    std::string program = "/proc/self/exe", option = StartOption, storedData = game.DataFolder();
    char* const arguments[] = {program.data(), option.data(), storedData.data(), nullptr};
    double busy = 0;
    for (auto _ : state) {
        pid_t child = 0;
        int status = 0;
        rusage usage{};
        const auto start = std::chrono::steady_clock::now();
        if (posix_spawn(&child, program.c_str(), nullptr, nullptr, arguments, environ) != 0 ||
            waitpid(child, &status, WUNTRACED) != child || !WIFSTOPPED(status)) {
            return state.SkipWithError("the game did not reach the gallery");
        }
        state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
        kill(child, SIGKILL);
        wait4(child, &status, 0, &usage);
        busy += Milliseconds(usage.ru_utime) + Milliseconds(usage.ru_stime);
    }
    state.counters["process_cpu_ms"] = benchmark::Counter(busy, benchmark::Counter::kAvgIterations);
}
BENCHMARK(StartToGallery)->Unit(benchmark::kMillisecond)->Iterations(5)->UseManualTime();

}  // namespace
}  // namespace vellicor::bench

int main(int count, char** words) {
    using namespace vellicor;
    desktop::PrepareHeap();
    if (count == 3 && std::string_view(words[1]) == bench::StartOption) bench::RunUntilGallery(words[2]);
    benchmark::Initialize(&count, words);
    if (benchmark::ReportUnrecognizedArguments(count, words)) return 1;
    const size_t run = benchmark::RunSpecifiedBenchmarks();
    benchmark::Shutdown();
    return run == 0;  // the filter fits none
}
