#pragma once

#include <string>
#include <string_view>

#include "platform/analytics/HandledReasons.h"
#include "platform/analytics/TextOrNone.h"

namespace vellicor::engagement {

// Reports why a configuration was not used.
struct GradualConditionsAnalytics {
    static void SendGameHandledException(std::string_view source, platform::HandledExceptionReason reason,
                                         platform::TextOrNone object, platform::TextOrNone message);
};

}  // namespace vellicor::engagement
