#pragma once

#include "liveops/events/teamgoal/screen/TeamGoalEventScreenView.h"
#include "tests/support/Player.h"

namespace vellicor::tests {

// Plays the team goal on its screen, by touches. It knows where the jewels are.
class Digger {
public:
    explicit Digger(Player& player) : _player(player) {}

    static std::shared_ptr<teamgoal::TeamGoalEvent> RunningEvent();  // the last one launched, or null
    static teamgoal::TeamGoalEventScreenView* View();                // null while the screen is closed

    void AwaitCalm();  // the screen is open, and its field takes touches
    void Tap(teamgoal::Cell cell);
    // Uncovers the field's first jewel but for so many of its cells, and returns right after the last tap.
    void DigUpJewel(size_t cellsLeft = 0);

private:
    Player& _player;
};

}  // namespace vellicor::tests
