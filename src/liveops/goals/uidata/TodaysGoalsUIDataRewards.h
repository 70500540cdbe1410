#pragma once

#include "liveops/goals/TodaysGoalsParts.h"

namespace vellicor::goals {

class ITodaysGoalsReward;

// Hands out the secret level and the day's items, or tells the player why it can't.
class TodaysGoalsUIDataRewards {
public:
    explicit TodaysGoalsUIDataRewards(const TodaysGoalsParts& parts) : _parts(parts) {}

    void OnPlayClick();
    void OnWindowRewardRequest();
    void TryCollectFirstPartReward();

private:
    void CollectSecondPart(const std::shared_ptr<ITodaysGoalsReward>& reward);
    void RequestErrorPopup();

    const TodaysGoalsParts& _parts;
};

}  // namespace vellicor::goals
