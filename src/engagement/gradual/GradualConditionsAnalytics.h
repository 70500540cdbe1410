#pragma once

#include <string>
#include <string_view>

#include "platform/analytics/HandledReasons.h"
#include "platform/analytics/TextOrNone.h"

namespace vellicor::engagement {

// Reports why a configuration was not used.
struct GradualConditionsAnalytics {
    // Keeps the first characters of a long text, or its last ones if `trimFromEnd` is false.
    static std::string Truncate(std::string_view text, size_t maxLength = 128, bool trimFromEnd = true);
    static void SendGameHandledException(std::string_view source, platform::HandledExceptionReason reason,
                                         platform::TextOrNone object, platform::TextOrNone message);
};

}  // namespace vellicor::engagement
