/*
 * Measures a frame, or just a layout pass, for a screen of scroll views filled with buttons. The
 * benchmarks share one scene and differ in what they do to it: nothing, a dragging touch, or a row
 * that changes its height. The first two go through `Measure`, the last runs the layout by itself.
 */
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "bench/Allocations.h"
#include "engine/Application.h"
#include "engine/Rectangle.h"
#include "engine/Scenes.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/Image.h"
#include "engine/platform/Window.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Fitters.h"
#include "engine/ui/Layout.h"
#include "engine/ui/LineLayout.h"
#include "engine/ui/ScrollView.h"
#include "tests/support/SteppedTime.h"

namespace vellicor::bench {
namespace {

// A screen full of lists: 20 scroll views of 50 buttons each, all placed by layouts.
struct Lists {
    std::shared_ptr<tests::SteppedTime> Time = std::make_shared<tests::SteppedTime>();
    // `Time` has to stay declared above `Game`: members are initialised in that order, and the
    // clock is handed over here.
    Application Game{{.Headless = true, .Time = Time, .Seed = 1}};
    std::vector<ScrollView*> Views;

    Lists() {
        App().GetWindow().OpenGraphics();
        glEnable(GL_RASTERIZER_DISCARD);
        Game.GetScenes().Root()->AddChild("Camera")->Add<Camera>();
        Node* screen = Game.GetScenes().Root()->AddChild("Canvas");
        screen->Add<Canvas>();
        screen->Add<CanvasScaler>();
        for (int i = 0; i < 20; ++i) Views.push_back(AddList(screen));
    }
    static ScrollView* AddList(Node* screen) {
        Node* node = screen->AddChild("List");
        node->Add<Rectangle>()->SetSizeDelta({300, 300});
        node->Add<Image>();
        auto* view = node->Add<ScrollView>();
        Node* content = node->AddChild("Content");
        content->Add<Rectangle>()->SetSizeDelta({300, 0});
        content->Add<VerticalLayout>();
        // Only the height follows the rows: 50 of 40 units ask for 2000 against the view's 300,
        // which leaves plenty to scroll.
        content->Add<ContentFitter>()->SetFit(Fit::Unconstrained, Fit::Preferred);
        for (int i = 0; i < 50; ++i) {
            Node* button = content->AddChild("Button");
            button->Add<Rectangle>();
            button->Add<Image>();
            button->Add<Button>();
            button->Add<LayoutElement>()->SetPreferredHeight(40);
        }
        view->SetContent(content->GetRectangle());
        view->SetDirections(false, true);
        return view;
    }
    void Frame() {
        Time->Pass(1.0 / 60);
        Game.Frame();
    }
    template <class Step>
    void Measure(benchmark::State& state, Step step) {
        // Ten unmeasured rounds keep the allocations of the first frames out of the count. Each
        // step precedes its frame, so the frame comes after the event that was just posted.
        for (int i = 0; i < 10; ++i) step(), Frame();
        uint64_t before = Allocations();
        for (auto _ : state) step(), Frame();
        ReportAllocations(state, before);
    }
};

void StillLists(benchmark::State& state) {
    Lists().Measure(state, [] {});
}
BENCHMARK(StillLists)->Unit(benchmark::kMillisecond);

void DraggedList(benchmark::State& state) {
    Lists lists;
    Vec2 place{500, 1200};
    int step = 0;
    auto post = [&](WindowEvent::Kind kind) {
        lists.Game.GetWindow().Post({.What = kind, .X = place.x, .Y = place.y});
    };
    post(WindowEvent::Kind::TouchDown);
    lists.Measure(state, [&] {
        // The finger turns round every 100 moves and so stays within a band: from 1200 down to 705
        // after 99 moves, then up to 1205 after 199. The warm-up rounds count as moves too.
        place.y += ++step / 100 % 2 ? 5.0f : -5.0f;
        post(WindowEvent::Kind::TouchMoved);
    });
}
BENCHMARK(DraggedList)->Unit(benchmark::kMillisecond);

// A list is placed anew because one of its rows has changed.
void ChangedLayout(benchmark::State& state) {
    Lists lists;
    lists.Frame();
    int step = 0;
    for (auto _ : state) {
        Node* content = lists.Views[0]->Content()->GetNode();
        // Odd steps set 50 and even ones 40, so every pass meets a height that differs from the
        // last.
        content->Child(0)->Get<LayoutElement>()->SetPreferredHeight(++step % 2 ? 50 : 40);
        lists.Game.GetLayout().Run();
    }
}
BENCHMARK(ChangedLayout)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace vellicor::bench
