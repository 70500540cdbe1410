#pragma once

#include "liveops/goals/TodaysGoalsHost.h"

namespace vellicor::adapters {

// Tells whether enough levels are left for a goal that counts them. It answers no for every other kind.
class TodaysGoalsChecker : public Object, public goals::ITodaysGoalsChecker {
public:
    bool IsGoalAvailable(const std::string& id, int value) override;
    static int GetAvailableRegularLevels();
};

}  // namespace vellicor::adapters
