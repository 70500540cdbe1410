#include "tests/support/PostcardsOnScreen.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {
namespace {

events::StageEvent& AwaitPostcardEvent(Tour& tour) {
    tour.Expect("a postcard event", [] { return PostcardsOnScreen::RunningEvent() != nullptr; });
    return *PostcardsOnScreen::RunningEvent();
}

void AwaitPostcards(Tour& tour, StepValue) {
    PostcardsOnScreen::AwaitCalm(tour);
}

void SetPostcardKeys(Tour& tour, StepValue count) {
    AwaitPostcardEvent(tour).Wallet().Set(static_cast<uint32_t>(NumberOf(count)));
}

void CompletePostcardCells(Tour& tour, StepValue count) {
    PostcardsOnScreen::Complete(AwaitPostcardEvent(tour), static_cast<int>(NumberOf(count)));
}

const Steps PostcardSteps(
    "Postcards",
    {
        {"postcards", "waits until the postcards are at rest and take touches", AwaitPostcards},
        {"keys=COUNT", "sets the player's keys, while the event's screen is closed", SetPostcardKeys},
        {"cells=COUNT", "completes so many more cells, while the event's screen is closed", CompletePostcardCells},
    });

}  // namespace
}  // namespace vellicor::tests
