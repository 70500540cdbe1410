#pragma once

#include <functional>

namespace vellicor::services {

class Server;
struct EventsCalendar;

// http://liveops.localhost/: tells the game which live events there are, and where their packages are.
//
//     GET /api/v2/event_core   the configuration: the calendar's events around today, and those that the client still
//                              holds ("X-Jexo-Cached"), so that it can show their end and clear them away
//     GET /api/v2/coord        the list of content servers
void AddLiveOpsService(Server& server);
void AddLiveOpsService(Server& server, std::function<EventsCalendar()> readCalendar);  // it is read at first use

}  // namespace vellicor::services
