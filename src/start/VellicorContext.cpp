#include "start/VellicorContext.h"

#include "app/config/VellicorAbController.h"
#include "app/time/IApplicationPauseProvider.h"
#include "platform/app/IJexoAppController.h"
#include "platform/config/JexoConfig.h"
#include "start/StartOrder.h"

namespace vellicor::start {

using namespace app;
using namespace platform;

namespace {

constexpr double LongestWait = 8;  // seconds for each answer

// An object of its own: the container would keep the context that keeps it.
class ApplicationPauseProvider : public Object, public IApplicationPauseProvider {
public:
    ApplicationPauseProvider() {
        App().PauseChanged.Add(this, &ApplicationPauseProvider::OnPauseChanged);
        App().FocusChanged.Add(this, &ApplicationPauseProvider::OnFocusChanged);
    }

private:
    void OnPauseChanged(bool isPaused) { OnApplicationPauseStatusChanged(isPaused); }
    void OnFocusChanged(bool hasFocus) { OnApplicationFocusChanged(hasFocus); }
};

}  // namespace

void VellicorContext::InitContainer() {
    Bind<IApplicationPauseProvider>(std::make_shared<ApplicationPauseProvider>());
    RunStartFrame(StartOrder(), 0, *InternalContext);
    AddCallback<IJexoAppController>([this](Ref<IJexoAppController>) { StartRoutine(GoOnWithoutAnswers()); });
    AddCallback<VellicorAbController>([this](Ref<VellicorAbController>) { StartRoutine(Start()); });
}

// A player who has agreed to the terms isn't kept out by a device that owes an answer.
Routine VellicorContext::GoOnWithoutAnswers() {
    co_await WaitReal(LongestWait);
    GetInstance<JexoConfig>()->GoOnWithout();
    co_await WaitReal(LongestWait);
    GetInstance<VellicorAbController>()->GoOnWithout();
}

Routine VellicorContext::Start() {
    int last = StartOrder().back().Frame;
    for (int frame = 1; frame <= last; ++frame) {
        if (frame > 1) co_await NextFrame();
        RunStartFrame(StartOrder(), frame, *InternalContext);
    }
}

}  // namespace vellicor::start
