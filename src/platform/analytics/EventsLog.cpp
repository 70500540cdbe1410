/*
 * Builds readable descriptions of an event, a heading followed by one line per parameter. Describe
 * starts from separate values that are already written as JSON, DescribeJson from the finished
 * object. Both read the JSON back so that ParameterLine can print texts without their quotes and
 * escapes.
 */
#include "platform/analytics/EventsLog.h"

#include <fmt/format.h>

#include "core/json/JsonValue.h"

namespace vellicor::platform {

namespace {

std::string ParameterLine(const std::string& name, const JsonValue& value) {
    return fmt::format("\n{}: {}", name, value.IsText() ? value.To<std::string>() : value.ToText());
}

}  // namespace

std::string EventsLog::Describe(const std::string& eventId,
                                const std::vector<std::pair<std::string, EventValue>>& parameters,
                                const std::string& caller) {
    std::string text = fmt::format("SendEvent | EventId: {} | Caller: {}", eventId, caller);
    for (const auto& [name, value] : parameters) {
        // A value that can't be parsed is shown in its written form instead of being dropped.
        text += ParameterLine(name, JsonValue::TryParse(value.Json()).value_or(value.Json()));
    }
    return text;
}

std::string EventsLog::DescribeJson(const std::string& eventId, const std::string& json, const std::string& caller,
                                    std::optional<bool> withConsentParams) {
    std::string text = fmt::format("EventId: {} | Caller: {}", eventId, caller);
    if (withConsentParams) text += fmt::format(" | WithConsentParams: {}", *withConsentParams ? "True" : "False");
    // For {"level":5,"mode":"game"} this adds the lines "level: 5" and "mode: game". The full text
    // is appended in either case, so malformed input stays visible.
    if (const auto parameters = JsonValue::TryParse(json); parameters && parameters->IsObject()) {
        for (const auto& [name, value] : parameters->Members()) text += ParameterLine(name, value);
    }
    return text + "\nFullJson: " + json;
}

}  // namespace vellicor::platform
