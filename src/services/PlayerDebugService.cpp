/*
 * Keeps the A/B groups that a tester has chosen for a device, one list for each environment, and
 * tells which of them apply. The routes read and write the table, while GetDebugAssignment gives
 * the server's own code the groups in force and their patches. Which environment is in force isn't
 * stored as such: it is that of the device's row with the highest id, so each write must create a
 * new row. The tests on offer come from the assets, and decide what may be stored and which
 * patches apply.
 */
#include "services/PlayerDebugService.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "services/server/Database.h"
#include "services/server/Server.h"

namespace vellicor::services {

namespace {

using devtools::AbTest;

constexpr const char* SandboxEnvironment = "sandbox";
constexpr size_t MostDebugAssignments = 100;

// Test to group to the patch of the configuration.
JsonValue OfferedAbTests() {
    return JsonValue::Parse(App().GetAssets().File("host/ab-tests.json"));
}

// Each access goes through here first, so the table exists before it is queried. The unique pair
// lets a write replace the row of its environment, and AUTOINCREMENT never reuses an id.
Database& WithDebugGroups(Database& database) {
    database.Run(
        "CREATE TABLE IF NOT EXISTS debug_groups (id INTEGER PRIMARY KEY AUTOINCREMENT, device TEXT, "
        "environment TEXT, ab TEXT, UNIQUE (device, environment))");
    return database;
}

// Returns the environment that was written last, or an empty string.
std::string EnvironmentInForce(Database& database, const std::string& device) {
    const auto row = database.First("SELECT environment FROM debug_groups WHERE device = ? ORDER BY id DESC", {device});
    return row ? (*row)[0].Text() : "";
}

std::vector<AbTest> StoredDebugGroups(Database& database, const std::string& device, const std::string& environment) {
    const auto row =
        database.First("SELECT ab FROM debug_groups WHERE device = ? AND environment = ?", {device, environment});
    return row ? FromJson<std::vector<AbTest>>((*row)[0].Text()) : std::vector<AbTest>();
}

Reply ReadDebugGroups(Database& database, const Request& request, const std::string& environment) {
    const std::string device = request.Headers.Get("X-Jexo-Qorv");
    if (device.empty()) return Reply::Json(JsonValue::From(devtools::AbTestsResponse{.Errors = {"No device id."}}));
    // The two may speak of different environments: the flag tells which is in force, and the list
    // belongs to the one in the request's path.
    devtools::AllTests tests{.ForceSandbox = EnvironmentInForce(database, device) == SandboxEnvironment,
                             .Ab = StoredDebugGroups(database, device, environment)};
    const JsonValue offered = OfferedAbTests();
    for (const auto& [name, groups] : offered.Members()) {
        tests.Available.push_back({name});
        for (const auto& [group, patch] : groups.Members()) tests.Available.back().Groups.push_back(group);
    }
    return Reply::Json(JsonValue::From(devtools::AbTestsResponse{.Success = true, .Content = std::move(tests)}));
}

Reply WriteDebugGroups(Database& database, const Request& request, const std::string& environment) {
    const std::string device = request.Headers.Get("X-Jexo-Qorv");
    const JsonValue body = request.Json(), offered = OfferedAbTests();
    if (device.empty()) throw BadRequest("the request names no device");
    // The shape is checked before the body is converted to records.
    if (!body["ab"].IsList() || body["ab"].Count() > MostDebugAssignments) throw BadRequest("expected a list \"ab\"");
    auto groups = body.To<devtools::AbTestWrapper>().Ab;
    // The client sends back what it has read, and that may name a test that has ended since.
    std::erase_if(groups, [&](const AbTest& test) { return !offered[test.Name].Find(test.Group); });
    // REPLACE deletes the old row and inserts one with a new id, which puts this environment in
    // force. After sandbox as 5 and production as 6, sandbox written again becomes 7 and wins. An
    // empty list is stored as well, and has the same effect.
    database.Run("REPLACE INTO debug_groups (device, environment, ab) VALUES (?, ?, ?)",
                 {device, environment, ToJson(groups)});
    return Reply::Json(JsonValue::Object{{"success", true}});
}

}  // namespace

void AddPlayerDebugService(Server& server) {
    for (const std::string environment : {SandboxEnvironment, "production"}) {
        const auto route = [&](auto answer) {
            // The handler outlives this loop, so it copies the environment and the function. It
            // refers to the server, which must exist for as long as its routes are used.
            return [&server, answer, environment](const Request& request) {
                return answer(WithDebugGroups(server.GetDatabase()), request, environment);
            };
        };
        const std::string path = "/player/device/debug/" + environment;
        server.Host("player").Get(path, route(ReadDebugGroups)).Post(path, route(WriteDebugGroups));
    }
}

DebugAssignment GetDebugAssignment(Server& server, const std::string& deviceId) {
    DebugAssignment assignment;
    // No request is being answered here, so the database is borrowed for the two queries only. The
    // patches are looked up after it is given back.
    server.UseDatabase([&](Database& database) {
        const std::string environment = EnvironmentInForce(WithDebugGroups(database), deviceId);
        assignment.Groups = StoredDebugGroups(database, deviceId, environment);
    });
    const JsonValue offered = OfferedAbTests();
    for (const AbTest& test : assignment.Groups) {
        // A stored group that is no longer offered stays in the list, but adds no patch.
        if (const JsonValue* patch = offered[test.Name].Find(test.Group)) {
            assignment.ConfigurationPatches.push_back(*patch);
        }
    }
    return assignment;
}

}  // namespace vellicor::services
