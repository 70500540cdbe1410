/*
 * Creates the configured banner and runs the cycle that shows it. A data change or the interval
 * timer leads to a request to the host's adapter; its answer starts a short delay, after which the
 * banner plays. When the banner has gone, the interval starts again, and a request that came up
 * meanwhile is passed on. Initialize has to get as far as creating the banner before Subscribe has
 * any effect.
 */
#include "liveops/goals/ui/banners/TodaysGoalsGameBannerContainer.h"

#include "engine/Rectangle.h"
#include "liveops/goals/TodaysGoalsContext.h"
#include "liveops/goals/TodaysGoalsController.h"
#include "liveops/goals/TodaysGoalsParametersProvider.h"
#include "liveops/goals/progress/TodaysGoalsSegmentController.h"
#include "liveops/goals/uidata/TodaysGoalsProgressCalculator.h"
#include "liveops/goals/uidata/TodaysGoalsWidgetDataController.h"

namespace vellicor::goals {

using ShowBannerReason = TodaysGoalsAnalytics::ShowBannerReason;

// ---- Life ----

void TodaysGoalsGameBannerContainer::Initialize() {
    // This method is its own callback while it waits, so it takes its handler off first. Calling
    // it again therefore never leaves two handlers on the event.
    TodaysGoalsController::OnInitialized().RemoveAll(this);
    if (!TodaysGoalsController::IsInitialized())
        return TodaysGoalsController::OnInitialized().Add(this, &TodaysGoalsGameBannerContainer::Initialize);
    _uiDataProvider = TodaysGoalsContext::GetInstance<TodaysGoalsUiDataProvider>();
    _uiDataProvider->OnInitialized.RemoveAll(this);
    if (!_uiDataProvider->IsInitialized())
        return _uiDataProvider->OnInitialized.Add(this, &TodaysGoalsGameBannerContainer::Initialize);
    if (!_banner) CreateBanner();
}

void TodaysGoalsGameBannerContainer::CreateBanner() {
    const auto type = TodaysGoalsContext::GetInstance<TodaysGoalsParametersProvider>()->GameBannerType();
    const bool isToast = type == TodaysGoalsGameBannerType::Toast;
    const auto& source = isToast ? Settings().ToastView : Settings().TongueView;
    // A disabled banner takes the tongue's branch here too, and is turned away by the next line.
    // That line leaves _banner null, which is what Subscribe and Unsubscribe test.
    Node* parent = (isToast ? _toastParent : _tongueParent).Get();
    if (type == TodaysGoalsGameBannerType::Disabled || !source || !parent) return;
    _uiAdapter = TodaysGoalsContext::GetInstance<ITodaysGoalsUiAdapter>();
    _banner = source->Instantiate<TodaysGoalsGameBanner>(parent);
    _banner->Initialize(_uiDataProvider, *GetRectangle());
    _banner->Hide.Add(this, &TodaysGoalsGameBannerContainer::OnBannerHide);
}

// Both timers go on. A show delay that stayed paused would block every later banner.
void TodaysGoalsGameBannerContainer::Subscribe() {
    if (!_banner || std::exchange(_isSubscribed, true)) return;
    _uiDataProvider->DataChanged.Add(this, &TodaysGoalsGameBannerContainer::OnDataChanged);
    _uiAdapter->ShowPendingGameBanner.Add(this, &TodaysGoalsGameBannerContainer::OnShowPendingGameBanner);
    _uiAdapter->RestartGameBannerTimer.Add(this, &TodaysGoalsGameBannerContainer::RestartTimer);
    _banner->Subscribe();
    if (_intervalTimer) _intervalTimer->Play();
    if (_showDelay) _showDelay->Play();
    // Neither timer exists on the first call, so the interval starts here. Later calls resume what
    // was paused with the time it had left.
    if (!_intervalTimer && !_showDelay) RestartTimer();
}

void TodaysGoalsGameBannerContainer::Unsubscribe() {
    if (!_banner) return;
    // Without animation the banner raises Hide before this call returns, and OnBannerHide starts a
    // new interval timer. That is why hiding comes before the timers are paused: the new one must
    // be paused too.
    if (_banner->IsVisible()) _banner->PlayHide(false);
    _uiDataProvider->DataChanged.RemoveAll(this);
    _uiAdapter->ShowPendingGameBanner.RemoveAll(this);
    _uiAdapter->RestartGameBannerTimer.RemoveAll(this);
    _banner->Unsubscribe();
    if (_intervalTimer) _intervalTimer->Pause();
    if (_showDelay) _showDelay->Pause();
    _isSubscribed = false;
}

// ---- Asking the host ----

void TodaysGoalsGameBannerContainer::OnDataChanged() {
    using Calculator = TodaysGoalsProgressCalculator;
    const TodaysGoalsWidgetState state = _uiDataProvider->CalculateWidgetState();
    if (state == TodaysGoalsWidgetState::Hidden || state == TodaysGoalsWidgetState::Completed) return;
    const auto data = _uiDataProvider->Data();
    // A reached goal goes before a crossed block, and the return keeps one change of data from
    // making two requests.
    if (Settings().ShowOnGoalReached && Calculator::HasReachedGoal(data->Goals))
        return RequestBanner(ShowBannerReason::goal);
    const float shown = _uiDataProvider->WidgetDataController().GetProgress();
    const float current = Calculator::CalculateGoalsProgress(data->Goals);
    if (Settings().ShowOnPercentReached &&
        Calculator::HasReachedBlock(shown, current, data->UiSettings.ProgressBarPercents))
        RequestBanner(ShowBannerReason::percent);
}

void TodaysGoalsGameBannerContainer::RequestBanner(ShowBannerReason reason) {
    _reason = reason;
    // While a banner is visible the request is only noted, and OnBannerHide sends it. Several
    // changes in that time make one request, with the reason of the last.
    _isExtraShowRequested = _banner->IsVisible();
    if (!_isExtraShowRequested) _uiAdapter->RequestShowGameBanner();
}

void TodaysGoalsGameBannerContainer::RestartTimer() {
    if (!Settings().ShowOnTimeoutReached) return;
    SafeKill(_intervalTimer);
    _intervalTimer = Tween::Call(Settings().ShowInterval, this, [this] {
        // The state is checked when the time is up, not when the timer starts. If the goals are no
        // longer open by then, nothing is requested.
        const bool hasOpenGoals = _uiDataProvider->CalculateWidgetState() == TodaysGoalsWidgetState::Goals;
        if (hasOpenGoals && !_banner->IsVisible()) RequestBanner(ShowBannerReason::timeout);
    });
}

// ---- Showing ----

void TodaysGoalsGameBannerContainer::OnShowPendingGameBanner() {
    // A further answer during the delay is dropped, so it neither prolongs the wait nor shows the
    // banner twice.
    if (_showDelay) return;
    // The member is cleared as well, or Subscribe would try to resume a timer that has been
    // killed.
    SafeKill(std::exchange(_intervalTimer, nullptr));
    _showDelay = Tween::Call(ShowBannerTimeout, this, &TodaysGoalsGameBannerContainer::ShowBanner);
}

void TodaysGoalsGameBannerContainer::ShowBanner() {
    // A delay that is not null means that a banner is on its way, so it has to be cleared for the
    // next answer to be accepted.
    _showDelay = nullptr;
    _banner->SetInitialState();
    _banner->PlayShow();
    const int percent = TodaysGoalsProgressCalculator::CalculateGoalsProgressPercents(_uiDataProvider->Data()->Goals);
    TodaysGoalsAnalytics::SendProgressShow(_reason, percent, _uiDataProvider->SegmentController().ActualSegmentIndex());
}

void TodaysGoalsGameBannerContainer::OnBannerHide() {
    // The timer comes first. If the host answers the request at once, OnShowPendingGameBanner then
    // kills this timer; the other way round it would run on behind the banner.
    RestartTimer();
    if (std::exchange(_isExtraShowRequested, false)) _uiAdapter->RequestShowGameBanner();
}

}  // namespace vellicor::goals
