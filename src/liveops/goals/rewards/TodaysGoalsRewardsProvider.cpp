/*
 * Picks the day's reward and records what was collected. The list is read once the segment
 * controller is ready, and is kept only if all of it can be parsed. IndexOfToday works out the
 * entry from the stored index and the two dates without changing them, so asking for the reward
 * uses none up. The two setters then store a date and that index in one save.
 */
#include "liveops/goals/rewards/TodaysGoalsRewardsProvider.h"

#include "liveops/goals/TodaysGoalsTimeController.h"
#include "liveops/goals/progress/TodaysGoalsSegmentController.h"

namespace vellicor::goals {

void TodaysGoalsRewardsProvider::Initialize() {
    if (_segmentController->IsInitialized()) return InitializeRewards();
    _segmentController->OnInitialized.Add(this, &TodaysGoalsRewardsProvider::InitializeRewards);
}

void TodaysGoalsRewardsProvider::InitializeRewards() {
    const TodaysGoalsRewardsContentModel* content = _segmentController->RewardsContentModel();
    std::vector<std::shared_ptr<ITodaysGoalsReward>> rewards;
    if (!content || !_parser->TryParseRewards(content->Content, rewards)) return;
    _rewards = std::move(rewards);
    OnInitialized();
}

int TodaysGoalsRewardsProvider::IndexOfToday() const {
    // Anything below -1 counts as -1, nothing collected yet, so that the next index is never
    // negative.
    const int stored = std::max(_dataController->Data().ActualRewardIndex, -1);
    const int last = static_cast<int>(_rewards.size()) - 1;
    const bool isBegun = WasRewardFirstPartCollectedToday() || WasRewardCollectedToday();
    // After either part is collected, the stored index already names today's reward and must not
    // move on.
    if (isBegun && stored >= 0 && stored <= last) return stored;
    if (stored < last) return stored + 1;
    // With five rewards of which the last two are repeatable, 4 is followed by 3, then 4 again. If
    // none is repeatable the last one repeats. An empty list gives -1, which is why
    // GetActualReward checks IsInitialized first.
    const auto repeatable = std::ranges::find_if(_rewards, &ITodaysGoalsReward::IsRepeatable);
    return std::min(static_cast<int>(repeatable - _rewards.begin()), last);
}

std::shared_ptr<ITodaysGoalsReward> TodaysGoalsRewardsProvider::GetActualReward() const {
    return IsInitialized() && !WasRewardCollectedToday() ? _rewards[IndexOfToday()] : nullptr;
}

bool TodaysGoalsRewardsProvider::IsActualRewardValid() const {
    const auto reward = GetActualReward();
    std::string error;
    return reward && reward->IsValid(error);
}

bool TodaysGoalsRewardsProvider::WasRewardCollectedToday() const {
    return _timeController->CountsAsToday(_dataController->Data().RewardReceivingDate);
}

bool TodaysGoalsRewardsProvider::WasRewardFirstPartCollectedToday() const {
    return _timeController->CountsAsToday(_dataController->Data().RewardFirstPartReceivingDate);
}

void TodaysGoalsRewardsProvider::SetRewardCollected() {
    // The index must be read before the date is set. Otherwise the day would count as begun, and a
    // stored 2 would stay 2 instead of becoming 3.
    const int index = IndexOfToday();
    _dataController->Data().RewardReceivingDate = _timeController->TodayBinary();
    _dataController->SetRewardIndex(index);
}

void TodaysGoalsRewardsProvider::SetRewardFirstPartCollected() {
    // The same order holds here. The date set below makes a later SetRewardCollected on the same
    // day keep this index.
    const int index = IndexOfToday();
    _dataController->Data().RewardFirstPartReceivingDate = _timeController->TodayBinary();
    _dataController->SetRewardIndex(index);
}

}  // namespace vellicor::goals
