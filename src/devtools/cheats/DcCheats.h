#pragma once

#include "engine/DateTime.h"

namespace vellicor::adapters {
class DailyChallengeAppStateSender;
}
namespace vellicor::daily {
class DailyChallengeController;
}

namespace vellicor::devtools {

// Solves days of the daily challenge, by reporting them as a played level would.
struct DcCheats {
    static void CompleteAllDc();  // the cups count as shown already
    static void CompleteSelectedDcMonth();
    // The month may be any moment in it.
    static void CompleteDcMonth(const DateTime& month, daily::DailyChallengeController& controller,
                                adapters::DailyChallengeAppStateSender& appStateSender);
};

}  // namespace vellicor::devtools
