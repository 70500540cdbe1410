/*
 * Measures the engine's own cost for a frame, with scenes built in code instead of the game's
 * screens. Each benchmark makes a stage, fills its canvas and steps it frame by frame with a clock
 * that is moved by hand. Two of them share one measuring routine that also reports allocations and
 * draw figures; the other two have their own loops, because they change the scene in every
 * iteration.
 */
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "bench/Allocations.h"
#include "engine/Application.h"
#include "engine/Rectangle.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/Image.h"
#include "engine/drawing/Renderer.h"
#include "engine/platform/Window.h"
#include "engine/text/Text.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/LineLayout.h"
#include "tests/support/Player.h"
#include "tests/support/SteppedTime.h"

namespace vellicor::bench {
namespace {

// An application with an empty canvas. Its frames are drawn, but for the filling of pixels, which is a graphics
// processor's work and would be software's here.
struct Stage {
    // Has to stay above the application: members are initialized in the order of their
    // declaration, and the application is given this clock.
    std::shared_ptr<tests::SteppedTime> Time = std::make_shared<tests::SteppedTime>();
    Application Game{{.Headless = true, .AssetsFolder = tests::Player::BuiltAssets(), .Time = Time, .Seed = 1}};
    Node* Screen = nullptr;

    Stage() {
        App().GetWindow().OpenGraphics();
        // Primitives are dropped after the vertex stage, while the calls and their vertices still
        // go through the driver. It needs the graphics context that the line above opens.
        glEnable(GL_RASTERIZER_DISCARD);
        Game.GetScenes().Root()->AddChild("Camera")->Add<Camera>();
        Screen = Game.GetScenes().Root()->AddChild("Canvas");
        Screen->Add<Canvas>();
    }
    void Frame() {
        // Each frame is a sixtieth of a second for the game, however long it really takes, so
        // tweens move equally far on every machine.
        Time->Pass(1.0 / 60);
        Game.Frame();
    }
    void Measure(benchmark::State& state) {
        for (int i = 0; i < 60; ++i) Frame();  // shaders are compiled in the first ones
        uint64_t before = Allocations();
        for (auto _ : state) Frame();
        ReportAllocations(state, before);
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
    // Panels fill rows of 17 columns. Number 18 is in column 1 of row 1, at x = 60 - 500 = -440
    // and y = 30 - 700 = -670.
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

// 1,250 panels make 5,000 nodes, and the benchmark changes none of them between frames.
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
        // Panels start in different places but share 30 targets at height 0, from x = -300 to 280.
        // They reach them after a second and then turn back, so every panel is given a move that
        // lasts through the measurement.
        Tween::AnchoredTo(panel, {static_cast<float>(i % 30) * 20 - 300, 0}, 1)->SetLoops(-1, LoopKind::Yoyo);
    }
    stage.Measure(state);
}
BENCHMARK(MovingScreen)->Unit(benchmark::kMillisecond);

// A list of 40 rows, each with a picture, two texts and a button: 200 nodes and the list itself.
std::shared_ptr<Template> MakeWindow() {
    std::shared_ptr<Node> window = Node::Make("Window");
    window->Add<Rectangle>()->SetSize({350, 700});
    auto* list = window->Add<VerticalLayout>();
    list->SetSpacing(4);
    auto font = App().GetAssets().Get<Font>("Quicksand-Bold");
    auto sprite = App().GetAssets().Get<Sprite>("icons/star");
    auto part = [](Node* parent, const char* name, Vec2 place, Vec2 size) {
        Node* node = parent->AddChild(name);
        node->Add<Rectangle>()->SetSize(size);
        node->GetRectangle()->SetAnchoredPosition(place);
        return node;
    };
    for (int i = 0; i < 40; ++i) {
        // No place is given, as the layout sets the rows. With 16 for each and gaps of 4 they need
        // 40 * 16 + 39 * 4 = 796, more than the window's height of 700.
        Node* row = part(window.get(), "Row", {}, {350, 16});
        row->Add<Image>();
        part(row, "Icon", {-160, 0}, {14, 14})->Add<Image>()->SetSprite(sprite);
        for (const char* name : {"Title", "Price"}) {
            auto* text = part(row, name, {name[0] == 'T' ? -50.0f : 60.0f, 0}, {100, 14})->Add<Text>();
            text->SetFont(font);
            text->SetFontSize(12);
            // The number makes the texts of each row differ from those of the others.
            text->SetText("Good morning " + std::to_string(i));
        }
        Node* button = part(row, "Buy", {140, 0}, {40, 14});
        button->Add<Image>();
        button->Add<Button>();
    }
    return std::make_shared<Template>(window);
}

// From the call to the end of the frame that shows it.
void OpenWindow(benchmark::State& state) {
    Stage stage;
    std::shared_ptr<Template> window = MakeWindow();
    // One window is opened and thrown away first, so that work done just once for its template,
    // font or sprite isn't charged to the first iteration.
    window->Instantiate(stage.Screen)->Destroy();
    stage.Frame();
    for (auto _ : state) {
        Node* opened = window->Instantiate(stage.Screen);
        stage.Frame();
        // Closing the window, with the frame that follows, isn't timed. It still has to happen in
        // each iteration, or the windows would pile up and every opening would be measured on a
        // fuller screen.
        state.PauseTiming();
        opened->Destroy();
        stage.Frame();
        state.ResumeTiming();
    }
}
BENCHMARK(OpenWindow)->Unit(benchmark::kMillisecond);

// One node changes its place among its siblings, so that the order of drawing is found anew.
void ReorderedScreen(benchmark::State& state) {
    Stage stage;
    for (int i = 0; i < 500; ++i) AddPanel(stage.Screen, i);
    for (int i = 0; i < 10; ++i) stage.Frame();
    for (auto _ : state) {
        // The first panel goes behind the other 499 in the list, so each iteration moves a
        // different one, and after 500 the order is the same as at the start.
        stage.Screen->Child(0)->SetAsLastSibling();
        stage.Frame();
    }
}
BENCHMARK(ReorderedScreen)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace vellicor::bench
