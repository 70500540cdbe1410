/*
 * Defines the single step that moves the tour to the player's other device; all its work is done
 * by the tour's SwitchDevice.
 */
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {
namespace {

const Steps CloudSteps("The cloud", {{"other-device",
                                      "closes the game and opens it on the player's other device, where it is new at "
                                      "first; both share the cloud",
                                      [](Tour& tour, StepValue) { tour.SwitchDevice(); }}});

}  // namespace
}  // namespace vellicor::tests
