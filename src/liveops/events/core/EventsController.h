#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/Object.h"
#include "liveops/events/core/EventCoreSettings.h"
#include "liveops/events/core/IEventTypeController.h"
#include "liveops/events/core/IntegrationInterfaces.h"
#include "ui/cards/WidgetSelectionHelper.h"

namespace vellicor::awards {
class AwardsManager;
}
namespace vellicor::net {
class ENetwork;
}
namespace vellicor::platform {
class IConfigController;
class IJexoAbController;
class IJexoAppController;
class IJexoUtils;
class IJexoZendesk;
}  // namespace vellicor::platform
namespace vellicor::storage {
class LocalStorage;
}

namespace vellicor::events {

class EventsCoreDataController;
class SubControllerBannersAdapter;
class SubControllerEventsProcessor;
class SubControllerMasterConfig;
class SubControllerNetwork;
class SubControllerPublicApi;

// Everything that the framework gets from the game. It looks nothing up by itself.
struct EventsControllerInitializationManagers {
    // Whatever asks all types asks them in this order.
    std::vector<std::shared_ptr<IEventTypeController>> EventTypeControllers;
    EventCoreSettingsScriptable Settings;
    std::shared_ptr<IEventsAdapterUi> AdapterUi;
    std::shared_ptr<IEventsAdapterLevels> AdapterLevels;
    std::shared_ptr<IEventsAdapterTutorial> AdapterTutorial;
    std::shared_ptr<IEventsAdapterBannerType> AdapterBanner;
    std::shared_ptr<IEventsAdapterRewards> AdapterRewards;
    Ref<engagement::IGradualController> GradualController;
    Ref<platform::IJexoAppController> AppController;
    Ref<platform::IConfigController> ConfigController;
    Ref<platform::IJexoAbController> AbController;
    Ref<platform::IJexoUtils> JexoUtils;
    Ref<net::ENetwork> ENetwork;
    Ref<storage::LocalStorage> LocalStorage;
    Ref<platform::IJexoZendesk> Zendesk;
    Ref<awards::AwardsManager> Awards;
    Ref<engagement::IModifierController> ModifierController;  // may be null
    std::map<uint32_t, WidgetSetups> WidgetSetup;             // by type id
    bool ClearCachedConfig = false;
    std::vector<uint32_t> DisabledNewEventsSubs;    // types whose events may go on, but not start
    std::vector<uint32_t> TemporarilyDisabledSubs;  // types that are hidden from the game

    // Names what is missing; the text is empty if nothing is.
    std::string ValidateManagers() const;
};

// The root of the live events. It owns the framework's parts and initialises the event types. From then on they are
// driven by the configuration (first the cached copy, then the service's), by sessions, timers and the public API.
class EventsController : public Object {
public:
    EventsController();
    ~EventsController() override;

    // Returns the first controller of this run, or null. Components of an event's screens find the framework by it.
    static EventsController* Instance();

    // The framework stays off if something is missing, or if "events_core_enabled" is not 1.
    void Initialize(EventsControllerInitializationManagers managers);
    bool IsEnabled() const { return _isEnabled; }
    bool IsInitialized() const { return _isInitialized; }

    SubControllerPublicApi& PublicApi() const { return *_publicApi; }
    SubControllerMasterConfig& MasterConfig() const { return *_masterConfig; }
    SubControllerEventsProcessor& EventsProcessor() const { return *_eventsProcessor; }
    SubControllerPackages& Packages() const { return *_packages; }
    SubControllerStartConditions& StartConditions() const { return *_startConditions; }
    SubControllerAwards& Awards() const { return *_awards; }
    SubControllerClient& Client() const { return *_client; }
    SubControllerBannersAdapter& BannersAdapter() const { return *_bannersAdapter; }
    SubControllerUi& Ui() const { return *_ui; }
    SubControllerLocalization& Localization() const { return *_localization; }
    SubControllerThemes& Themes() const { return *_themes; }
    const EventCoreSettingsScriptable& Settings() const { return _managers.Settings; }

private:
    void InitializeSubControllers();
    EventInitializationData CreateEventInitializationData() const;
    std::vector<uint32_t> InitializeEvents();  // returns the types that refuse the cached configuration

    std::shared_ptr<SubControllerNetwork> _network;
    std::shared_ptr<SubControllerMasterConfig> _masterConfig;
    std::shared_ptr<SubControllerPackages> _packages;
    std::shared_ptr<SubControllerBannersAdapter> _bannersAdapter;
    std::shared_ptr<SubControllerUi> _ui;
    std::shared_ptr<SubControllerLocalization> _localization;
    std::shared_ptr<SubControllerThemes> _themes;
    std::shared_ptr<SubControllerStartConditions> _startConditions;
    std::shared_ptr<SubControllerAwards> _awards;
    std::shared_ptr<SubControllerClient> _client;
    std::shared_ptr<EventsCoreDataController> _coreData;
    // These hold the event types. They come last so that the types are destroyed before the parts that they use.
    std::shared_ptr<SubControllerEventsProcessor> _eventsProcessor;
    std::shared_ptr<SubControllerPublicApi> _publicApi;
    EventsControllerInitializationManagers _managers;
    bool _isEnabled = false, _isInitialized = false;
};

}  // namespace vellicor::events
