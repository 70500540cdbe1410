#pragma once

namespace vellicor::services {

class Server;

// Tells the shop what to sell. A player in the A/B group "iap_economy_N" gets the document of that economy type, and
// everybody else that of the shipped type.
void AddStoreFrontService(Server& server);

}  // namespace vellicor::services
