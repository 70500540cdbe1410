#include <benchmark/benchmark.h>

#include "bench/Allocations.h"
#include "engine/Application.h"
#include "engine/Rectangle.h"
#include "engine/Scenes.h"
#include "tests/support/SteppedTime.h"

namespace vellicor::bench {
namespace {

// An application whose frames nobody looks at.
struct Stage {
    std::shared_ptr<tests::SteppedTime> Time = std::make_shared<tests::SteppedTime>();
    Application Game{{.Headless = true, .Time = Time, .Seed = 1}};

    Node* Root() { return Game.GetScenes().Root(); }
    void Frame() {
        Time->Pass(1.0 / 60);
        Game.Frame();
    }
    void Measure(benchmark::State& state) {
        for (int i = 0; i < 10; ++i) Frame();
        uint64_t before = Allocations();
        for (auto _ : state) Frame();
        state.counters["allocations"] =
            benchmark::Counter(static_cast<double>(Allocations() - before), benchmark::Counter::kAvgIterations);
    }
};

void FillWithPanels(Node* root, int count) {
    Node* panel = nullptr;
    for (int i = 0; i < count; ++i) {
        if (i % 20 == 0) panel = root->AddChild("Panel");
        Node* node = i % 20 == 0 ? panel : panel->AddChild("Part");
        node->Add<Rectangle>();
    }
}

void StillScreen(benchmark::State& state) {
    Stage stage;
    FillWithPanels(stage.Root(), 5000);
    stage.Measure(state);
}
BENCHMARK(StillScreen)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace vellicor::bench

BENCHMARK_MAIN();
