/*
 * Creates the services of the application's shell, binds them into the context it is given and
 * connects them to one another. Later functions fetch what earlier ones have bound, so the
 * bindings dictate the order: utilities before texts, preferences before themes, the help desk
 * before the texts that report a language to it. The handlers of platform events are given no
 * context and look services up through ProjectContext instead. The Start functions initialise what
 * was bound before them, except that StartThemes also binds its own manager.
 */
#include "start/InstallShell.h"

#include "app/common/EDebugUtils.h"
#include "app/common/HeldService.h"
#include "app/common/ProjectSettings.h"
#include "app/config/ConfigValues.h"
#include "app/config/VellicorAbController.h"
#include "app/device/DeviceOrientationManager.h"
#include "app/device/StatusBarWrapper.h"
#include "app/features/Features.h"
#include "app/migration/InstallVersionController.h"
#include "app/navigation/BackButtonModuleListener.h"
#include "app/navigation/SceneHelper.h"
#include "app/navigation/ScreenManager.h"
#include "app/navigation/TabBarButtonsAggregator.h"
#include "app/time/DateController.h"
#include "core/data/PrefsDataProvider.h"
#include "core/json/LibraryJsonProvider.h"
#include "engine/Scenes.h"
#include "engine/TextForms.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "engine/input/Input.h"
#include "levels/flow/LevelStrategyRegistry.h"
#include "platform/app/JexoAppController.h"
#include "platform/config/JexoConfig.h"
#include "platform/helpdesk/JexoZendesk.h"
#include "platform/metrics/InAppUpdate.h"
#include "platform/metrics/JexoMetrics.h"
#include "platform/utils/JexoUtils.h"
#include "presentation/InstallPresentation.h"
#include "presentation/localization/LanguageDetector.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/LocalizationListener.h"
#include "presentation/localization/LocalizationTextFileProvider.h"
#include "presentation/localization/TmpFontsController.h"
#include "presentation/themes/ThemeManager.h"
#include "presentation/themes/ThemeSettings.h"
#include "savedata/player/PlayerData.h"
#include "screens/common/LoadingTextProviderAggregator.h"
#include "screens/common/LoadingWindow.h"
#include "screens/common/ScreenDissolve.h"
#include "start/BootstrapSceneContext.h"
#include "start/SceneContexts.h"
#include "start/SplashController.h"
#include "start/VellicorContext.h"
#include "start/WipeData.h"

namespace vellicor::start {

using namespace app;
using namespace platform;
using namespace presentation;
using savedata::PlayerData;

namespace {

// The preferences as a service.
struct GamePreferences : Object, PrefsDataProvider {
    GamePreferences() : PrefsDataProvider(std::make_shared<LibraryJsonProvider>()) {}
};

// Back from the background, the device is told anew what the player sees.
void OnAppStateChanged(JexoAppState state) {
    // Other states are ignored. As a plain function the handler carries no context, so it looks
    // the utilities up at the moment of the event.
    if (state != JexoAppState::foreground) return;
    ProjectContext::GetInstance<IJexoUtils>()->SetActiveScreenToModule(ScreenManager::ActualScreenId(), true);
}

// Once the player's data is there to be removed.
void RemoveUserData(const std::function<void()>& onRemoved) {
    ProjectContext::AddCallback<PlayerData>(
        [onRemoved](Ref<PlayerData> playerData) {
            // The flush comes before the wipe, since a write still queued could put a file back
            // after its deletion. The records are forgotten and sync is switched off even if the
            // wipe reports a failure.
            Ref<storage::LocalStorage> records = ProjectContext::GetInstance<storage::LocalStorage>();
            records->IO().Flush();  // nothing is written meanwhile
            bool isAllGone = WipeAllData();
            records->ForgetRecords();
            playerData->SetIsSyncProgressEnabled(false);
            // The caller hears only of a complete wipe. An empty callback is skipped, because
            // invoking an empty std::function throws.
            if (isAllGone && onRemoved) onRemoved();
        },
        true);
}

}  // namespace

// Has to run before a template that names one of these classes is instantiated, and before the
// shipped settings are fetched: InstallAppController asks for ProjectSettings, InstallConfigValues
// for FeatureConfig.
void InstallShellClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<VellicorContext, SplashController, DateController, DeviceOrientationManager>();
    registry.Add<BackButtonModuleListener>();
    registry.Add<BaseSceneContext, BootstrapSceneContext, MenuSceneContext, GameSceneContext>();
    registry.Add<FeatureConfig, ProjectSettings>();
}

