/*
 * Builds the framework's parts, wires them to the game's services and starts the event types. The
 * constructor only creates the parts and links them; nothing is connected to the game until
 * Initialize has checked the managers and the configuration switch. Initialize then sets up the
 * parts, starts the types, reads the cached configuration and at last requests configurations.
 * That order matters, because each step uses what the one before it has prepared.
 */
#include "liveops/events/core/EventsController.h"

#include "core/utils/ApplicationUtils.h"
#include "engagement/gradual/IGradualController.h"
#include "engagement/modifiers/ModifierController.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/events/core/HostServices.h"
#include "liveops/events/core/PublicApi.h"
#include "liveops/events/core/SubControllerEventsProcessor.h"
#include "liveops/events/core/common/EventsTimerBehaviour.h"
#include "liveops/events/core/common/StartConditions.h"
#include "liveops/events/core/delivery/EventsCoreDataController.h"
#include "liveops/events/core/delivery/SubControllerMasterConfig.h"
#include "liveops/events/core/delivery/SubControllerNetwork.h"
#include "liveops/events/core/delivery/SubControllerPackages.h"
#include "liveops/events/ui/SubControllerLocalization.h"
#include "liveops/events/ui/SubControllerThemes.h"
#include "liveops/events/ui/SubControllerUi.h"
#include "liveops/events/ui/banners/SubControllerBannersAdapter.h"
#include "net/http/ENetwork.h"
#include "platform/ab/IJexoAbController.h"
#include "platform/app/IJexoAppController.h"
#include "platform/config/IConfigController.h"
#include "platform/helpdesk/IJexoZendesk.h"
#include "platform/utils/IJexoUtils.h"
#include "storage/local/LocalStorage.h"

