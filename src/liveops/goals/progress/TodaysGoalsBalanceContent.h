#pragma once

#include <memory>

#include "liveops/goals/progress/TodaysGoalsSettingsLoader.h"

namespace vellicor::goals {

class TodaysGoalsResourcesManager;

// What the balance package holds.
struct TodaysGoalsBalanceContent {
    // Reports what is wrong with the package, and returns nothing then. Rewards are optional.
    static std::optional<TodaysGoalsBalanceContent> Load(const TodaysGoalsResourcesManager& resources);

    std::vector<TodaysGoalsSegment> Segments;  // never empty
    std::vector<TodaysGoalsTask> Sequence;
    TodaysGoalsServerSettings Settings;
    std::shared_ptr<TodaysGoalsRewardsContentModel> Rewards;
};

}  // namespace vellicor::goals
