#pragma once

#include "platform/analytics/HandledReasons.h"
#include "platform/analytics/TextOrNone.h"

namespace vellicor::platform {

// Handled exceptions as the game's modules report them: with cleaned texts, and the version before the details.
class AnalyticsEvents {
public:
    static void SendGameHandledException(TextOrNone source, GameHandledReason reason, TextOrNone obj = {},
                                         TextOrNone message = {});
    static void SendModuleHandledException(TextOrNone module, TextOrNone source, GameHandledReason reason,
                                           TextOrNone obj = {}, TextOrNone message = {}, TextOrNone version = {});
    static void SendCustomHandledException(TextOrNone module, TextOrNone source, TextOrNone reason, TextOrNone obj = {},
                                           TextOrNone message = {}, TextOrNone version = {});
};

}  // namespace vellicor::platform
