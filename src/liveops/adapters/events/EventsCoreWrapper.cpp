/*
 * Joins the event framework to the game. Init registers the banner provider, gathers the game's
 * services, adapters and event types into one managers object, and moves that object into the
 * controller, so it has to be complete before Initialize. Afterwards control comes back through
 * two callbacks. A level request opens the game, with the request stored in Api while its level
 * loads and is played. A notification request turns the events' reminders into scheduled
 * notifications. Segments, the no-internet popup and notification priorities are looked up in the
 * shared table of types by the type's id.
 */
#include "liveops/adapters/events/EventsCoreWrapper.h"

#include <fmt/format.h>

#include "app/ads/AdsVellicorManager.h"
#include "app/common/Constants.h"
#include "app/popups/NoInternetPopupController.h"
#include "core/di/ProjectContext.h"
#include "core/extensions/DateTimeExtensions.h"
#include "engagement/gradual/GradualConditionsController.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "game/modifiers/ModifiersWrapper.h"
#include "game/window/GamePlayController.h"
#include "levels/flow/EventLevelsIdsCleaner.h"
#include "levels/model/MainModel.h"
#include "liveops/adapters/events/EventTypes.h"
#include "liveops/adapters/events/EventsHostAdapters.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/events/core/EventsController.h"
#include "liveops/events/ui/EventUiSettings.h"
#include "liveops/events/ui/banners/SubControllerBannersAdapter.h"
#include "net/http/ENetwork.h"
#include "platform/ab/IJexoAbController.h"
#include "platform/app/IJexoAppController.h"
#include "platform/config/IConfigController.h"
#include "platform/helpdesk/IJexoZendesk.h"
#include "platform/utils/IJexoUtils.h"
#include "retention/notifications/VellicorNotificationsController.h"
#include "savedata/player/PlayerData.h"
#include "screens/main/banners/ClientBannersProviderAggregate.h"
#include "storage/local/LocalStorage.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::adapters {

namespace {

// Each settings class has to supply a Shipped constant that names its asset; a class without one
// does not compile here.
template <class Settings>
std::shared_ptr<Settings> ShippedEventSettings() {
    return App().GetAssets().Get<Settings>(Settings::Shipped);
}

// Designated initialisers must follow the order in which the struct declares its fields, so a new
// service has to go at its own place in this list. The adapters, the type controllers and the
// widget setups are not set here; Init adds them afterwards.
events::EventsControllerInitializationManagers ServicesForEvents(IContext& services) {
    return {
        .Settings = {ShippedEventSettings<events::EventCoreSettingsNetworkScriptable>(),
                     ShippedEventSettings<events::EventCoreSettingsSceneScriptable>(),
                     ShippedEventSettings<events::EventCoreSettingsUiScriptable>(),
                     ShippedEventSettings<events::EventCoreSettingsAvatarsScriptable>()},
        .GradualController = services.GetInstance<engagement::GradualConditionsController>(),
        .AppController = services.GetInstance<platform::IJexoAppController>(),
        .ConfigController = services.GetInstance<platform::IConfigController>(),
        .AbController = services.GetInstance<platform::IJexoAbController>(),
        .JexoUtils = services.GetInstance<platform::IJexoUtils>(),
        .ENetwork = services.GetInstance<net::ENetwork>(),
        .LocalStorage = services.GetInstance<storage::LocalStorage>(),
        .Zendesk = services.GetInstance<platform::IJexoZendesk>(),
        .Awards = services.GetInstance<awards::AwardsManager>(),
        .ModifierController = services.GetInstance<game::ModifiersWrapper>()->ModifierController(),
    };
}

// A request that can use any level gets the next level of the main game, read at the moment of the
// request. Any other request gets a level made for the event. Callers have to check the result for
// null.
std::shared_ptr<levels::LevelModel> LevelOf(const events::EventPlayRequest& request) {
    if (!request.UseAnyLevel()) return levels::LevelModel::TryCreateForEventLevel(request);
    const auto mainModel = ProjectContext::GetInstance<levels::MainModel>();
    return mainModel->GetLevels().TryGetLevelModelByGeneralIndex(mainModel->NextLevelIndex());
}

}  // namespace

// Api is built from the address of the controller's public API, so Controller has to exist first.
// Members are initialised in the order in which the header declares them, whatever the order here,
// so the two declarations must not be swapped.
EventsCoreWrapper::EventsCoreWrapper(std::shared_ptr<EventTypes> types)
    : Controller(std::make_shared<events::EventsController>()),
      Api(std::make_shared<EventsAdapterApi>(&Controller->PublicApi())),
      _types(std::move(types)) {}

bool EventsCoreWrapper::IsEnabled() const {
    return Controller->IsInitialized();
}

