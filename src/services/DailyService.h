#pragma once

namespace vellicor::services {

class Server;

// http://daily.localhost/: the daily challenge's catalogue, with a pack and a cup for whichever months are asked for.
// It also adds the packs and their levels to the content server, under "/daily/".
void AddDailyService(Server& server);

}  // namespace vellicor::services
