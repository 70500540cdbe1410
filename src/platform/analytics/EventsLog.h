#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/analytics/EventValue.h"

namespace vellicor::platform {

// Describes an analytics event in several lines, for a developer who looks at what is sent.
struct EventsLog {
    static std::string Describe(const std::string& eventId,
                                const std::vector<std::pair<std::string, EventValue>>& parameters,
                                const std::string& caller);
    // The lines of the parameters are left out if the text is no JSON object.
    static std::string DescribeJson(const std::string& eventId, const std::string& json, const std::string& caller,
                                    std::optional<bool> withConsentParams = {});
};

}  // namespace vellicor::platform
