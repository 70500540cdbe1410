/*
 * Runs an event's screen from opening to unloading: follows the wallet and the seconds while it is
 * shown, answers the buttons, and gets more moves for the player. While a reward is on its way,
 * _movesBeforeReward holds the count on display, and wallet changes leave the counter alone until
 * the flight ends or the screen stops following the event. OnUnload empties _data, so callbacks
 * that may run later check _data.Ev first.
 */
#include "liveops/events/kit/ui/MovesScreenController.h"

#include "liveops/events/kit/ui/EventTypeUi.h"

namespace vellicor::events {

// ---- The window ----

void MovesScreenController::OpenWith(MovesScreenData data) {
    // The old event must be let go before _data is replaced, since its wallet is reached through
    // _data.
    if (_data.Ev) StopFollowingEvent();
    _data = std::move(data);
    _requestOpenStartScreen = false;
    _data.Ev->SetOpen(EventWindow::Screen, true);
    _view->InitializeView(_data);
}

void MovesScreenController::OnShow(bool playAnimation, Action onComplete) {
    _data.Ev->Report().Screen(ScreenId(), _data.Placement);
    AbstractWindowController::OnShow(playAnimation, std::move(onComplete));
    UpdateCurrencyValue();
    _data.Ev->Wallet().Changed.Add(this, &MovesScreenController::OnCurrencyValueChangedAnimated);
    _view->StartRoutine(CountSeconds());
}

Routine MovesScreenController::CountSeconds() {
    for (;;) {
        co_await Wait(1);
        OnSecondPassed();
    }
}

void MovesScreenController::OnSubscribe() {
    const Action onBack = WhileAlive(this, &MovesScreenController::OnBackClick);
    _view->OnSubscribe(onBack, WhileAlive(this, &MovesScreenController::OnInfoClick),
                       WhileAlive(this, &MovesScreenController::OnCurrencyClick));
    _manager->SetOnEscape(onBack);
    // The windows manager is still busy with the popup that has closed.
    if (std::exchange(_requestOpenStartScreen, false)) {
        _view->Delay(0, WhileAlive(this, &MovesScreenController::OpenStartScreen));
    }
}

void MovesScreenController::OnUnsubscribe() {
    if (_manager) _manager->SetOnEscape({});
}

void MovesScreenController::OnHide(bool playAnimation, Action onComplete) {
    StopFollowingEvent();
    AbstractWindowController::OnHide(playAnimation, std::move(onComplete));
}

void MovesScreenController::OnUnload() {
    // An unload may find no event, before any opening or after an earlier unload.
    if (!_data.Ev) return;
    StopFollowingEvent();
    _data.Ev->SetOpen(EventWindow::Screen, false);
    _data = {};
}

void MovesScreenController::StopFollowingEvent() {
    if (_view) _view->StopRoutines();
    _movesBeforeReward.reset();  // no flight is left to count them up
    _data.Ev->Wallet().Changed.RemoveAll(this);
}

void MovesScreenController::ClickAndReport(const AnalyticsWord& action) {
    _data.Ev->Sounds().Click();
    _data.Ev->Report().ScreenAction(ScreenId(), action);
}

// ---- Leaving ----

void MovesScreenController::OnBackClick() {
    ClickAndReport("back");
    // Only an unfinished event entered from the win screen goes back there; otherwise the start
    // screen opens.
    if (_data.Ev->IsFinished() || !_data.IsFromWinScreen) return OpenStartScreen();
    EventTypeUi::Of(*_data.Ev).Ui().ReturnToWinScreen();
}

void MovesScreenController::ShowSomethingWrong() {
    const Action leave = WhileAlive(this, &MovesScreenController::ReturnToStartScreen);
    EventTypeUi::Of(*_data.Ev).ShowAlert(
        *_data.Ev, {.Type = EventsAlertPopupType::SomethingWrong, .OnClick = leave, .Placement = _data.Placement});
}

void MovesScreenController::ReturnToStartScreen() {
    if (IsSubscribed()) return OpenStartScreen();
    // Kept until the next OnSubscribe, which takes the request once and opens the screen.
    _requestOpenStartScreen = true;
}

void MovesScreenController::OpenStartScreen() {
    // A delayed call can arrive after OnUnload has emptied _data.
    if (_data.Ev) _data.Ev->Controller().Screens().OpenStartScreen();
}

// ---- Moves ----

bool MovesScreenController::UseRewardedModule() const {
    return _data.UseRewardedModule && _data.Ev->Controller().Rewarded().IsEnabled();
}

bool MovesScreenController::OffersVideo(uint32_t moves) const {
    // A video is offered only at a balance of 0, and not while IsNoAds holds.
    return moves == 0 && UseRewardedModule() && !_data.Ev->Controller().Rewarded().IsNoAds();
}

void MovesScreenController::ShowMoves(uint32_t moves) {
    _view->Moves->SetAdsBadgeState(OffersVideo(moves));
    _view->Moves->Configure(_data.Ev->Texts().Amount(moves));
}

void MovesScreenController::OnCurrencyValueChangedAnimated() {
    if (_movesBeforeReward) return;
    _view->Moves->SetAdsBadgeState(ShowAdsBadge());
    _view->Moves->UpdateCurrencyAnimated(_data.Ev->Texts().Amount(_data.Ev->Wallet().Balance()));
}

void MovesScreenController::OpenEndOfMovesPopup(bool showRewardedPopup) {
    KitEvent& event = *_data.Ev;
    // Without the rewarded module, the popup that sends the player to the main game takes over.
    if (!UseRewardedModule()) {
        ClickAndReport("g_event_get_more_moves");
        EventTypeUi::Of(event).OpenGetMorePopup(event);
        return;
    }
    // The flow credits the moves itself, so nothing is lost if the screen has gone by then.
    auto holdCounter = [this](uint32_t) {
        if (IsShown() && _data.Ev) _movesBeforeReward = _data.Ev->Wallet().Balance();
    };
    // Flies only if holdCounter has noted a balance; otherwise the counter has gone on following
    // the wallet and needs no flight.
    auto fly = [this](uint32_t amount) {
        if (IsShown() && _data.Ev && _movesBeforeReward) _view->StartRoutine(FlyRewardedMoves(amount));
    };
    event.Controller().Rewarded().GetReward(event, {.NeedPopup = showRewardedPopup,
                                                    .AdsComplete = WhileAlive(this, holdCounter),
                                                    .OnGotReward = WhileAlive(this, fly)});
}

Routine MovesScreenController::FlyRewardedMoves(uint32_t amount) {
    constexpr int UnevenFramesAfterVideo = 4;
    for (int frame = 0; frame < UnevenFramesAfterVideo; ++frame) co_await NextFrame();
    // Each landing raises the held count, capped by the real balance. From 2, with fragments of 3,
    // 3 and 4, the counter shows 5, 8 and 12; if the player has spent down to 4 meanwhile, it
    // shows 4.
    auto land = [this](uint32_t fragment) {
        if (!_data.Ev || !_movesBeforeReward) return;
        // The player may already be spending them.
        ShowMoves(std::min(*_movesBeforeReward += fragment, _data.Ev->Wallet().Balance()));
        OnRewardLanded();
    };
    _getRewardAnimationSequence = _view->Reward->Launch(
        {amount, _data.Ev->Texts().Amount(amount, true), _view->Moves->Icon, WhileAlive(this, land)},
        _data.Skin->AnimationParameters);
    co_await _getRewardAnimationSequence->Ended();
    // Released before the refresh, so that wallet changes reach the counter again, whatever the
    // fragments have counted.
    _movesBeforeReward.reset();
    UpdateCurrencyValue();
}

}  // namespace vellicor::events