// ---- The first frame ----

void InstallApplicationUpdate(ContextBase&) {
    // Anything derived from std::exception is reported and dropped here, because RunStartFrame
    // would rethrow it and so end the start over an update. Multi-touch is then still switched off
    // below.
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
    // The splash is a component of a loaded scene, not a service, so it is searched for and may be
    // absent. It gets a bare pointer; the local shared pointer ends with this function, so the
    // binding has to keep the controller alive.
    if (auto* splash = App().GetScenes().Find<SplashController>()) splash->SetAppController(appController.get());
}

// Binds the utilities that InstallTexts, InstallNavigation and OnAppStateChanged fetch later.
void InstallDeviceServices(ContextBase& context) {
    context.BindWithImplementation<IConfigController>(std::make_shared<JexoConfig>(false));
    context.BindWithImplementation<IJexoUtils>(std::make_shared<JexoUtils>());
}

void InstallAbController(ContextBase& context) {
    // The storage is dereferenced at once, so the save data must be bound before this runs.
    auto& storage = *context.GetInstance<savedata::SaveDataStorage>();
    context.Bind<InstallVersionController>(std::make_shared<InstallVersionController>(storage));
    // InstallPreferences refers to this controller by its concrete type, so a binding under the
    // interface alone would not be enough.
    context.BindWithImplementation<IJexoAbController>(std::make_shared<VellicorAbController>());
}

void InstallHelpDesk(ContextBase& context) {
    auto helpDesk = std::make_shared<JexoZendesk>();
    Ref<IJexoAppController> appController = context.GetInstance<IJexoAppController>();
    // The lambda holds a bare pointer and does not own the help desk; the shared pointer goes to
    // the binding below. The application controller must already be bound, as both of its events
    // are subscribed to here.
    appController->ContactSupport.AddCall(helpDesk.get(), [desk = helpDesk.get()] { desk->ShowHelpCenter(0); });
    appController->RemoveUserData.Add(&RemoveUserData);
    context.BindWithImplementation<IJexoZendesk>(helpDesk);
    ProjectContext::AddCallback<IJexoAppController>([desk = Ref(helpDesk.get())](Ref<IJexoAppController> controller) {
        desk->SetCustomParameter(JexoZendesk::ZolmKey, controller->Zolm());
        desk->SetCustomParameter(JexoZendesk::InstallDate, controller->InstallDate().ToRoundTripText());
    });
}

// ---- Once the groups are known ----

void InstallMetrics(ContextBase& context) {
    context.BindWithImplementation<IJexoMetrics>(std::make_shared<JexoMetrics>());
}

void InstallConfigValues(ContextBase& context) {
    // The defaults depend on the version that was first installed, so InstallVersionController
    // must be bound by now.
    DefaultValues defaults(ConfigPlatform::Android, context.GetInstance<InstallVersionController>()->InstallVersion());
    // One shared object serves both as the bound IConfigValues and as the source for Features, so
    // the two cannot disagree about a value.
    auto values = std::make_shared<ConfigValues>(std::move(defaults), ConfigAbParams::Make());
    context.BindWithImplementation<IConfigValues>(values);
    context.Bind<Features>(
        std::make_shared<Features>(App().GetAssets().Get<FeatureConfig>(FeatureConfig::Shipped), values));
}

