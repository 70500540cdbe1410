#pragma once

namespace vellicor::services {

class Server;

// The part of the live-operations service that makes up names for simulated players. The names of one reply differ.
void AddNamesService(Server& server);

}  // namespace vellicor::services
