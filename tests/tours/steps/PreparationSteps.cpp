/*
 * Drives the preparation event by adding progress and setting its currency without playing levels.
 * The Decorator finds the running event and waits for its screen to settle.
 */
#include "tests/support/Decorator.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {
namespace {

preparation::PreparationEvent& PreparationOfTour() {
    // Nothing waits here, unlike in the postcard steps, so the event must already be running when
    // a step changes it.
    return *Ref(Decorator::RunningEvent().get());
}

const Steps PreparationSteps(
    "The preparation",
    {
        {"decorated", "waits until its screen has shown all that is new",
         [](Tour& tour, StepValue) { Decorator::AwaitCalm(tour); }},
        {"prepared=COUNT", "adds so much progress, as levels would",
         [](Tour&, StepValue count) { PreparationOfTour().AddProgress(static_cast<uint32_t>(NumberOf(count))); }},
        {"cookies=COUNT", "sets the player's currency",
         [](Tour&, StepValue count) { PreparationOfTour().Wallet().Set(static_cast<uint32_t>(NumberOf(count))); }},
    });

}  // namespace
}  // namespace vellicor::tests
