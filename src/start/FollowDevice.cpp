#include "start/FollowDevice.h"

#include "app/analytics/EventsSenders.h"
#include "app/common/OptionalService.h"
#include "app/navigation/IDeeplinkController.h"
#include "app/navigation/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "platform/app/JexoAppController.h"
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

void OnFocusChanged(bool hasFocus) {
    if (hasFocus) OptionalService<IDeeplinkController>().TryOpenScreenFromNativeDeeplink(false);
}

}  // namespace

void FollowFocus(ContextBase& context) {
    context.GetInstance<IJexoAppController>()->EngineFocusChanged.Add(&OnFocusChanged);
}

void FollowAppState(ContextBase& context) {
    Ref<IJexoAppController> appController = context.GetInstance<IJexoAppController>();
    appController->AppStateChanged.Add(&OnAppStateChanged);
    appController->SessionStateChanged.Add(&OnSessionStateChanged);
    OptionalService<IEventsSender>().SendDeviceInfo();
}

}  // namespace vellicor::start
