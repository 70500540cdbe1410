#pragma once

#include <string>
#include <vector>

#include "core/json/JsonValue.h"
#include "devtools/menu/pages/ab_tests/AbTestsRecords.h"

namespace vellicor::services {

class Server;

// Lets a tester put a device into A/B groups. assets/host/ab-tests.json names the tests, and says what each group
// changes in the configuration. A device has a list in each environment, sandbox and production, and the one that was
// written last is in force.
void AddPlayerDebugService(Server& server);

struct DebugAssignment {
    std::vector<devtools::AbTest> Groups;
    std::vector<JsonValue> ConfigurationPatches;
};

// Returns what is in force for the device.
DebugAssignment GetDebugAssignment(Server& server, const std::string& deviceId);

}  // namespace vellicor::services
