/*
 * Binds the live events into the game's context, in steps whose order matters. InstallLiveEvents
 * creates the types and the wrapper and binds them with the controller and Api. StartLiveEvents
 * then initialises that wrapper, and InstallGalleryPopups needs Api to be bound already. The
 * deeplink functions look up their services only when a link arrives.
 */
#include "liveops/adapters/events/InstallLiveEvents.h"

#include "app/common/OptionalService.h"
#include "app/events/IAppStateSenders.h"
#include "app/loading/LoadingWindow.h"
#include "core/di/ContextBase.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "liveops/adapters/events/DeeplinkController.h"
#include "liveops/adapters/events/EventTypes.h"
#include "liveops/adapters/events/EventsCoreWrapper.h"
#include "liveops/adapters/events/EventsHostAdapters.h"
#include "liveops/adapters/events/ModulesPopupPriorityManager.h"
#include "liveops/adapters/events/VellicorEventsCoreBannerHolder.h"
#include "liveops/adapters/events/WorldMapHost.h"
#include "liveops/events/core/EventsController.h"
#include "liveops/events/core/delivery/EventCoreSettingsDevScriptable.h"

namespace vellicor::adapters {

namespace {

// Returns false when no Api is bound, just as for a link that the events do not open.
bool OpenEventByLink(const std::string& link) {
    const Ref<EventsAdapterApi> api = ProjectContext::TryGetInstance<EventsAdapterApi>();
    return api && api->TryOpenDeeplink(link);
}

bool OpenTournamentByLink(const std::string& link) {
    return app::OptionalService<app::ITournamentsWrapper>().OpenTournamentsScreenFromDeeplink(link);
}

}  // namespace

// EventsCoreWrapper::Init asks the assets for the network and avatar settings listed here, so this
// registration belongs before StartLiveEvents.
void InstallLiveEventClasses() {
    App()
        .GetAssets()
        .Registry()
        .Add<events::EventCoreSettingsNetworkScriptable, events::EventCoreSettingsAvatarsScriptable,
             events::EventCoreSettingsDevScriptable, VellicorEventsCoreBannerHolder>();
}

void InstallLiveEvents(ContextBase& context) {
    const auto types = std::make_shared<EventTypes>();
    const auto wrapper = std::make_shared<EventsCoreWrapper>(types);
    context.Bind<EventTypes>(types);
    context.Bind<EventsCoreWrapper>(wrapper);
    // The controller and Api are the wrapper's own objects, bound again so that others can ask for
    // them without going through the wrapper.
    context.Bind<events::EventsController>(wrapper->Controller);
    context.BindWithImplementation<app::IEventsAdapterApi>(wrapper->Api);
    // Created before StartLiveEvents initialises the controller, so its subscriptions are in place
    // for events launched during the start.
    context.Bind<awards::IParticipationEvents>(std::make_shared<EventsAdapterParticipation>(wrapper->Controller));
    InstallWorldMapTexts(context);
}

void StartLiveEvents(ContextBase& context) {
    context.GetInstance<EventsCoreWrapper>()->Init(context);
}

void InstallDeeplinks(ContextBase& context) {
    context.Bind<app::IDeeplinkController>(std::make_shared<DeeplinkController>(
        std::vector<DeeplinkController::Adapter>{OpenEventByLink, OpenTournamentByLink}));
}

// The same provider is bound in the context and given to the manager, so both work with one set of
// popups. Api and the loading window are fetched at once and have to be bound beforehand.
void InstallGalleryPopups(ContextBase& context) {
    const auto popups = std::make_shared<screens::MainScreenPopupsProvider>();
    context.Bind<screens::MainScreenPopupsProvider>(popups);
    context.Bind<screens::IModulesPopupPriorityManager>(std::make_shared<ModulesPopupPriorityManager>(
        popups, context.GetInstance<EventsAdapterApi>(), context.GetInstance<app::LoadingWindow>()));
}

}  // namespace vellicor::adapters
