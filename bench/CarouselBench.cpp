/*
 * Measures the frames of a banner carousel that is kept in motion by an endless tween. A made-up
 * provider supplies the banners, the real controller builds them from the game's templates, and a
 * simulated player draws the frames. The setup and one full round of scrolling come before the
 * allocation count is read, so neither is part of the result.
 */
#include <benchmark/benchmark.h>

#include "bench/Allocations.h"
#include "core/time/ETime.h"
#include "engine/assets/Assets.h"
#include "engine/drawing/Renderer.h"
#include "tests/support/Player.h"
#include "tests/support/Presentation.h"
#include "ui/banners/ClientBannersController.h"
#include "ui/banners/JexoBannerHolder.h"
#include "ui/banners/TimerJexoBannerView.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::bench {
namespace {

struct TenTimerBanners : Object, ui::banners::IBannersProvider {
    std::vector<ui::banners::BannerCreationData> GetVisibleBanners() override {
        std::vector<ui::banners::BannerCreationData> banners;
        for (uint32_t i = 1; i <= 10; ++i) {
            // The ends are staggered: banner 1 has 100,000 seconds left, about 28 hours, and
            // banner 10 has 1,000,000.
            auto end = static_cast<uint32_t>(ETime::UtcNow().UnixSeconds()) + i * 100'000;
            banners.push_back({std::make_shared<ui::banners::JexoBannerTimerData>(true, JexoId(i), i, end),
                               [] { return App().GetAssets().Get<Template>("ui/banners/timer"); }});
        }
        return banners;
    }
};

// A frame of a carousel of ten banners that scrolls from end to end and back, about as fast as after a swipe.
void ScrollingCarousel(benchmark::State& state) {
    tests::Player player({.Begin = [] { tests::BeginPresentation(); }});
    player.DrawEveryFrame();
    Node* screen = tests::AddWindows("ui/Popup")->GetNode();
    player.Frames(2);
    Assets& assets = App().GetAssets();
    auto* carousel =
        assets.Get<Template>("ui/banners/carousel")->Instantiate<ui::banners::ClientBannersController>(screen);
    auto provider = std::make_shared<TenTimerBanners>();
    carousel->Initialize(
        {{provider}, std::make_shared<ui::banners::BannerHolderFactory>(assets.Get<Template>("ui/banners/holder"))});
    carousel->OnScreenShown();
    carousel->ShowBanners();
    ScrollView* view = carousel->ScrollController->ScrollRect();
    // The position goes from 0 to 1 in two seconds and back in the next two, without end. The link
    // ties the tween to the view, which the lambda holds as a bare pointer.
    Tween::Value(0, 1, 2, [view](float position) { view->SetHorizontalPosition(position); })
        ->SetLoops(-1, LoopKind::Yoyo)
        ->SetLink(view);
    // Four seconds are one way there and back, so the whole carousel has been scrolled through
    // once before the count begins.
    player.Seconds(4);

    uint64_t before = Allocations();
    for (auto _ : state) player.Frame();
    state.counters["calls"] = App().GetRenderer().Figures().Calls;
    ReportAllocations(state, before);
}
BENCHMARK(ScrollingCarousel)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace vellicor::bench
