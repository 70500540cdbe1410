/*
 * Calls BackClick, if it is set, when the back key goes down.
 */
#include "ui/windows/core/BackButtonListener.h"

#include "engine/Application.h"
#include "engine/input/Input.h"

namespace vellicor::ui {

void DefaultBackButtonListener::OnUpdate() {
    if (!BackClick || !App().GetInput().BackWentDown()) return;
    // Runs a copy, since the handler may replace BackClick meanwhile.
    Action click = BackClick;
    click();
}

}  // namespace vellicor::ui
