#pragma once

#include <memory>
#include <string>
#include <vector>

#include "app/config/ConfigValue.h"
#include "core/json/JsonValue.h"

namespace vellicor::devtools {

class OverriddenAbParams;

// One group of an A/B test, with the values that its players get.
struct DebugGroupBase {
    std::string Name;
    std::vector<std::pair<app::ConfigValue, JsonValue>> GroupValues;

    void ApplyValues(OverriddenAbParams& record) const;  // the caller saves the record
};

// An A/B test whose groups a tester can choose on the device.
class DebugTestBase {
public:
    virtual ~DebugTestBase() = default;

    std::string Name;  // also the preference that holds the chosen group
    std::vector<DebugGroupBase> Groups;

    std::vector<std::string> GetGroupNames() const;  // without the test's name
    void ApplyValues(int index, OverriddenAbParams& record) const { Groups.at(index).ApplyValues(record); }
};

// The tests that the override window offers.
struct DebugAbTests {
    using Tests = std::vector<std::shared_ptr<DebugTestBase>>;

    static void AddDebugTest(std::shared_ptr<DebugTestBase> test);
    static void RemoveDebugTest(const std::shared_ptr<DebugTestBase>& test);
    static const Tests& GetTests();
};

}  // namespace vellicor::devtools
