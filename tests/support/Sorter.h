#pragma once

#include "liveops/events/watersort/WaterSortEvent.h"
#include "liveops/events/watersort/screen/WaterSortEventScreenView.h"
#include "tests/support/Player.h"

namespace vellicor::tests {

// Plays water sort on its screen, by touches. Flasks count from 0.
class Sorter {
public:
    explicit Sorter(Player& player) : _player(player) {}

    static std::shared_ptr<watersort::WaterSortEvent> RunningEvent();  // null if none is active
    static watersort::WaterSortEventScreenView* View();                // null while the screen is closed
    static watersort::WaterSortFlaskBehaviour& Flask(size_t index);

    void AwaitCalm();  // the screen is open, and nothing on it is in the player's way
    void Tap(size_t flask);
    // Pours as soon as both flasks are free, and returns while the liquid still flows.
    void Pour(size_t from, size_t to);
    // Makes at most so many pours towards the solution of the level.
    void Solve(size_t pours = SIZE_MAX);

private:
    Player& _player;
};

}  // namespace vellicor::tests
