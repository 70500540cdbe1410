/*
 * Holds the list of debug tests and turns a chosen group into override texts. The list is shared
 * through the application object, so every caller of these static methods sees the same tests.
 * Applying a group only changes the record in memory.
 */
#include "devtools/ab/DebugAbTests.h"

#include <algorithm>

#include "app/config/ConfigValueExtensions.h"
#include "core/extensions/ReplaceAll.h"
#include "devtools/ab/OverriddenAbParams.h"
#include "engine/Application.h"

namespace vellicor::devtools {

namespace {

struct RegisteredDebugTests {
    DebugAbTests::Tests Tests;
};

// The text depends on the key's options. With a Type it is the value's JSON text, and without
// listed values the plain string. Otherwise it is the position in the list: the second of three
// options gives "1", and a value not listed gives "-1".
std::string OverrideTextOf(app::ConfigValue key, const JsonValue& value) {
    const auto options = app::ConfigValueOptions::Of(key);
    if (options.Type) return value.ToText();
    if (options.Values.empty()) return value.To<std::string>();
    const auto found = std::ranges::find(options.Values, value, [](const auto& member) {
        return std::visit([](const auto& plain) { return JsonValue(plain); }, member);
    });
    return std::to_string(found == options.Values.end() ? -1 : found - options.Values.begin());
}

}  // namespace

void DebugGroupBase::ApplyValues(OverriddenAbParams& record) const {
    // Keys outside the group keep the texts they had, so a record can carry values of several
    // tests.
    for (const auto& [key, value] : GroupValues) record.Texts[key] = OverrideTextOf(key, value);
}

std::vector<std::string> DebugTestBase::GetGroupNames() const {
    std::vector<std::string> names;
    for (const DebugGroupBase& group : Groups) names.push_back(ReplaceAll(group.Name, Name, ""));
    return names;
}

void DebugAbTests::AddDebugTest(std::shared_ptr<DebugTestBase> test) {
    App().Shared<RegisteredDebugTests>().Tests.push_back(std::move(test));
}

void DebugAbTests::RemoveDebugTest(const std::shared_ptr<DebugTestBase>& test) {
    Tests& tests = App().Shared<RegisteredDebugTests>().Tests;
    // Tests are compared by pointer, so an equal copy does not match, and an unregistered test
    // changes nothing.
    if (const auto found = std::ranges::find(tests, test); found != tests.end()) tests.erase(found);
}

const DebugAbTests::Tests& DebugAbTests::GetTests() {
    return App().Shared<RegisteredDebugTests>().Tests;
}

}  // namespace vellicor::devtools
