/*
 * Drives the water sort screen by touches while reading the flasks' state straight from the open
 * view. Solve waits for calm, asks the solver for the moves and hands them one by one to Pour,
 * which waits until the flasks are free, taps both and checks that something moved. Flask and the
 * methods built on it need an open screen, which AwaitCalm waits for.
 */
#include "tests/support/Sorter.h"

#include "core/di/ProjectContext.h"
#include "engine/Scenes.h"
#include "liveops/events/kit/ui/EventTypeUi.h"
#include "liveops/events/watersort/WaterSortController.h"
#include "liveops/events/watersort/game/WaterSortSolver.h"
#include "liveops/events/watersort/screen/WaterSortEventScreenController.h"

namespace vellicor::tests {

std::shared_ptr<watersort::WaterSortEvent> Sorter::RunningEvent() {
    auto* type = watersort::WaterSortController::Instance();
    if (!type) return nullptr;
    for (const auto& event : type->Events()) {
        if (event->IsActive() && event->IsCanShowFullUi()) return event;
    }
    return nullptr;
}

watersort::WaterSortEventScreenView* Sorter::View() {
    return App().GetScenes().Find<watersort::WaterSortEventScreenView>();
}

watersort::WaterSortFlaskBehaviour& Sorter::Flask(size_t index) {
    return *Ref(View())->Layout->Flasks().at(index);
}

void Sorter::AwaitCalm() {
    constexpr int LongestCelebration = 1200;
    auto isCalm = [] {
        if (!View()) return false;
        auto* windows = watersort::WaterSortController::Instance()->Core().Ui->GetWindowsManager();
        // The cast gives null while another window is on top, so the wait goes on until that one
        // is gone.
        auto* screen = dynamic_cast<watersort::WaterSortEventScreenController*>(windows->GetTop());
        return screen && screen->IsSubscribed() && !screen->IsAnyAnimationPlayed();
    };
    _player.WaitUntil("the flasks at rest", isCalm, LongestCelebration);
}

void Sorter::Tap(size_t flask) {
    _player.Tap(_player.Bounds(Flask(flask).GetNode()).Center());
}

void Sorter::Pour(size_t from, size_t to) {
    // A flask that is pouring covers its neighbours.
    auto isFree = [from] {
        // A completed flask may still be in its sequence; that does not hold up the next pour.
        return !Flask(from).IsFilling() && std::ranges::none_of(View()->Layout->Flasks(), [](const auto& flask) {
            return flask->IsSequenceActive() && !flask->Data().IsCompleted;
        });
    };
    _player.WaitUntil("the flasks to be free", isFree);
    const size_t before = Flask(from).Data().Colors.size();
    Tap(from);
    Tap(to);
    // The data has to change with the second tap, before the animation ends, so an unchanged count
    // means that the pour was refused.
    if (Flask(from).Data().Colors.size() == before) {
        throw std::runtime_error("flask " + std::to_string(from) + " did not pour into " + std::to_string(to));
    }
}

void Sorter::Solve(size_t pours) {
    AwaitCalm();
    const auto& level = View()->Layout->Data();
    // The moves are found once, before the first pour, so they fit only while nothing else pours.
    // Of 12 moves with pours at 5, the first 5 are made.
    const auto solution = watersort::Solve(level.Flasks, level.FlasksCapacity);
    if (!solution) throw std::runtime_error("the level can't be solved from here");
    for (size_t i = 0; i < std::min(pours, solution->size()); ++i) Pour((*solution)[i].From, (*solution)[i].To);
}

}  // namespace vellicor::tests
