/*
 * Handles a cell's tap, burst and removal. The face's enabled state is the sole record of whether
 * the cell is closed, so hiding it also stops taps.
 */
#include "liveops/events/teamgoal/screen/TeamGoalEventScreenCell.h"

#include "engine/Routine.h"
#include "engine/drawing/Particles.h"

namespace vellicor::teamgoal {

void TeamGoalEventScreenCell::Initialize(Cell coords, std::function<void(Cell)> onCellClick) {
    _coords = coords;
    _button->Clicked.AddCall(this, [this, onCellClick = std::move(onCellClick)] {
        if (IsClosed()) onCellClick(_coords);
    });
}

void TeamGoalEventScreenCell::DisableCellWithAnimation() {
    const Vec2 size = GetRectangle()->Size(), authored = _burst->Size();
    // A burst authored 80 wide in a cell 120 wide is scaled by 1.5.
    _burst->GetNode()->SetScale({size.x / authored.x, size.y / authored.y, 1});
    _burst->GetNode()->SetActive(true);
    DisableCell();
}

void TeamGoalEventScreenCell::DestroyCellWithAnimation() {
    if (!IsActive()) return GetNode()->Destroy();
    // An open cell does not burst again, but the routine still waits for chips from an earlier
    // burst.
    if (IsClosed()) DisableCellWithAnimation();
    StartRoutine(DestroyAfterBurst());
}

Routine TeamGoalEventScreenCell::DestroyAfterBurst() {
    const auto systems = _burst->GetNode()->GetAllInChildren<Particles>();
    while (std::ranges::any_of(systems, [](const Particles* system) { return system->IsAlive(false); })) {
        co_await EndOfFrame();
    }
    GetNode()->Destroy();
}

}  // namespace vellicor::teamgoal
