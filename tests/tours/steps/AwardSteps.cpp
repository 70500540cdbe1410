/*
 * Defines the tour step that asks the screen manager of the project context to load the awards;
 * the step itself neither waits nor runs a frame afterwards.
 */
#include "app/navigation/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {
namespace {

const Steps AwardSteps("Awards",
                       {
                           {"awards-screen", "opens the awards as a window of their own",
                            [](Tour&, StepValue) { ProjectContext::GetInstance<app::ScreenManager>()->LoadAwards(); }},
                       });

}  // namespace
}  // namespace vellicor::tests
