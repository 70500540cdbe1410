/*
 * Builds the parts of the goals module, publishes some of them to the screens and starts them in a
 * fixed order. The constructor wires the parts and registers the instance, while Initialize reads
 * the remote switch and runs the parts' own setup. From then on the host's events flow into the
 * event handler. The instance, the flag and OnInitialized live in the app's shared state, so
 * static methods can reach them.
 */
#include "liveops/goals/TodaysGoalsController.h"

#include "engine/Scenes.h"
#include "liveops/goals/TodaysGoalsContext.h"
#include "liveops/goals/TodaysGoalsParametersProvider.h"
#include "liveops/goals/TodaysGoalsPublicApi.h"
#include "liveops/goals/TodaysGoalsTimeController.h"
#include "liveops/goals/content/TodaysGoalsBackendApi.h"
#include "liveops/goals/content/TodaysGoalsCacheManager.h"
#include "liveops/goals/content/TodaysGoalsResourcesManager.h"
#include "liveops/goals/progress/TodaysGoalsDataController.h"
#include "liveops/goals/progress/TodaysGoalsEventHandler.h"
#include "liveops/goals/progress/TodaysGoalsSegmentController.h"
#include "liveops/goals/rewards/TodaysGoalsLevelsProvider.h"
#include "liveops/goals/rewards/TodaysGoalsRewardsFacade.h"
#include "liveops/goals/uidata/TodaysGoalsProgressCalculator.h"
#include "liveops/goals/uidata/TodaysGoalsUiDataProvider.h"
#include "liveops/goals/uidata/TodaysGoalsWidgetDataController.h"
#include "platform/config/IConfigController.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::goals {

namespace {

// Held by the app and not by the controller, so a screen can listen to OnInitialized before a
// controller exists.
struct ModuleState {
    Ref<TodaysGoalsController> Instance;
    bool IsInitialized = false;
    Event<> OnInitialized;
};

}  // namespace

Ref<TodaysGoalsController> TodaysGoalsController::Instance() {
    return App().Shared<ModuleState>().Instance;
}

bool TodaysGoalsController::IsInitialized() {
    return App().Shared<ModuleState>().IsInitialized;
}

Event<>& TodaysGoalsController::OnInitialized() {
    return App().Shared<ModuleState>().OnInitialized;
}

// CreateParts has to precede BindServices, which binds the pointers as they are at that moment.
// The instance is registered last, so a constructor that throws earlier leaves the registered one
// as it was.
TodaysGoalsController::TodaysGoalsController(TodaysGoalsInitializationData data) : _parts{std::move(data)} {
    CreateParts();
    _publicApi = std::make_shared<TodaysGoalsPublicApi>(_parts);
    BindServices();
    App().Shared<ModuleState>().Instance = this;
}

TodaysGoalsController::~TodaysGoalsController() = default;

void TodaysGoalsController::CreateParts() {
    using std::make_shared;
    TodaysGoalsParts& parts = _parts;
    const TodaysGoalsInitializationData& host = parts.Host;
    const auto clock = parts.TimeController =
        App().GetScenes().PersistentRoot()->AddChild("TodaysGoalsController")->Add<TodaysGoalsTimeController>();

    parts.CacheManager = make_shared<TodaysGoalsCacheManager>(host);
    parts.DataController = make_shared<TodaysGoalsDataController>(host, clock);
    parts.WidgetDataController = make_shared<TodaysGoalsWidgetDataController>(host, clock);
    // The levels provider needs this manager in its constructor and is therefore built later. The
    // lambda breaks that circle by asking for the sequence when it is called; a call before
    // LevelsProvider is set would dereference null.
    parts.ResourcesManager =
        make_shared<TodaysGoalsResourcesManager>(host, make_shared<TodaysGoalsBackendApi>(host), parts.CacheManager,
                                                 [this] { return GetActualPackageSequence(); });
    parts.SegmentController =
        make_shared<TodaysGoalsSegmentController>(host, clock, parts.DataController, parts.ResourcesManager);
    parts.EventHandler = make_shared<TodaysGoalsEventHandler>(parts.DataController, clock);
    parts.LevelsProvider =
        make_shared<TodaysGoalsLevelsProvider>(host, clock, parts.ResourcesManager, parts.SegmentController);

    // Shared by the rewards provider and the facade, and not kept in the parts.
    const auto parser = make_shared<TodaysGoalsRewardsParser>(host, parts.LevelsProvider);
    parts.RewardsDataController = make_shared<TodaysGoalsRewardsDataController>(host);
    parts.RewardsProvider =
        make_shared<TodaysGoalsRewardsProvider>(parts.SegmentController, clock, parser, parts.RewardsDataController);
    parts.RewardsFacade = make_shared<TodaysGoalsRewardsFacade>(parts.LevelsProvider, parts.RewardsProvider, parser);

    parts.ParametersProvider = make_shared<TodaysGoalsParametersProvider>(host.ConfigController, host.Settings);
    parts.UiDataProvider = make_shared<TodaysGoalsUiDataProvider>(parts);
    parts.ProgressCalculator = make_shared<TodaysGoalsProgressCalculator>();
}

