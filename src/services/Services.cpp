#include "services/Services.h"

#include "core/json/JsonValue.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "services/AwardsService.h"
#include "services/CatalogueService.h"
#include "services/ContentService.h"
#include "services/DailyService.h"
#include "services/GoalsService.h"
#include "services/LiveOpsService.h"
#include "services/NamesService.h"
#include "services/PlayerDebugService.h"
#include "services/ResourcesService.h"
#include "services/StoreFrontService.h"
#include "services/leaderboards/LeaderboardsService.h"
#include "services/server/Server.h"
#include "services/tournaments/TournamentsService.h"

namespace vellicor::services {

namespace {

// For looking at the servers with a browser or curl: http://catalogue.localhost:PORT/. With 0 only the game reaches them.
int PortToOpen() {
    return JsonValue::Parse(App().GetAssets().File("host/servers.json"))["Port"].To<int>();
}

}  // namespace

// A line a service. Each only names its routes here, and reads its content when it is first asked.
void Start() {
    Server& server = Server::Current();
    AddAwardsService(server);
    AddCatalogueService(server);
    AddContentService(server);
    AddDailyService(server);
    AddGoalsService(server);
    AddLeaderboardsService(server);
    AddLiveOpsService(server);
    AddNamesService(server);
    AddPlayerDebugService(server);
    AddResourcesService(server);
    AddStoreFrontService(server);
    AddTournamentsService(server);
    if (const int port = PortToOpen()) server.OpenPort(port);
}

}  // namespace vellicor::services
