/*
 * Installs the services in steps: frame 0 at once in InitContainer, the rest one step per frame,
 * once the callback for VellicorAbController has started the routine.
 */
#include "app/startup/VellicorContext.h"

#include "app/config/VellicorAbController.h"
#include "app/startup/StartOrder.h"
#include "engine/Scenes.h"

namespace vellicor::app {

void VellicorContext::InitContainer() {
    Bind<IApplicationPauseProvider>(this);
    Install(0);
    App().PauseChanged.Add(this, &VellicorContext::OnPauseChanged);
    App().FocusChanged.Add(this, &VellicorContext::OnFocusChanged);
    AddCallback<VellicorAbController>([this](Ref<VellicorAbController>) { StartRoutine(Start()); });
}

Routine VellicorContext::Start() {
    // StartOrder must end with its highest frame, since rows numbered beyond that of the last one
    // are not installed.
    int last = StartOrder().back().Frame;
    for (int frame = 1; frame <= last; ++frame) {
        if (frame > 1) co_await NextFrame();
        Install(frame);
    }
}

void VellicorContext::Install(int frame) {
    for (const StartRow& row : StartOrder()) {
        if (row.Frame == frame) row.Install(*InternalContext);
    }
}

}  // namespace vellicor::app
