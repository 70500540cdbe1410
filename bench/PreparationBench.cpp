#include <benchmark/benchmark.h>

#include "engine/Application.h"
#include "engine/drawing/Renderer.h"
#include "liveops/events/preparation/field/ItemChangesAnimation.h"
#include "tests/support/Decorator.h"
#include "tests/support/Game.h"

namespace vellicor::bench {
namespace {

// A frame of the preparation's screen with a garden that is all but complete. With the argument 1, four of its items
// appear again and again, with their sparkles. Every frame is drawn, but for the filling of pixels. A frame should take
// less than a millisecond.
void DecoratedField(benchmark::State& state) {
    tests::GamePlayer game({.Scenario = "preparation-finale"});
    game.DrawEveryFrame();
    game.WaitFor("PreparationBanner");
    game.Seconds(2);
    game.TapOnceStill("PreparationBanner");
    preparation::EventPreparationScreenView& screen = tests::Decorator::AwaitCalm(game);

    Tween::Pointer change;
    for (auto _ : state) {
        if (state.range(0) == 1 && !(change && change->IsActive())) {
            change = AnimateItemChanges({.ShowItemIds = {2, 6, 17, 21}}, *screen.ItemsContainer,
                                        *screen.ParticleSystemsContainer, screen.SelectedItemMaterial);
        }
        game.Frame();
    }
    state.counters["calls"] = App().GetRenderer().Figures().Calls;
}
BENCHMARK(DecoratedField)->Unit(benchmark::kMillisecond)->Arg(0)->Arg(1)->Iterations(1200);

}  // namespace
}  // namespace vellicor::bench