void InstallPreferences(ContextBase& context) {
    context.Bind<AbGroupsWrapper>(std::make_shared<AbGroupsWrapper>(HeldService<VellicorAbController>(context)));
    // Bound only as IDataProvider, the type under which StartThemes fetches it.
    context.Bind<IDataProvider>(std::make_shared<GamePreferences>());
}

void InstallTexts(ContextBase& context) {
    // This step only creates and binds the three services. Their Initialize calls are left to
    // StartTexts, which therefore must not run first.
    auto services =
        LocalizationServices::Make(std::make_shared<LanguageDetector>(context.GetInstance<IJexoUtils>().Get()));
    context.Bind<LocalizationController>(services.Controller);
    context.Bind<ILocalizationListener>(services.Listener);
    context.Bind<TmpFontsController>(services.Fonts);
}

void StartTexts(ContextBase& context) {
    Ref<LocalizationController> texts = context.GetInstance<LocalizationController>();
    // The provider is initialised before the controller that hands it out, and the fonts come
    // last.
    texts->Provider()->Initialize();
    texts->Initialize();
    context.GetInstance<TmpFontsController>()->Initialize();
    // The event reports only changes, so the same lambda is also called once directly; without
    // that call the help desk would not learn the starting language until the player switched it.
    auto tellHelpDesk = [texts, desk = context.GetInstance<IJexoZendesk>()] {
        desk->SetCustomParameter(JexoZendesk::GameplayLanguage, texts->GetActual());
    };
    texts->OnLanguageChange.AddCall(texts.Get(), tellHelpDesk);
    tellHelpDesk();
}

void InstallShell(ContextBase& context) {
    // The date controller and the orientation manager exist already and are only looked up, the
    // latter among the scenes. The remaining four are created here.
    context.Bind<DateController>(DateController::Instance());
    context.Bind<DeviceOrientationManager>(App().GetScenes().Find<DeviceOrientationManager>());
    context.Bind<TabBarButtonsAggregator>(std::make_shared<TabBarButtonsAggregator>());
    context.Bind<screens::LoadingTextProviderAggregator>(std::make_shared<screens::LoadingTextProviderAggregator>());
    context.Bind<StatusBarWrapper>(std::make_shared<StatusBarWrapper>());
    context.Bind<screens::LoadingWindow>(std::make_shared<screens::LoadingWindow>());
}

void InstallNavigation(ContextBase& context) {
    context.Bind<ScreenManager>(std::make_shared<ScreenManager>(HeldService<levels::LevelStrategyRegistry>(context)));
    // Needs the wrapper bound by InstallShell and the utilities bound by InstallDeviceServices.
    context.GetInstance<StatusBarWrapper>()->Init(context.GetInstance<IJexoUtils>().Get());
    context.GetInstance<IJexoAppController>()->AppStateChanged.Add(&OnAppStateChanged);
}

void StartThemes(ContextBase& context) {
    context.Bind<ThemeManager>(std::make_shared<ThemeManager>());
    // The manager is given its catalogue and the preferences before a theme is chosen, so
    // InstallPreferences must have run. The static call that follows selects theme 0.
    context.GetInstance<ThemeManager>()->Init(App().GetAssets().Get<ThemesCatalog>(ShippedSettings::Themes),
                                              context.GetInstance<IDataProvider>().Get());
    ThemeManager::SetThemeStatic(0);
}

void StartLoadingWindow(ContextBase& context) {
    Node* application = App().GetScenes().PersistentRoot();
    // The window manager is taken from below the persistent root and used without a null check, so
    // that root must contain one. It is initialised before the loading window receives it.
    auto* windows = application->GetInChildren<ui::WindowsManager>(true);
    windows->Initialize(context.GetInstance<ILocalizationListener>().Get());
    context.GetInstance<screens::LoadingWindow>()->Init(windows,
                                                        application->GetInChildren<screens::ScreenDissolve>(true));
}

// The context is unused; the parameter is there to match the signature of StartRow::Install.
void LoadFirstScene(ContextBase&) {
    SceneHelper::LoadScene(ProjectScenes::Bootstrap);
}

}  // namespace vellicor::start
