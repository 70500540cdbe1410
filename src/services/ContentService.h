#pragma once

#include <string>

namespace vellicor::services {

class Server;

// The address under which other services list the content server for their clients; it doesn't end in a slash.
inline constexpr const char* ContentAddress = "http://content.localhost";

// The folder of the built files that the content server hands out: what assets/served describes, packed.
std::string ServedFolder();

// http://content.localhost/: files as they are. "/levels/<quality>/<number>/level.bundle" and its preview come from the
// packed pictures, every other path from the served folder.
void AddContentService(Server& server);

}  // namespace vellicor::services
