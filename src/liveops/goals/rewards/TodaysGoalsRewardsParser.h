#pragma once

#include "liveops/goals/TodaysGoalsInitializationData.h"
#include "liveops/goals/rewards/TodaysGoalsRewards.h"

namespace vellicor::goals {

class TodaysGoalsLevelsProvider;

// Reads the entries of the rewards list and of level packages. Flags are 0 or 1.
//
//     401                          a level
//     401:1                        a level, and whether it may be repeated
//     7:1:0:coins:50:1:hint:2:0    order, repeatable, multiply all; then name, count and multiply of each item
class TodaysGoalsRewardsParser {
public:
    using Reward = std::shared_ptr<ITodaysGoalsReward>;

    TodaysGoalsRewardsParser(const TodaysGoalsInitializationData& host, Ref<TodaysGoalsLevelsProvider> levelsProvider)
        : _host(host), _levelsProvider(std::move(levelsProvider)) {}

    Reward ParseReward(std::string_view entry) const;  // returns null for anything else
    bool TryParseRewards(const std::vector<std::string>& entries, std::vector<Reward>& rewards) const;

private:
    Reward ParseItems(const std::vector<std::string>& parts) const;

    TodaysGoalsInitializationData _host;
    Ref<TodaysGoalsLevelsProvider> _levelsProvider;
};

}  // namespace vellicor::goals
