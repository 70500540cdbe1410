/*
 * Plays the team goal by reading from the event's data what is still closed and tapping those
 * cells on the screen. DigUpJewel waits for a calm screen once, then taps cell after cell and
 * checks the data after each.
 */
#include "tests/support/Digger.h"

#include <fmt/format.h>

#include "engine/Application.h"
#include "engine/Scenes.h"
#include "liveops/events/kit/ui/EventTypeUi.h"
#include "liveops/events/teamgoal/TeamGoalController.h"
#include "liveops/events/teamgoal/screen/TeamGoalEventScreenController.h"

namespace vellicor::tests {

std::shared_ptr<teamgoal::TeamGoalEvent> Digger::RunningEvent() {
    std::shared_ptr<teamgoal::TeamGoalEvent> last;
    const auto* type = teamgoal::TeamGoalController::Instance();
    if (!type) return last;
    for (const auto& event : type->KitEvents()) {
        if (event->IsCanShowFullUi()) last = type->GetEvent(event->EventId());
    }
    return last;
}

teamgoal::TeamGoalEventScreenView* Digger::View() {
    return App().GetScenes().Find<teamgoal::TeamGoalEventScreenView>();
}

void Digger::AwaitCalm() {
    _player.WaitUntil("the field at rest", [] {
        if (!View()) return false;
        auto* windows = teamgoal::TeamGoalController::Instance()->Ui().Ui().GetWindowsManager();
        // Only the top window is looked at, so another window over the field keeps this waiting.
        auto* screen = dynamic_cast<teamgoal::TeamGoalEventScreenController*>(windows->GetTop());
        return screen && screen->IsSubscribed() && !screen->IsAnyAnimationPlaying() && screen->IsLevelReady();
    });
}

void Digger::Tap(teamgoal::Cell cell) {
    _player.Tap(fmt::format("Cells/Cell{}-{}", cell.x, cell.y));
}

void Digger::DigUpJewel(size_t cellsLeft) {
    AwaitCalm();
    const auto field = Ref(RunningEvent().get())->Data().Progress;
    const teamgoal::TeamGoalJewelDataModel jewel = field->Jewels.at(0);
    for (const teamgoal::Cell cell : jewel.Cells()) {
        // Counted anew in each round, as taps change it. With four closed cells and cellsLeft = 1,
        // this returns after three have opened.
        if (field->ClosedCells(jewel).size() <= cellsLeft) return;
        if (field->IsClosed(cell)) Tap(cell);
        // The data must show the cell as open as soon as Tap returns.
        if (field->IsClosed(cell)) throw std::runtime_error(fmt::format("cell {}-{} did not open", cell.x, cell.y));
    }
}

}  // namespace vellicor::tests
