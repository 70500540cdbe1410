#pragma once

#include <string>
#include <vector>

#include "core/json/JsonValue.h"
#include "tests/support/SentEvents.h"

namespace vellicor::events {

using Words = std::vector<std::string>;

// Takes the analytics of one event type whose name begins with `prefix`. Each is returned as the values of these
// parameters with spaces between, leaving out those that are missing or empty. "name" stands for the report's name.
inline Words TakeReportValues(tests::SentEvents& sent, const std::string& typeName, const std::string& prefix,
                              const Words& parameters) {
    Words reports;
    for (const std::string& line : sent.Take(prefix)) {
        if (line.find('"' + typeName + '"') == std::string::npos) continue;
        JsonValue report = JsonValue::Parse(line.substr(line.find(' ')));
        report["name"] = line.substr(0, line.find(' '));
        std::string& values = reports.emplace_back();
        for (const std::string& parameter : parameters) {
            const std::string value = report[parameter].IsNone() ? "" : report[parameter].To<std::string>();
            values += (values.empty() || value.empty() ? "" : " ") + value;
        }
    }
    return reports;
}

}  // namespace vellicor::events
