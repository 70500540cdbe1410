#pragma once

#include <string>

namespace vellicor::services {

class Server;
struct Reply;
struct Request;

// The address under which other services list the content server for their clients; it doesn't end in a slash.
inline constexpr const char* ContentAddress = "http://content.localhost";

// The folder of the built files that the content server hands out: what assets/served describes, packed.
std::string ServedFolder();

// Serves "<quality>/<level id>/level.bundle", or the preview beside it, from the packed pictures.
Reply LevelFile(const Request& request);

// http://content.localhost/: the levels lie under "/levels", and every other path is a file of the served folder.
void AddContentService(Server& server);

}  // namespace vellicor::services
