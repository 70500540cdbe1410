#pragma once

#include "liveops/goals/rewards/TodaysGoalsRewardsDataController.h"
#include "liveops/goals/rewards/TodaysGoalsRewardsParser.h"

namespace vellicor::goals {

class TodaysGoalsSegmentController;
class TodaysGoalsTimeController;

// Chooses the day's reward from the balance's list: one after another, and then its repeatable tail again and again.
// The stored index moves only when something is collected, so a day without a reward skips none.
class TodaysGoalsRewardsProvider : public Object {
public:
    TodaysGoalsRewardsProvider(Ref<TodaysGoalsSegmentController> segmentController,
                               Ref<TodaysGoalsTimeController> timeController,
                               std::shared_ptr<TodaysGoalsRewardsParser> parser,
                               Ref<TodaysGoalsRewardsDataController> dataController)
        : _segmentController(std::move(segmentController)),
          _timeController(std::move(timeController)),
          _parser(std::move(parser)),
          _dataController(std::move(dataController)) {}
    void Initialize();

    bool IsInitialized() const { return !_rewards.empty(); }  // never, with a balance that has no rewards
    Event<> OnInitialized;

    std::shared_ptr<ITodaysGoalsReward> GetActualReward() const;  // null once it is collected
    bool IsActualRewardValid() const;
    bool WasRewardCollectedToday() const;
    bool WasRewardFirstPartCollectedToday() const;
    void SetRewardCollected();
    void SetRewardFirstPartCollected();

private:
    void InitializeRewards();
    int IndexOfToday() const;

    Ref<TodaysGoalsSegmentController> _segmentController;
    Ref<TodaysGoalsTimeController> _timeController;
    std::shared_ptr<TodaysGoalsRewardsParser> _parser;
    Ref<TodaysGoalsRewardsDataController> _dataController;
    std::vector<std::shared_ptr<ITodaysGoalsReward>> _rewards;
};

}  // namespace vellicor::goals
