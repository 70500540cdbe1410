/*
 * Plays the team goal event, both as the player and as the team-mates. Digger uncovers jewels on
 * the field, whereas the picks and the team's finds are written straight into the running event.
 */
#include "tests/support/Digger.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {
namespace {

// Waits until there is an event, so the steps that use it can come right after a start.
teamgoal::TeamGoalEvent& RunningTeamGoal(Tour& tour) {
    tour.Expect("a team goal event", [] { return Digger::RunningEvent() != nullptr; });
    return *Digger::RunningEvent();
}

void AwaitMine(Tour& tour, StepValue) {
    Digger(tour).AwaitCalm();
}

void DigUpJewels(Tour& tour, StepValue count) {
    for (int jewel = 0; jewel < NumberOf(count); ++jewel) Digger(tour).DigUpJewel();
}

void ExposeJewel(Tour& tour, StepValue) {
    // The 1 is the number of cells that stay covered.
    Digger(tour).DigUpJewel(1);
}

void SetPicks(Tour& tour, StepValue count) {
    RunningTeamGoal(tour).Wallet().Set(static_cast<uint32_t>(NumberOf(count)));
}

void LetTeamFindJewels(Tour& tour, StepValue count) {
    teamgoal::TeamGoalEvent& event = RunningTeamGoal(tour);
    // The sum is taken anew from the members' data at each check, as every move may change it.
    const auto found = [&] {
        uint32_t sum = 0;
        for (const auto& member : event.Data().Players) sum += member.JewelsFound;
        return sum;
    };
    // The bots take turns, starting again with the first after the last. The count is a total and
    // not an addition: with 4 jewels found, team-finds=6 goes on to at least 6, and team-finds=3
    // makes no move. The loop also ends when the event's progress is over.
    for (uint32_t move = 0; found() < NumberOf(count) && !event.Progress().IsOver(); ++move) {
        event.Progress().OnBotsMakesMove(move % teamgoal::BotsCount, true);
    }
    // The moves are saved together, once they are all made.
    event.SaveProgress();
}

const Steps TeamGoalSteps(
    "The team goal",
    {
        {"mine", "waits until the field is at rest and takes touches", AwaitMine},
        {"jewels=COUNT", "uncovers so many jewels; the last one has just been found", DigUpJewels},
        {"expose-jewel", "uncovers the next jewel but for one cell", ExposeJewel},
        {"picks=COUNT", "sets the player's moves", SetPicks},
        {"team-finds=COUNT", "team-mates dig until the team has so many jewels, while the event's screen is closed",
         LetTeamFindJewels},
    });

}  // namespace
}  // namespace vellicor::tests
