#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "bench/Allocations.h"
#include "engine/Application.h"
#include "engine/Rectangle.h"
#include "engine/Scenes.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/Image.h"
#include "engine/drawing/Renderer.h"
#include "engine/tween/Tween.h"
#include "tests/support/SteppedTime.h"

namespace vellicor::bench {
namespace {

// An application with an empty canvas. Its frames are drawn, but for the filling of pixels, which is a graphics
// processor's work and would be software's here.
struct Stage {
    std::shared_ptr<tests::SteppedTime> Time = std::make_shared<tests::SteppedTime>();
    Application Game{{.Headless = true, .Time = Time, .Seed = 1}};
    Node* Screen = nullptr;

    Stage() {
        glEnable(GL_RASTERIZER_DISCARD);
        Game.GetScenes().Root()->AddChild("Camera")->Add<Camera>();
        Screen = Game.GetScenes().Root()->AddChild("Canvas");
        Screen->Add<Canvas>();
    }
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
        state.counters["calls"] = Game.GetRenderer().Figures().Calls;
        state.counters["drawn"] = Game.GetRenderer().Figures().Drawables;
    }
};

// A panel of four nodes, spread over the screen.
Node* AddPanel(Node* screen, int number) {
    Node* panel = screen->AddChild("Panel");
    auto* place = panel->Add<Rectangle>();
    panel->Add<Image>();
    place->SetSize({60, 30});
    place->SetAnchoredPosition(
        {static_cast<float>(number % 17) * 60 - 500, static_cast<float>(number / 17) * 30 - 700});
    for (int part = 0; part < 3; ++part) {
        Node* node = panel->AddChild("Part");
        node->Add<Rectangle>();
        node->Add<Image>()->SetColor({0.2f, 0.4f, 0.6f, 1});
        node->GetRectangle()->SetSize({10, 10});
        node->GetRectangle()->SetAnchoredPosition({static_cast<float>(part) * 15 - 15, 0});
    }
    return panel;
}

void StillScreen(benchmark::State& state) {
    Stage stage;
    for (int i = 0; i < 1250; ++i) AddPanel(stage.Screen, i);
    stage.Measure(state);
}
BENCHMARK(StillScreen)->Unit(benchmark::kMillisecond);

void MovingScreen(benchmark::State& state) {
    Stage stage;
    for (int i = 0; i < 500; ++i) {
        Node* panel = AddPanel(stage.Screen, i);
        Tween::AnchoredTo(panel, {static_cast<float>(i % 30) * 20 - 300, 0}, 1)->SetLoops(-1, LoopKind::Yoyo);
    }
    stage.Measure(state);
}
BENCHMARK(MovingScreen)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace vellicor::bench

BENCHMARK_MAIN();
