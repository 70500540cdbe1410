/*
 * Checks the two kinds of reward and pays out in-game items in two steps. Each step takes its
 * items from ItemsToCollect, which asks the adapter anew what can be shown, so the two lists may
 * differ. Credit does the paying and reports each item it pays. The second step pays nothing
 * itself: it opens a popup, whose callback credits the rest of the multiplier.
 */
#include "liveops/goals/rewards/TodaysGoalsRewards.h"

namespace vellicor::goals {

bool TodaysGoalsLevelReward::IsValid(std::string& errorMessage) const {
    errorMessage = Id.empty() ? "Level id is null or empty" : "";
    return errorMessage.empty();
}

void TodaysGoalsInGameRewardItem::AddReward(InGameRewardItem item) {
    if (item.IsValid()) _items.push_back(std::move(item));
}

bool TodaysGoalsInGameRewardItem::IsValid(std::string& errorMessage) const {
    errorMessage = FindFault();
    return errorMessage.empty();
}

// The first fault found is returned, and an empty text means there is none. The page check covers
// all stored items, also those that can't be shown now.
const char* TodaysGoalsInGameRewardItem::FindFault() const {
    if (Id.empty()) return "Reward id is null or empty";
    if (_items.empty()) return "Rewards list is null";
    if (ItemsToCollect().empty()) return "Rewards can't be shown";
    for (const InGameRewardItem& item : _items) {
        if (!_popupSettings.FindPage(item.Name)) return "Has no such page prefab for reward";
    }
    return "";
}

std::vector<InGameRewardItem> TodaysGoalsInGameRewardItem::ItemsToCollect() const {
    std::vector<InGameRewardItem> items = _items;
    std::erase_if(items, [this](const InGameRewardItem& item) { return !_adapter->CanItemBeShown(item.Name); });
    return items;
}

void TodaysGoalsInGameRewardItem::CollectSecondPart() {
    const int multiplier = _adapter->GetMultiplier();
    // Without a positive multiplier there is no popup and no screen event.
    if (multiplier <= 0) return;
    TodaysGoalsAnalytics::SendScreen(TodaysGoalsAnalytics::RewardScreenId, _adapter->GetCurrentScreenId());
    // Holding a shared reference keeps the reward alive until the popup calls back. With a
    // multiplier of 3 this credits 2 more, 3 in all.
    const auto onMultiplied = [self = Shared(this), multiplier](const std::vector<InGameRewardItem>& items) {
        self->Credit(items, std::max(multiplier - 1, 1));  // the first part has credited them once
    };
    _adapter->RequestOpenRewardPopup(std::make_shared<TodaysGoalsRewardPopupData>(
        TodaysGoalsRewardPopupData{ItemsToCollect(), _isMultipliedAll, _popupSettings, multiplier, onMultiplied}));
}

void TodaysGoalsInGameRewardItem::Credit(const std::vector<InGameRewardItem>& items, int multiplier) {
    _adapter->CollectRewards(items, multiplier);
    for (const InGameRewardItem& item : items) {
        TodaysGoalsAnalytics::SendRewardGet(_goalOrder, item.Name, item.Count, multiplier);
    }
}

}  // namespace vellicor::goals
