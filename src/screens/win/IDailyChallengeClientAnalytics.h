#pragma once

#include "engine/Object.h"

namespace vellicor::screens {

// What the win screen reports for the daily challenge. Without that feature nothing is sent.
class IDailyChallengeClientAnalytics : public Object {
public:
    virtual void SendWinScreen() {}
};

}  // namespace vellicor::screens
