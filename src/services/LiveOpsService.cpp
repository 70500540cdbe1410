/*
 * Builds the configuration from two sources: the events around the present moment, and the runs
 * that the client says it holds, which the calendar rebuilds from their ids. The calendar is read
 * at the first request for the configuration and then kept, so a later postponement has no effect
 * on it.
 */
#include "services/LiveOpsService.h"

#include <cstdlib>
#include <sstream>

#include "services/ContentService.h"
#include "services/EventsCalendar.h"
#include "services/server/Server.h"

namespace vellicor::services {

namespace {

constexpr int MostHeldEvents = 64;

Reply EventsConfigurationOf(const EventsCalendar& calendar, const Request& request) {
    events::MasterConfig config{.Success = true, .Content = calendar.EventsAround(DateTime::UtcNow())};
    std::istringstream held(request.Headers.Get("X-Jexo-Cached"));
    std::string text;
    // The limit is on the entries read, not on the events found, so a long header can't cause
    // endless lookups.
    for (int count = 0; count < MostHeldEvents && std::getline(held, text, ','); ++count) {
        const auto id = static_cast<uint32_t>(std::strtoul(text.c_str(), nullptr, 10));
        // This also skips an id that the header names twice.
        if (std::ranges::count(config.Content, id, &events::MasterConfigEvent::Id) > 0) continue;
        if (auto event = calendar.EventOfId(id)) config.Content.push_back(std::move(*event));
    }
    // A later day gives a higher id, so this puts the oldest first again after the held ones were
    // appended.
    std::ranges::sort(config.Content, {}, &events::MasterConfigEvent::Id);
    return Reply::Record(config).Tagged(request);
}

Reply EventsContentServers(const Request&) {
    return Reply::Record(events::CdnResponse{.Success = true, .Content = events::CdnContent{{ContentAddress}}});
}

}  // namespace

void AddLiveOpsService(Server& server) {
    AddLiveOpsService(server, &EventsCalendar::Shipped);
}

void AddLiveOpsService(Server& server, std::function<EventsCalendar()> readCalendar) {
    // Copies of the handler share this one calendar.
    const auto calendar = std::make_shared<std::optional<EventsCalendar>>();
    server.Host("liveops")
        .Get("/api/v2/coord", &EventsContentServers)
        .Get("/api/v2/event_core", [calendar, readCalendar](const Request& request) {
            if (!*calendar) *calendar = readCalendar();
            return EventsConfigurationOf(**calendar, request);
        });
}

}  // namespace vellicor::services
