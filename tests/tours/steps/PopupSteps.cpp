/*
 * Opens the game's own popups directly through its windows manager, so a tour can show them
 * without bringing about the trouble they report. All three steps go through one template that
 * differs in the controller and its settings.
 */
#include "app/popups/LocalLoadingWindow.h"
#include "app/popups/NoInternetPopupController.h"
#include "app/popups/SomethingWrongPopup.h"
#include "core/di/ProjectContext.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::tests {
namespace {

// The caller names the controller, and the compiler works out the types of the values. With no
// value, as for something-wrong, the call shrinks to Open with just the final true.
template <class Controller, class... Value>
void OpenGamePopup(Value... value) {
    ProjectContext::GetInstance<ui::WindowsManager>()->Open<Controller>(value..., true);
}

const Steps PopupSteps("The game's popups",
                       {
                           {"no-internet", "opens the no-internet popup",
                            [](Tour&, StepValue) {
                                OpenGamePopup<app::NoInternetPopupController>(app::NoInternetPopupConfig{});
                            }},
                           {"something-wrong", "opens the something-wrong popup",
                            [](Tour&, StepValue) { OpenGamePopup<app::SomethingWrongPopupController>(); }},
                           {"local-loading=SECONDS", "covers the screen with a spinner for so long",
                            [](Tour&, StepValue value) {
                                // The popup gets its time to close from the step's value, so no
                                // further step is needed to take the spinner away.
                                OpenGamePopup<app::LocalLoadingWindowController>(app::LocalLoadingWindowSettings{
                                    .CloseAfterTime = static_cast<float>(NumberOf(value))});
                            }},
                       });

}  // namespace
}  // namespace vellicor::tests