void EventsCoreWrapper::Init(IContext& services) {
    _banners = std::make_shared<events::ClientEventsBannersProvider>();
    services.GetInstance<screens::ClientBannersProviderAggregate>()->AddProvider(_banners);
    // Subscribed before Initialize, so that an event which finishes while the controller starts up
    // would not be missed.
    Controller->PublicApi().Events.EventFinished.Add(
        services.GetInstance<levels::EventLevelsIdsCleaner>().Get(),
        &levels::EventLevelsIdsCleaner::AttemptRemoveInactiveCoreEventsWithLevelData);

    events::EventsControllerInitializationManagers managers = ServicesForEvents(services);
    AddAdapters(managers, services);
    AddEventTypes(managers, services);
    // The managers object is moved away here and must not be read afterwards.
    Controller->Initialize(std::move(managers));

    // OnScheduleNotificationsRequest gets its reminders from the controller, through Api, so it is
    // subscribed only once the controller has been initialised.
    _notifications = services.GetInstance<retention::VellicorNotificationsController>();
    _notifications->ScheduleNotificationsRequest.Add(this, &EventsCoreWrapper::OnScheduleNotificationsRequest);
}

void EventsCoreWrapper::AddAdapters(events::EventsControllerInitializationManagers& managers, IContext& services) {
    const auto player = services.GetInstance<savedata::PlayerData>();
    // The function shares ownership of the types but only refers to services, and the levels
    // adapter keeps it, so the context has to outlive that adapter. A type without a Segmentation
    // function gets segment 0.
    const auto segmentOf = [types = _types, &services](uint32_t typeId) {
        const auto& segmentation = types->Of(typeId).Segmentation;
        return segmentation ? segmentation(services) : 0;
    };
    // The count is read once: 0 completed levels means the tutorial is still to come, 1 or more
    // means it is done. A player who starts at 0 is moved on later by ClientTutorialCompleted.
    const auto tutorial = std::make_shared<EventsAdapterTutorial>(player->CompletedLevelsCount() > 0);
    const auto levels = std::make_shared<EventsAdapterLevels>(WhileAlive(this, &EventsCoreWrapper::RequestLevelStart),
                                                              player, segmentOf);
    // Api and the framework get the same two objects, so what the game reports through Api reaches
    // the adapters that the framework holds.
    Api->Init(tutorial, levels);
    managers.AdapterTutorial = tutorial;
    managers.AdapterLevels = levels;
    managers.AdapterUi = std::make_shared<EventsAdapterUi>();
    managers.AdapterBanner = std::make_shared<EventsAdapterBannerType>();
    managers.AdapterRewards =
        std::make_shared<EventsAdapterRewards>(services.GetInstance<app::AdsVellicorManager>(), player);
}

void EventsCoreWrapper::AddEventTypes(events::EventsControllerInitializationManagers& managers,
                                      IContext& services) const {
    for (const HostedEventType& type : _types->Rows) {
        // A row without a factory gets neither a controller nor widgets, but it stays in the
        // table.
        if (!type.Create) continue;
        managers.EventTypeControllers.push_back(type.Create(services));
        // A type without widget setups gets no entry in the map, rather than an empty one.
        if (!type.WidgetSetups.empty()) managers.WidgetSetup[type.Id] = type.WidgetSetups;
    }
}

// The level is found before anything is changed, so when there is none the player sees the
// no-internet popup of the event's type and the current request stays as it was.
void EventsCoreWrapper::RequestLevelStart(const events::EventPlayRequest& request) {
    const std::shared_ptr<levels::LevelModel> level = LevelOf(request);
    if (!level) {
        ProjectContext::GetInstance<ui::WindowsManager>()->Open<app::NoInternetPopupController>(
            app::NoInternetPopupConfig{.Placement = _types->Of(request.EventType).NoInternetPlacement}, true);
        return;
    }
    // The request and the level are captured by value, because loading may end after this method
    // has returned and the caller's request is gone. For a request that uses any level, the
    // callback raises nothing.
    const auto onLoaded = [this, request, level] {
        if (request.UseAnyLevel()) return;
        OwnLevelLoaded(request, level->Data->IsInProcess());
        Api->EventLevelStarted();
    };
    // A request that stayed would make the next level of the gallery pass for one of the event.
    const auto onFailed = [this](const levels::LevelFailure&) { Api->ResetCurrentEventPlayRequest(); };
    // Stored before OpenGame, since a failure may be reported from within that call. Stored
    // afterwards, the request would be set again just after onFailed had cleared it.
    Api->SetCurrentEventPlayRequest(request);
    ProjectContext::GetInstance<game::GamePlayController>()->OpenGame(
        level, false, app::Constants::Windows::LoScreen,
        {.OnLevelLoaded = WhileAlive(this, onLoaded), .OnLevelLoadFailed = WhileAlive(this, onFailed)});
}

void EventsCoreWrapper::OnScheduleNotificationsRequest() {
    // The id is a hash of the name and the event together: a reminder named daily in events 7 and
    // 8 is hashed as daily:7 and daily:8, so neither replaces the other. The cast to int can make
    // an id negative.
    for (const events::EventNotificationData& reminder : Api->GetNotifications()) {
        // A reminder replaces the one with its id, and the events of a type all use the same few names.
        const uint32_t id = net::HashValue::Hash(fmt::format("{}:{}", reminder.NotificationId, reminder.EventId));
        // Events choose the time on the device's clock, so it must not be converted from UTC.
        _notifications->ScheduleEventsCoreNotification(FromUnixTimestamp(reminder.TimeUnixSec), reminder.Title,
                                                       reminder.Text, static_cast<int>(id),
                                                       _types->Of(reminder.EventType).NotificationPriority);
    }
}

}  // namespace vellicor::adapters