namespace vellicor::events {

namespace {

// Kept in the application's shared storage instead of a static variable, so it belongs to the
// running application.
struct FirstEventsController {
    Ref<EventsController> Controller;
};

}  // namespace

std::string EventsControllerInitializationManagers::ValidateManagers() const {
    // Gathers all the gaps instead of stopping at the first, so one log line shows them together.
    // Without a scene and Zendesk it reads "Settings.Scene is null. Zendesk is null. ".
    // Settings.Avatars and ModifierController are not asked for, as both may be null.
    std::string missing;
    const auto need = [&](const auto& manager, const char* name) {
        if (!manager) missing += std::string(name) + " is null. ";
    };
    need(Settings.Network, "Settings.Network");
    need(Settings.Scene, "Settings.Scene");
    need(Settings.Ui, "Settings.Ui");
    need(AdapterUi, "AdapterUi");
    need(AdapterLevels, "AdapterLevels");
    need(AdapterTutorial, "AdapterTutorial");
    need(AdapterBanner, "AdapterBanner");
    need(AdapterRewards, "AdapterRewards");
    need(GradualController, "AdapterGradual");
    need(AppController, "AppController");
    need(ConfigController, "ConfigController");
    need(AbController, "AbController");
    need(JexoUtils, "JexoUtils");
    need(ENetwork, "ENetwork");
    need(LocalStorage, "LocalStorage");
    need(Zendesk, "Zendesk");
    need(Awards, "Awards");
    return missing;
}

// Members are built in the order of their declaration in the header, not of this list. The network
// must precede the master config, which must precede the processor, which must precede the public
// API; otherwise a null pointer would be passed on. The banners adapter and the UI receive this
// while later members don't exist yet.
EventsController::EventsController()
    : _network(std::make_shared<SubControllerNetwork>()),
      _masterConfig(std::make_shared<SubControllerMasterConfig>(_network)),
      _packages(std::make_shared<SubControllerPackages>()),
      _bannersAdapter(std::make_shared<SubControllerBannersAdapter>(this)),
      _ui(std::make_shared<SubControllerUi>(this)),
      _localization(std::make_shared<SubControllerLocalization>()),
      _themes(std::make_shared<SubControllerThemes>()),
      _startConditions(std::make_shared<SubControllerStartConditions>()),
      _awards(std::make_shared<SubControllerAwards>()),
      _client(std::make_shared<SubControllerClient>()),
      _eventsProcessor(std::make_shared<SubControllerEventsProcessor>(_masterConfig)),
      _publicApi(std::make_shared<SubControllerPublicApi>(_eventsProcessor)) {
    // Only the first controller registers itself; one created later leaves Instance() unchanged.
    if (!Instance()) App().Shared<FirstEventsController>().Controller = this;
}

EventsController::~EventsController() = default;

EventsController* EventsController::Instance() {
    return Application::Running() ? App().Shared<FirstEventsController>().Controller.Get() : nullptr;
}

// If a manager is missing, it returns before anything is stored, so both flags stay false. While
// the rest runs, IsEnabled() is already true but IsInitialized() is still false.
void EventsController::Initialize(EventsControllerInitializationManagers managers) {
    if (const std::string missing = managers.ValidateManagers(); !missing.empty()) {
        return LogError("The live events stay off: " + missing);
    }
    _managers = std::move(managers);
    _isEnabled = _managers.ConfigController->GetConfigValue("events_core_enabled", 1) == 1;
    if (!_isEnabled) return;

    _coreData = _managers.LocalStorage->CreateDataWrapper<EventsCoreDataController>(
        PathFilesUtils::Syncable().GetRootDirectory(), EventsCoreDataController::FileName);
    // The master config gets its stored data before the cached copy is removed or read below.
    _masterConfig->SetCoreData(_coreData);
    if (_managers.ClearCachedConfig) _masterConfig->RemoveCachedMasterConfig();

    InitializeSubControllers();
    // The types start before the cached configuration is read. Those that refuse the cache are
    // only collected here and are marked in the core data after the read.
    const std::vector<uint32_t> refusingTheCache = InitializeEvents();
    _eventsProcessor->SendAnalyticsInitialAvailability();
    _masterConfig->ReadCachedMasterConfig();
    _coreData->MarkClearConfigRequested(refusingTheCache);

    // Set before the two requests, so whatever runs inside them already sees an initialised
    // framework.
    _isInitialized = true;
    _masterConfig->RequestCachedMasterConfig();
    _masterConfig->RequestMasterConfig();
}

void EventsController::InitializeSubControllers() {
    const EventsControllerInitializationManagers& host = _managers;
    // A new session reaches the timers first, and the event types last.
    Event<platform::JexoSessionState>& session = host.AppController->SessionStateChanged;
    session.Add(EventsTimerBehaviour::Instance(), &EventsTimerBehaviour::OnSessionStateChanged);

    // The network is given the processor here, before the processor has received the event types.
    _network->Initialize({host.ENetwork, host.Settings.Network, host.AppController, host.AbController,
                          host.AdapterBanner, _eventsProcessor});
    session.Add(_masterConfig, &SubControllerMasterConfig::OnSessionStateChanged);
    _packages->Initialize(_network, *host.AppController, host.JexoUtils);
    // InitializeEvents walks the processor's Subs(), so the types have to be handed over before it
    // runs.
    _eventsProcessor->Initialize(host.EventTypeControllers, host.DisabledNewEventsSubs, host.TemporarilyDisabledSubs);
    _bannersAdapter->Initialize();
    _ui->Initialize(host.Settings.Scene, host.Settings.Ui, host.AdapterUi, host.Zendesk);
    _localization->Initialize();
    _themes->Initialize();
    _startConditions->Initialize(host.AppController, host.AdapterTutorial, host.AdapterLevels, host.GradualController);
    // Keep this after the other two subscriptions: the timers and the master config should hear of
    // a session before the event types do.
    session.Add(_eventsProcessor, &SubControllerEventsProcessor::OnSessionStateChanged);
    _awards->Initialize(host.Awards);
    _client->Initialize(host.AdapterLevels);
    _publicApi->Initialize(*host.AdapterLevels);
}

EventInitializationData EventsController::CreateEventInitializationData() const {
    // The fields must stay in the order in which EventInitializationData declares them, as
    // designated initialisers require. ModifierController may be null, so a type has to check it.
    return {.Packages = _packages,
            .Ui = _ui,
            .Localization = _localization,
            .Themes = _themes,
            .StartConditions = _startConditions,
            .Awards = _awards,
            .Rewards = _managers.AdapterRewards,
            .Client = _client,
            .GradualController = _managers.GradualController,
            .ModifierController = _managers.ModifierController};
}

std::vector<uint32_t> EventsController::InitializeEvents() {
    const EventInitializationData data = CreateEventInitializationData();
    std::vector<uint32_t> refusingTheCache;
    for (const auto& type : _eventsProcessor->Subs()) {
        // Declared anew for each type, so one type's refusal doesn't carry over to the next. It
        // stands outside the lambda because it is read after Contain returns.
        bool needClearConfig = false;
        Contain([&] { type->Initialize(data, needClearConfig); });
        if (needClearConfig) refusingTheCache.push_back(type->EventTypeId());

        // Both sides must agree: the type supplies the feature and the game has a setup for its
        // id. If the map holds only 103, only the type with that id gets a setup, and only if it
        // has the feature.
        auto* widgets = type->GetFeature<IEventTypeFeatureWinScreenWidgets>();
        const auto setup = _managers.WidgetSetup.find(type->EventTypeId());
        if (widgets && setup != _managers.WidgetSetup.end()) widgets->SetupWidgetLogic(setup->second);
    }
    return refusingTheCache;
}

}  // namespace vellicor::events
