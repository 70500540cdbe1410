/*
 * Gives out the two rewards of the goals, the level and the items, and asks the host for an error
 * popup when a request can't be met. Items come in two parts: the first is credited once the
 * widget is in its Rewards state, the second when the window asks for it. The level goes through
 * the second part alone. Both requests meet in CollectSecondPart, which checks the reward before
 * it marks or credits anything.
 */
#include "liveops/goals/uidata/TodaysGoalsUIDataRewards.h"

#include "core/utils/ApplicationUtils.h"
#include "liveops/goals/rewards/TodaysGoalsRewardsFacade.h"
#include "liveops/goals/uidata/TodaysGoalsPopupData.h"
#include "liveops/goals/uidata/TodaysGoalsUiDataProvider.h"

namespace vellicor::goals {

namespace {

std::shared_ptr<TodaysGoalsPopupData> GoalsErrorPopup() {
    using Reason = TodaysGoalsPopupData::PopupReason;
    // Without a connection the failure is put down to that; only the other popup gets a second
    // button.
    if (ApplicationUtils::InternetReachability() == NetworkReachability::NotReachable) {
        return std::make_shared<TodaysGoalsPopupData>("um_no_internet_popup_title", "um_no_internet_popup_text",
                                                      "tg_no_internet", Reason::no_internet);
    }
    auto popup = std::make_shared<TodaysGoalsPopupData>("um_smth_wrong_popup_title", "um_smth_wrong_popup_text",
                                                        "tg_download_error", Reason::no_content);
    popup->Button2Data = {"um_smth_wrong_popup_button", {}};
    return popup;
}

}  // namespace

void TodaysGoalsUIDataRewards::OnPlayClick() {
    CollectSecondPart(_parts.RewardsFacade->GetLevelReward());
    _parts.Host.AppStateSender->RequestClickSound();
}

void TodaysGoalsUIDataRewards::OnWindowRewardRequest() {
    CollectSecondPart(_parts.RewardsFacade->GetInGameReward());
}

// Each part is marked before the host hears of it: crediting an item may count toward a goal and so come back here.
void TodaysGoalsUIDataRewards::TryCollectFirstPartReward() {
    if (_parts.UiDataProvider->CalculateWidgetState() != TodaysGoalsWidgetState::Rewards) return;
    const auto reward = _parts.RewardsFacade->GetInGameReward();
    if (reward->RewardType() != TodaysGoalsRewardType::InGameItems) return;
    // Refreshes and later events call this again, so the stored mark is what keeps the part to
    // once a day.
    if (_parts.RewardsProvider->WasRewardFirstPartCollectedToday()) return;
    _parts.RewardsFacade->SetInGameRewardFirstPartCollected();
    reward->CollectFirstPart();
}

void TodaysGoalsUIDataRewards::CollectSecondPart(const std::shared_ptr<ITodaysGoalsReward>& reward) {
    if (!reward) {
        TodaysGoalsAnalytics::SendExceptionNoData(TodaysGoalsAnalytics::ContentType::rewards, "Reward is null");
        return RequestErrorPopup();
    }
    const bool isItems = reward->RewardType() == TodaysGoalsRewardType::InGameItems;
    if (std::string error; !reward->IsValid(error)) {
        TodaysGoalsAnalytics::SendExceptionRewardNonValid(reward->RewardType(), reward->Id, error);
        // An invalid level opens the popup, while invalid items are only reported to analytics.
        if (!isItems) RequestErrorPopup();
        return;
    }
    if (isItems) {
        TryCollectFirstPartReward();  // the goals may have been reached before the player was offered them
        // Marked before the credit, as with the first part, in case the credited items count
        // toward a goal.
        _parts.RewardsFacade->SetInGameRewardCollected();
    }
    reward->CollectSecondPart();
}

void TodaysGoalsUIDataRewards::RequestErrorPopup() {
    const auto popup = GoalsErrorPopup();
    popup->OverrideSorting = _parts.Host.Settings->UiSettings.IsOverrideSorting;
    popup->SortingOrder = _parts.Host.Settings->UiSettings.SortingIndex;
    _parts.Host.AppStateSender->RequestErrorPopup(popup);
}

}  // namespace vellicor::goals
