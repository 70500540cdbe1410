/*
 * Takes the focus from the game's window and gives it back, which stands for a player who leaves
 * and returns. Leaving is a plain change of focus, while the return goes through the ComeBack
 * helper.
 */
#include "tests/support/ComeBack.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {
namespace {

const Steps ReminderSteps("Reminders", {
                                           {"leave", "the window loses the focus, and reminders are scheduled",
                                            [](Tour& tour, StepValue) { tour.SetFocus(false); }},
                                           {"come-back", "it has the focus again",
                                            [](Tour& tour, StepValue) { ComeBack(tour); }},
                                       });

}  // namespace
}  // namespace vellicor::tests
