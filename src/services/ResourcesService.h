#pragma once

namespace vellicor::services {

class Server;

// http://resources.localhost/api/v2/: the coordinator, which names the content server as the one CDN, and the content
// endpoint. A resource is a file of "resources" in the served folder; its id is its path there.
void AddResourcesService(Server& server);

}  // namespace vellicor::services
