/*
 * Runs the popup's flow between its view, the adverts of the rewards adapter and the window
 * manager. A tap reported by the view either claims the current page or starts an advert. The
 * advert's end comes back in two steps, completion and then closing, and the flags set at the tap
 * tell both what was asked for. Once the view has claimed its last page, the data is dropped and
 * the manager goes back.
 */
#include "liveops/goals/ui/popups/TodaysGoalsRewardPopupController.h"

#include "liveops/goals/TodaysGoalsContext.h"
#include "liveops/goals/uidata/TodaysGoalsUiDataProvider.h"

namespace vellicor::goals {

void TodaysGoalsRewardPopupController::OnInit() {
    _rewardsAdapter = TodaysGoalsContext::GetInstance<ITodaysGoalsRewardsAdapter>();
}

// The navigation passes the same data again when it returns to the popup, which then goes on where it was.
void TodaysGoalsRewardPopupController::Open(std::shared_ptr<TodaysGoalsRewardPopupData> data) {
    // Pointers are compared, not contents, so a new object with equal rewards rebuilds the pages.
    if (std::exchange(_data, data) == data) return;
    _isAdShown = false;
    _view->SetPages(*_data, *_rewardsAdapter);
}

void TodaysGoalsRewardPopupController::OnSubscribe() {
    _rewardsAdapter->RewardMultiplyAdCompleted.Add(this, &TodaysGoalsRewardPopupController::OnAdCompleted);
    _rewardsAdapter->RewardMultiplyAdClosed.Add(this, &TodaysGoalsRewardPopupController::OnAdClosed);
    _manager->SetOnEscape([] {});
    _view->ButtonClicked.Add(this, &TodaysGoalsRewardPopupController::OnButtonClick);
    _view->Finished.Add(this, &TodaysGoalsRewardPopupController::OnFinished);
    _view->PlayStartAnimation();
}

void TodaysGoalsRewardPopupController::OnUnsubscribe() {
    if (_rewardsAdapter) {
        _rewardsAdapter->RewardMultiplyAdCompleted.RemoveAll(this);
        _rewardsAdapter->RewardMultiplyAdClosed.RemoveAll(this);
    }
    if (_manager) _manager->SetOnEscape({});
    if (!_view) return;
    _view->ButtonClicked.RemoveAll(this);
    _view->Finished.RemoveAll(this);
}

void TodaysGoalsRewardPopupController::OnButtonClick(TodaysGoalsAnalytics::ScreenAction action) {
    using enum TodaysGoalsAnalytics::ScreenAction;
    TodaysGoalsContext::GetInstance<TodaysGoalsUiDataProvider>()->RequestClickSound();
    TodaysGoalsAnalytics::SendScreenAction(action);
    if (action == claim) return _view->PlayClaimAnimationAndMoveToNextSlide(false);
    // The flags are set before the advert is requested, so that they already hold should it answer
    // within the call.
    _isAdShown = true;
    _isRewardComplete = false;
    _isMultiplyAllRewards = action == claim_x_all;
    if (_isMultiplyAllRewards) return _rewardsAdapter->ShowMultiplyAllAd();
    _rewardsAdapter->ShowMultiplyAd(_view->CurrentPage().RewardItem().Name);
}

void TodaysGoalsRewardPopupController::OnAdCompleted() {
    // Ignores an advert that this popup didn't start, one that has already closed, and a second
    // completion, so an advert is reported at most once.
    if (!_isAdShown || std::exchange(_isRewardComplete, true)) return;
    if (_isMultiplyAllRewards) _view->SetWasAllMultipliedReceived();
    if (!_data->MultiplyRewardReceived) return;
    _data->MultiplyRewardReceived(_isMultiplyAllRewards ? _data->Rewards
                                                        : std::vector{_view->CurrentPage().RewardItem()});
}

void TodaysGoalsRewardPopupController::OnAdClosed() {
    if (!std::exchange(_isAdShown, false)) return;
    // An advert closed without completion leaves the page as it is; the buttons need switching on
    // because the tap switched them off.
    if (!_isRewardComplete) return _view->SubscribeButtons();
    _isMultiplyAllRewards ? _view->PlayAllPagesAnimationCycle() : _view->PlayClaimAnimationAndMoveToNextSlide(true);
}

void TodaysGoalsRewardPopupController::OnFinished() {
    TodaysGoalsContext::GetInstance<TodaysGoalsUiDataProvider>()->RequestClickSound();
    // Lets a later Open with the same pointer count as new and build its pages.
    _data = nullptr;
    _manager->Back();
}

}  // namespace vellicor::goals
