/*
 * Plays the water sort event or moves it ahead. Sorter makes the pours on the screen, one by one
 * or up to the solution, while the level count and the player's moves are set in the event itself.
 * These last two wait for the event to run before they touch it.
 */
#include "tests/support/Sorter.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {
namespace {

void AwaitFlasks(Tour& tour, StepValue) {
    Sorter(tour).AwaitCalm();
}

void PourFlasks(Tour& tour, StepValue count) {
    Sorter(tour).Solve(static_cast<size_t>(NumberOf(count)));
}

void SortFlasks(Tour& tour, StepValue) {
    Sorter(tour).Solve();
}

void SkipSortLevels(Tour& tour, StepValue solved) {
    tour.Expect("a water sort event", [] { return Sorter::RunningEvent() != nullptr; });
    // The value is a target and not an addition. From index 2, sorted=5 completes levels until the
    // index is 5; at 5 or beyond it does nothing.
    auto& progress = Sorter::RunningEvent()->Progress();
    while (progress.CurrentSequenceIndex() < NumberOf(solved)) progress.OnLevelCompleted();
}

void SetSortMoves(Tour& tour, StepValue count) {
    tour.Expect("a water sort event", [] { return Sorter::RunningEvent() != nullptr; });
    // The amount is replaced, so earlier moves don't count towards it.
    Sorter::RunningEvent()->Wallet().Set(static_cast<uint32_t>(NumberOf(count)));
}

const Steps WaterSortSteps(
    "Water sort",
    {
        {"flasks", "waits until the flasks are at rest and take touches", AwaitFlasks},
        {"pours=COUNT", "makes so many pours towards the solution; the last one has just begun", PourFlasks},
        {"sort", "solves the level; the last pour has just begun", SortFlasks},
        {"sorted=COUNT", "counts the levels up to this one as solved, while the event's screen is closed",
         SkipSortLevels},
        {"moves=COUNT", "sets the player's moves", SetSortMoves},
    });

}  // namespace
}  // namespace vellicor::tests
