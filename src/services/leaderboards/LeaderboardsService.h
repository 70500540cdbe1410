#pragma once

namespace vellicor::services {

class Server;

// http://leaderboards.localhost/: the races of the postcard event with leaderboards. "/timestamp" is the clock, and
// "/v1/INSTALLATION/USER/EVENT/STAGE" takes a player's result in a stage and returns its standings.
//
// A score only ever grows, and a finish counts at the moment it first arrives, so a result may be sent any number of
// times. The state token stands for a reply; a client that echoes the current one gets 304. An event that the calendar
// doesn't have gets 406.
void AddLeaderboardsService(Server& server);

}  // namespace vellicor::services
