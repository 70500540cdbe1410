#pragma once

#include <memory>

#include "liveops/adapters/events/EventsAdapterApi.h"

namespace vellicor::core {
class IContext;
}
namespace vellicor::events {
class ClientEventsBannersProvider;
class EventsController;
struct EventsControllerInitializationManagers;
}  // namespace vellicor::events
namespace vellicor::retention {
class VellicorNotificationsController;
}

namespace vellicor::adapters {

class EventTypes;

// Owns the live events for the game: it creates their types, hands the framework the game's services, and then starts
// the levels and schedules the reminders that the events ask for. Everything else goes through Api.
class EventsCoreWrapper : public Object {
public:
    explicit EventsCoreWrapper(std::shared_ptr<EventTypes> types);

    const std::shared_ptr<events::EventsController> Controller;
    const std::shared_ptr<EventsAdapterApi> Api;

    void Init(core::IContext& services);
    bool IsEnabled() const;

    // Raised when an event's own level has loaded, just before the event hears of its start. The flag says whether the
    // level continues saved progress.
    Event<const events::EventPlayRequest&, bool> OwnLevelLoaded;

private:
    void AddAdapters(events::EventsControllerInitializationManagers& managers, core::IContext& services);
    void AddEventTypes(events::EventsControllerInitializationManagers& managers, core::IContext& services) const;
    void RequestLevelStart(const events::EventPlayRequest& request);
    void OnScheduleNotificationsRequest();

    std::shared_ptr<EventTypes> _types;
    std::shared_ptr<events::ClientEventsBannersProvider> _banners;
    Ref<retention::VellicorNotificationsController> _notifications;
};

}  // namespace vellicor::adapters
