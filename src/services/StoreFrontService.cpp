/*
 * Picks an economy type from the A/B tests in the posted body and replies with the built-in
 * document of that type, tagged for the request.
 */
#include "services/StoreFrontService.h"

#include "core/json/JsonValue.h"
#include "economy/storefront/StoreFrontConfig.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "services/server/Server.h"

namespace vellicor::services {

namespace {

constexpr int ShippedEconomyType = 2, LastEconomyType = 4;

// The first test whose group names a type from 1 to 4 decides: "iap_economy_3" gives 3, while
// "iap_economy_5" matches nothing and, like an empty list, ends at the shipped type 2.
int EconomyTypeOf(const JsonValue& abTests) {
    for (const JsonValue& test : abTests.Items()) {
        for (int type = 1; type <= LastEconomyType; ++type) {
            if (test["group"] == JsonValue("iap_economy_" + std::to_string(type))) return type;
        }
    }
    return ShippedEconomyType;
}

// The documents are the very ones that the game brings along.
Reply StoreFrontDocument(const Request& request) {
    const JsonValue body = request.Json();
    if (!body["ab"].IsList()) throw BadRequest("the body has no list \"ab\"");
    const std::string path = economy::StoreFrontConfig::BuiltInPath(EconomyTypeOf(body["ab"]));
    return Reply{.Body = App().GetAssets().File(path), .ContentType = "application/json"}.Tagged(request);
}

}  // namespace

void AddStoreFrontService(Server& server) {
    server.Host("storefront").Post("/api/v1/config", &StoreFrontDocument);
}

}  // namespace vellicor::services
