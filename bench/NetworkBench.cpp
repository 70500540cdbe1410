#include <benchmark/benchmark.h>

#include "bench/ThreadTime.h"
#include "core/data/CrcCalculator.h"
#include "core/di/ProjectContext.h"
#include "engine/Clock.h"
#include "net/brolt/ResourcesProvider.h"
#include "services/server/Server.h"
#include "tests/support/Game.h"

namespace vellicor::bench {
namespace {

// From the first of 200 requests to the last answer, in the running game, whose frames follow each other as soon as
// answers are there. The client refills its seven slots once a frame, so at a display's pace the number of frames
// decides how long it takes; the counters show that, and the main thread's own time in one frame.
void SmallRequests(benchmark::State& state) {
    tests::GamePlayer player;
    player.Seconds(8);
    services::Server::Current().Host("bench").Get(
        "/*", [](const services::Request& request) { return services::Reply{.Body = request.Rest}; });
    Ref<net::ENetwork> network = ProjectContext::GetInstance<net::ENetwork>();
    double busy = 0;
    int frames = 0;
    for (auto _ : state) {
        int open = 200;
        for (int i = 0; i < 200; ++i) {
            network->Get(
                {.Url = "http://bench.localhost/" + std::to_string(i), .OnSuccess = [&](const auto&) { --open; }});
        }
        double start = ThreadMilliseconds();
        while (open > 0) {
            player.Frame();
            ++frames;
        }
        busy += ThreadMilliseconds() - start;
    }
    state.counters["main thread ms a frame"] = busy / frames;
    state.counters["seconds at 60 Hz"] = frames / 60.0 / static_cast<double>(state.iterations());
}
BENCHMARK(SmallRequests)->Unit(benchmark::kMillisecond)->UseRealTime();

// From asking for a cached resource of so many kilobytes to having its checked bytes, with the frame that brings them.
void CachedResource(benchmark::State& state) {
    tests::GamePlayer player;
    player.Seconds(8);
    net::Bytes content(static_cast<size_t>(state.range(0)) * 1024, 7);
    auto cache = std::make_shared<net::CacheController>();
    cache->CacheResource("bench", content, {.Crc = CrcCalculator::GetCrc(content)}, [](bool) {});
    player.Frames(2);
    App().GetClock().SetTimeScale(0);  // keeps the check for updates out of the measurement
    Ref<net::ResourcesProvider> resources = ProjectContext::GetInstance<net::ResourcesProvider>();
    for (auto _ : state) {
        bool hasArrived = false;
        resources->GetResourceAsBytesArray("bench", {.OnSuccess = [&](const net::Bytes&) { hasArrived = true; }});
        while (!hasArrived) player.Frame();
    }
}
BENCHMARK(CachedResource)->Arg(4)->Arg(256)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
}  // namespace vellicor::bench
