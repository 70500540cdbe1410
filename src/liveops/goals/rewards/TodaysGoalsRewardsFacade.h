#pragma once

#include "liveops/goals/rewards/TodaysGoalsLevelsProvider.h"
#include "liveops/goals/rewards/TodaysGoalsRewardsProvider.h"

namespace vellicor::goals {

// Both kinds of reward, as the screens' data sees them.
class TodaysGoalsRewardsFacade : public Object {
public:
    TodaysGoalsRewardsFacade(Ref<TodaysGoalsLevelsProvider> levelsProvider,
                             Ref<TodaysGoalsRewardsProvider> rewardsProvider,
                             std::shared_ptr<TodaysGoalsRewardsParser> parser)
        : _levelsProvider(std::move(levelsProvider)),
          _rewardsProvider(std::move(rewardsProvider)),
          _parser(std::move(parser)) {}

    bool IsInitialized() const { return _levelsProvider->IsInitialized() || _rewardsProvider->IsInitialized(); }

    // Both may return null. The first call of a day for the level sets that day's level up.
    std::shared_ptr<ITodaysGoalsReward> GetLevelReward() {
        return _parser->ParseReward(_levelsProvider->GetActualLevel());
    }
    std::shared_ptr<ITodaysGoalsReward> GetInGameReward() const { return _rewardsProvider->GetActualReward(); }

    void SetInGameRewardCollected() { _rewardsProvider->SetRewardCollected(); }
    void SetInGameRewardFirstPartCollected() { _rewardsProvider->SetRewardFirstPartCollected(); }

private:
    Ref<TodaysGoalsLevelsProvider> _levelsProvider;
    Ref<TodaysGoalsRewardsProvider> _rewardsProvider;
    std::shared_ptr<TodaysGoalsRewardsParser> _parser;
};

}  // namespace vellicor::goals
