#pragma once

#include "liveops/goals/ui/popups/TodaysGoalsRewardPopupView.h"
#include "ui/windows/core/AbstractWindowController.h"

namespace vellicor::goals {

// Shows the items that the goals have earned, and offers to multiply them for an advert. The items are credited
// already; the popup only reports which of them an advert has multiplied.
class TodaysGoalsRewardPopupController : public ui::AbstractWindowController<TodaysGoalsRewardPopupView>,
                                         public ui::IOpen<std::shared_ptr<TodaysGoalsRewardPopupData>> {
public:
    std::string ScreenId() const override { return TodaysGoalsAnalytics::RewardScreenId; }
    void Open(std::shared_ptr<TodaysGoalsRewardPopupData> data) override;

private:
    void OnInit() override;
    void OnSubscribe() override;
    void OnUnsubscribe() override;
    void OnButtonClick(TodaysGoalsAnalytics::ScreenAction action);
    void OnAdCompleted();
    void OnAdClosed();
    void OnFinished();

    Ref<ITodaysGoalsRewardsAdapter> _rewardsAdapter;
    std::shared_ptr<TodaysGoalsRewardPopupData> _data;
    bool _isAdShown = false;  // the next two describe this advert
    bool _isMultiplyAllRewards = false, _isRewardComplete = false;
};

}  // namespace vellicor::goals