void TodaysGoalsController::BindServices() {
    using Context = TodaysGoalsContext;
    Context::Bind<TodaysGoalsDataController>(_parts.DataController);
    Context::Bind<TodaysGoalsUiDataProvider>(_parts.UiDataProvider);
    // Bound under its interface, so screens must ask for ILocalizationController and not for the
    // concrete base class that the host supplies.
    Context::Bind<presentation::ILocalizationController>(_parts.Host.LocalizationController);
    Context::Bind<ITodaysGoalsRewardsAdapter>(_parts.Host.RewardsAdapter);
    Context::Bind<TodaysGoalsParametersProvider>(_parts.ParametersProvider);
    Context::Bind<TodaysGoalsProgressCalculator>(_parts.ProgressCalculator);
    Context::Bind<ITodaysGoalsUiAdapter>(_parts.Host.UiAdapter);
    Context::Bind<TodaysGoalsTimeController>(_parts.TimeController);
    Context::Bind<TodaysGoalsLevelsProvider>(_parts.LevelsProvider);
    Context::Bind<TodaysGoalsRewardsDataController>(_parts.RewardsDataController);
}

// This order is also the order of the clock's listeners: at midnight the counts are reset, then the goals are chosen,
// and then the screens' data is rebuilt.
void TodaysGoalsController::Initialize() {
    // Runs before the guard, so a repeated call still refreshes IsEnabled, although the parts
    // aren't set up again.
    CheckIsEnabled();
    if (!_isEnabled || IsInitialized()) return;
    _parts.TimeController->CheckTime();
    // Subscribes before the parts are initialised, so that an OnInitialized raised during their
    // setup still reaches the host.
    _publicApi->Subscribe();
    _parts.DataController->Initialize();
    _parts.WidgetDataController->Initialize();
    _parts.ResourcesManager->Initialize();
    _parts.RewardsProvider->Initialize();
    _parts.LevelsProvider->Initialize();
    _parts.SegmentController->Initialize();
    _parts.ParametersProvider->Initialize();
    _parts.UiDataProvider->Initialize();
    // Connected after the parts' setup, so the handler isn't fed by the host while the data
    // controller is still uninitialised.
    _parts.Host.AppStateSender->EventHandled.Add(_parts.EventHandler, &TodaysGoalsEventHandler::RegisterEvent);
    // Set before the event is raised, so that a listener that asks IsInitialized gets true.
    App().Shared<ModuleState>().IsInitialized = true;
    OnInitialized()();
}

void TodaysGoalsController::CheckIsEnabled() {
    const bool byDefault = _parts.Host.Settings->IsEnabledByDefault;
    const int value = _parts.Host.ConfigController->GetConfigValue("tdg_enabled", byDefault ? 1 : 0);
    // An unexpected number leaves the default in force: with the default on, 2 still means on and
    // 0 turns the module off; with the default off, 2 still means off and 1 is needed to turn it
    // on.
    _isEnabled = byDefault ? value != 0 : value == 1;
}

const TodaysGoalsRewardPopupSettings& TodaysGoalsController::TodaysGoalsRewards() const {
    return _parts.Host.Settings->UiSettings.RewardPopupSettings;
}

int TodaysGoalsController::GetActualPackageSequence() const {
    return _parts.LevelsProvider->ActualPackageSequence();
}

}  // namespace vellicor::goals
