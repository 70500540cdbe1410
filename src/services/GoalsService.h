#pragma once

namespace vellicor::services {

class Server;

// http://goals.localhost/: announces the balance of today's goals and the packages of their secret levels, which are
// authored in assets/served/goals. It also adds the numbered packages to the content server, under "/goals/packages/".
void AddGoalsService(Server& server);

}  // namespace vellicor::services
