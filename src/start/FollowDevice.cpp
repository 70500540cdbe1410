#include "start/FollowDevice.h"

#include "app/analytics/EventsSenders.h"
#include "app/common/OptionalService.h"
#include "app/navigation/IDeeplinkController.h"
#include "app/navigation/ScreenManager.h"
#include "app/time/DateController.h"
#include "core/di/ProjectContext.h"
#include "core/time/WrongClock.h"
#include "platform/app/JexoAppController.h"
#include "platform/utils/JexoStaticUtils.h"
#include "platform/utils/JexoUtils.h"

namespace vellicor::start {

using namespace app;
using namespace platform;

namespace {

// Back from the background, the device is told anew what the player sees.
void OnAppStateChanged(JexoAppState state) {
    if (state != JexoAppState::foreground) return;
    ProjectContext::GetInstance<IJexoUtils>()->SetActiveScreenToModule(ScreenManager::ActualScreenId(), true);
}

void OnSessionStateChanged(JexoSessionState state) {
    if (state == JexoSessionState::started) OptionalService<IEventsSender>().SendDeviceInfo();
}

struct LatestTime : Object {
    int64_t Seconds = 0;
};

// Whether the clock was ahead earlier in this run, and has been set right.
bool WasClockCorrected() {
    int64_t& latest = App().Shared<LatestTime>().Seconds;
    const int64_t now = LocalNowSeconds();
    if (IsClockBehind(now)) return false;
    if (!IsBelievable(latest, now)) return true;
    latest = std::max(latest, now);
    return false;
}

void OnFocusChanged(bool hasFocus) {
    const bool wasCorrected = WasClockCorrected();
    if (!hasFocus) return;
    // Every feature corrects its stored times as the game starts.
    if (wasCorrected) return JexoStaticUtils::RestartApp();
    OptionalService<IDeeplinkController>().TryOpenScreenFromNativeDeeplink(false);
}

// A clock that was behind at the start is not behind for good if the network tells it the time later.
void OnDateChanged() {
    IsClockBehind();
}

}  // namespace

void FollowFocus(ContextBase& context) {
    WasClockCorrected();  // notes the time
    context.GetInstance<IJexoAppController>()->EngineFocusChanged.Add(&OnFocusChanged);
    DateController::Instance()->OnDateChanged.Add(&OnDateChanged);
}

void FollowAppState(ContextBase& context) {
    Ref<IJexoAppController> appController = context.GetInstance<IJexoAppController>();
    appController->AppStateChanged.Add(&OnAppStateChanged);
    appController->SessionStateChanged.Add(&OnSessionStateChanged);
    OptionalService<IEventsSender>().SendDeviceInfo();
}

}  // namespace vellicor::start
