#include "core/di/ProjectContext.h"
#include "screens/popups/LocalLoadingWindow.h"
#include "screens/popups/NoInternetPopupController.h"
#include "screens/popups/SomethingWrongPopup.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::tests {
namespace {

template <class Controller, class... Value>
void OpenGamePopup(Value... value) {
    ProjectContext::GetInstance<ui::WindowsManager>()->Open<Controller>(value..., true);
}

const Steps PopupSteps(
    "The game's popups",
    {
        {"no-internet", "opens the no-internet popup",
         [](Tour&, StepValue) { OpenGamePopup<screens::NoInternetPopupController>(screens::NoInternetPopupConfig{}); }},
        {"something-wrong", "opens the something-wrong popup",
         [](Tour&, StepValue) { OpenGamePopup<screens::SomethingWrongPopupController>(); }},
        {"local-loading=SECONDS", "covers the screen with a spinner for so long",
         [](Tour&, StepValue value) {
             OpenGamePopup<screens::LocalLoadingWindowController>(
                 screens::LocalLoadingWindowSettings{.CloseAfterTime = static_cast<float>(NumberOf(value))});
         }},
    });

}  // namespace
}  // namespace vellicor::tests
