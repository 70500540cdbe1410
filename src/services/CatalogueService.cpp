#include "services/CatalogueService.h"

#include "core/extensions/ParseWhole.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "levels/catalogue/OrvilRecords.h"
#include "services/server/Server.h"

namespace vellicor::services {

namespace {

// The game's default copies are what this service answered when the game was built.
constexpr const char* RegularCatalogue = "OrvilDefaultCatalog-Android";
constexpr const char* BonusCatalogue = "OrvilDefaultBonusCatalog-Android";

Handler CatalogueOf(const char* file) {
    return [file](const Request& request) { return Reply{.Body = App().GetAssets().File(file)}.Tagged(request); };
}

// A segment of players asks for its catalogue by id. There is one order of pictures, so all get the same levels.
Reply CatalogueOfSegment(const Request& request) {
    int id = 0;
    if (!ParseWhole(request.Rest, id)) return Reply::NotFound();
    const Request stored{.Body = App().GetAssets().File(RegularCatalogue)};
    auto catalogue = stored.Record<levels::OrvilRegularCatalogServerData>();
    catalogue->CatalogId = id;
    return Reply::Record(*catalogue).Tagged(request);
}

}  // namespace

void AddCatalogueService(Server& server) {
    server.Host("catalogue")
        .Post("/api/v1/regular", CatalogueOf(RegularCatalogue))
        .Post("/api/v1/regular/*", &CatalogueOfSegment)
        .Post("/api/v1/bonus", CatalogueOf(BonusCatalogue));
}

}  // namespace vellicor::services
