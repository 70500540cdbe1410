#include <benchmark/benchmark.h>

#include "core/di/ProjectContext.h"
#include "economy/IapEconomyWrapper.h"
#include "economy/ui/EconomyWindows.h"
#include "economy/ui/header/StoreCurrencyHeader.h"
#include "engine/Application.h"
#include "engine/drawing/Renderer.h"
#include "tests/support/Game.h"
#include "tests/support/LongCatalog.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::bench {

namespace {

// A player with the whole shop before them. Every frame is drawn, but for the filling of pixels.
struct Shopper : tests::GamePlayer {
    Shopper() : GamePlayer({.Scenario = "economy-2"}) {
        DrawEveryFrame();
        WaitForScreen("gallery_screen");
        WaitUntil("the economy's bundle", [] { return Economy().IsResourcesLoaded(); });
        Economy().StartStarterPackOffer();
        Seconds(1);
    }
    static economy::IapEconomyController& Economy() {
        return *ProjectContext::GetInstance<economy::IapEconomyWrapper>()->Controller();
    }
    // As a popup it appears in the same frame; as a tab it would wait for the gallery's fade.
    static void OpenShop() { economy::OpenStorePopup(100, economy::ShopScrollTarget::None); }
};

// From no window to the end of its first frame.
void ShopOpens(benchmark::State& state) {
    Shopper game;
    for (auto _ : state) {
        state.PauseTiming();
        tests::UnloadMenuWindows();
        tests::OpenGallery();
        game.Seconds(1);
        state.ResumeTiming();
        game.OpenShop();
        game.Frame();
        state.PauseTiming();
        game.Seconds(1);
        state.ResumeTiming();
    }
}
BENCHMARK(ShopOpens)->Unit(benchmark::kMillisecond)->Iterations(10);

// A frame of the purchase animation over the shop, with coins, hints and skipits on their way.
void ShopCoinsFly(benchmark::State& state) {
    using enum app::PurchaseItemCurrencyId;
    Shopper game;
    game.OpenShop();
    game.Seconds(1);
    bool isFlying = false;
    for (auto _ : state) {
        if (!std::exchange(isFlying, true)) {
            economy::OpenPurchaseAnimation(*game.Economy().WindowsManager(),
                                           {{Coin, 375, 3375}, {Hint, 1, 13}, {Skipit, 1, 11}}, 2001,
                                           [&] { isFlying = false; });
        }
        game.Frame();
    }
    state.counters["calls"] = App().GetRenderer().Figures().Calls;
    game.WaitUntil("the last landing", [&] { return !isFlying; });
}
BENCHMARK(ShopCoinsFly)->Unit(benchmark::kMillisecond)->Iterations(2000);

// A frame in which a level's coins fly to the header.
void ShopLevelCoinsFly(benchmark::State& state) {
    constexpr int FramesOfFlight = 48;
    Shopper game;
    int frame = 0;
    for (auto _ : state) {
        if (frame++ % FramesOfFlight == 0) game.Economy().GetOrCreateStoreHeader()->PlayWinScreenAnimation(1, 375, 450);
        game.Frame();
    }
}
BENCHMARK(ShopLevelCoinsFly)->Unit(benchmark::kMillisecond)->Iterations(2000);

}  // namespace

}  // namespace vellicor::bench
