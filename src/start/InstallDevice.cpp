/*
 * Creates the services that depend on the device and binds them in the container, mostly under
 * their interfaces. The steps build on each other through the container: the help desk asks for
 * the app controller, and StartStatusBar needs both the status bar wrapper and the device
 * utilities, so those must have been bound before. Some objects are not made here but taken from
 * the scenes or from a shared instance.
 */
#include "start/InstallDevice.h"

#include "app/common/EDebugUtils.h"
#include "app/common/ProjectSettings.h"
#include "app/device/DeviceOrientationManager.h"
#include "app/device/StatusBarWrapper.h"
#include "app/time/DateController.h"
#include "core/data/PrefsDataProvider.h"
#include "core/di/ContextBase.h"
#include "core/di/ProjectContext.h"
#include "core/json/LibraryJsonProvider.h"
#include "engine/Application.h"
#include "engine/Scenes.h"
#include "engine/TextForms.h"
#include "engine/assets/Assets.h"
#include "engine/input/Input.h"
#include "platform/app/JexoAppController.h"
#include "platform/config/JexoConfig.h"
#include "platform/helpdesk/JexoZendesk.h"
#include "platform/metrics/InAppUpdate.h"
#include "platform/metrics/JexoMetrics.h"
#include "platform/utils/JexoUtils.h"
#include "start/SplashController.h"
#include "start/WipeData.h"

namespace vellicor::start {

using namespace app;
using namespace platform;

namespace {

// The container holds only objects.
struct GameJsonProvider : Object, LibraryJsonProvider {};
// Inherits the constructors so that InstallPreferences can hand over the JSON provider.
struct GamePreferences : Object, PrefsDataProvider {
    using PrefsDataProvider::PrefsDataProvider;
};

}  // namespace

void InstallApplicationUpdate(ContextBase&) {
    // A failed update must not stop the start: a standard exception is reported to analytics, and
    // the input setting below is still applied.
    try {
        if (InAppUpdate::IsUpdateReadyToInstall()) InAppUpdate::TryToInstallUpdate();
    } catch (const std::exception& error) {
        ExceptionAnalytics::SendGameHandledException("in_app_update", EnumName(GameHandledReasonClient::invalid_usage),
                                                     "InAppUpdate", error.what());
    }
    App().GetInput().SetMultiTouch(false);
}

void InstallAppController(ContextBase& context) {
    auto appController = std::make_shared<JexoAppController>();
    context.BindWithImplementation<IJexoAppController>(appController);
    context.Bind<ProjectSettings>(App().GetAssets().Get<ProjectSettings>(ProjectSettings::Shipped));
    // The splash may be absent, in which case it is skipped. It gets a plain pointer, while the
    // shared one goes to the container.
    if (auto* splash = App().GetScenes().Find<SplashController>()) splash->SetAppController(appController.get());
}

void InstallDeviceServices(ContextBase& context) {
    context.BindWithImplementation<IConfigController>(std::make_shared<JexoConfig>(false));
    context.BindWithImplementation<IJexoUtils>(std::make_shared<JexoUtils>());
}

void InstallHelpDesk(ContextBase& context) {
    auto helpDesk = std::make_shared<JexoZendesk>(App().GetAssets().Get<HelpDeskFields>(HelpDeskFields::Shipped));
    Ref<IJexoAppController> appController = context.GetInstance<IJexoAppController>();
    // The help desk is named as the owner of the call as well as captured in it, so the
    // subscription is tied to the object it uses.
    appController->ContactSupport.AddCall(helpDesk.get(), [desk = helpDesk.get()] { desk->ShowHelpCenter(0); });
    appController->RemoveUserData.Add(&RemoveUserData);
    context.BindWithImplementation<IJexoZendesk>(helpDesk);
    // The user and the install date come from the controller that the callback receives, not from
    // the one fetched above.
    ProjectContext::AddCallback<IJexoAppController>([desk = Ref(helpDesk.get())](Ref<IJexoAppController> controller) {
        desk->SetCustomParameter(desk->Fields->User, controller->Zolm());
        desk->SetCustomParameter(desk->Fields->InstallDate, controller->InstallDate().ToRoundTripText());
    });
}

void InstallMetrics(ContextBase& context) {
    context.BindWithImplementation<IJexoMetrics>(std::make_shared<JexoMetrics>());
}

void InstallPreferences(ContextBase& context) {
    // One provider serves both bindings, so preferences and other users of IJsonProvider go
    // through the same JSON code.
    auto json = std::make_shared<GameJsonProvider>();
    context.Bind<IJsonProvider>(json);
    context.Bind<IDataProvider>(std::make_shared<GamePreferences>(json));
}

void InstallDateAndStatusBar(ContextBase& context) {
    // Binds the shared instance, not a new one, because FollowFocus subscribes to
    // DateController::Instance() directly.
    context.Bind<DateController>(DateController::Instance());
    context.Bind<StatusBarWrapper>(std::make_shared<StatusBarWrapper>());
}

void InstallOrientation(ContextBase& context) {
    // Taken from the scenes, so the manager has to be there before this step runs.
    context.Bind<DeviceOrientationManager>(App().GetScenes().Find<DeviceOrientationManager>());
}

void StartStatusBar(ContextBase& context) {
    context.GetInstance<StatusBarWrapper>()->Init(context.GetInstance<IJexoUtils>().Get());
}

}  // namespace vellicor::start
