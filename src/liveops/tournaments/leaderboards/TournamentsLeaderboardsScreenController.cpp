/*
 * Drives a leaderboards screen from showing to hiding and connects its view to the server, the
 * popups and analytics. OnShow fills the view and may send a request; the answer can leave one
 * owed action, which is carried out once the screen has input. OnSubscribe schedules that action
 * and then the tutorial or promotion, each a frame later. OnHide invalidates answers still on
 * their way. The two concrete screens differ in how they go back, what play does and whether they
 * want the tutorial.
 */
#include "liveops/tournaments/leaderboards/TournamentsLeaderboardsScreenController.h"

#include "core/extensions/ComponentExtensions.h"
#include "core/screen/ScreenUtils.h"
#include "core/threading/RoutineManager.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/content/TournamentsAvatarController.h"
#include "liveops/tournaments/model/TournamentEvent.h"
#include "liveops/tournaments/popups/TournamentsPopUps.h"
#include "liveops/tournaments/server/TournamentsBackendController.h"
#include "liveops/tournaments/server/TournamentsMaintenanceController.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"
#include "ui/windows/transitions/JexoTransition.h"
#include "ui/windows/transitions/ModalWindowTransition.h"

namespace vellicor::tournaments {

using ScreenController = TournamentsLeaderboardsScreenControllerBase;

ScreenController::TournamentsLeaderboardsScreenControllerBase() : _controller(TournamentsController::Instance()) {}

bool ScreenController::IsSettingsValid() const {
    return _settings.Tournament && _settings.Tournament->HasLeaderboards();
}

bool ScreenController::IsOnMaintenance() const {
    return _controller->MaintenanceController->IsOnMaintenance();
}

// ---- The window's life ----

void ScreenController::OnShow(bool playAnimation, Action onComplete) {
    // The settings are cleared because OnHide tells the host about closing whenever a tournament
    // is set. Without this, a tournament that has no leaderboards would be reported as closed but
    // never as opened.
    if (!IsSettingsValid()) {
        _settings = {};
        return AbstractWindowController::OnShow(playAnimation, std::move(onComplete));
    }
    const std::shared_ptr<TournamentEvent> tournament = _settings.Tournament;
    _controller->Data.UiAdapter->OnLeaderboardsOpened();
    tournament->Data.SetVisitedTournamentScreen(true);
    AbstractWindowController::OnShow(playAnimation, std::move(onComplete));
    tournament->Data.SetVisitedLeaderboards(true);
    const bool isMaintenance = IsOnMaintenance();
    _view->ConfigureView(tournament, isMaintenance);
    using enum TournamentsAnalytics::PopupType;
    // Several leaderboards start on tab 0, so the type matches what OnTabButton picks for index 0.
    // It must be set before SendOpen, which reads it.
    _leaderboardsType = tournament->Leaderboards.size() == 1 ? tr_screen : tr_screen_sum_tab;
    SendOpen();

    // Removing first keeps a single subscription even if the screen is shown again without a hide
    // in between.
    _controller->TournamentUpdated.RemoveAll(this);
    _controller->TournamentUpdated.Add(this, &ScreenController::OnTournamentUpdated);
    // Without a request the rank delta is reset at once; otherwise that waits for the answer,
    // whether it succeeds or fails.
    if (!_settings.SendRequest) return tournament->ResetRanksDelta();
    // WhileAlive only covers a destroyed controller, while the counter covers one that is reused.
    // A request sent when _showing is 0 is ignored after a hide has made it 1, even if the screen
    // is open again.
    const auto onAnswer = [this, isMaintenance, showing = _showing](bool success) {
        if (showing == _showing) OnRequestAnswered(success, isMaintenance);
    };
    _controller->BackendController->RequestTournamentInfo(RequestReason::click, WhileAlive(this, onAnswer));
}

void ScreenController::OnSubscribe() {
    _view->Subscribe(WhileAlive(this, &ScreenController::OnBackButton),
                     WhileAlive(this, &ScreenController::OnInfoButton),
                     WhileAlive(this, &ScreenController::OnPlayButton));
    _view->TabClicked.Add(this, &ScreenController::OnTabButton);
    _view->TabOpened.Add(this, &ScreenController::OnTabOpened);
    _manager->SetOnEscape(WhileAlive(this, &ScreenController::OnBackButton));
    _isFinishing = false;
    // The owed action is queued ahead of the tutorial or promotion. If it opens a popup that takes
    // the input away, the second step finds the screen unsubscribed and is skipped.
    InNextFrame(&ScreenController::PerformOwedAction);
    InNextFrame(&ScreenController::TryShowTutorialOrPromotion);
}

void ScreenController::OnHide(bool playAnimation, Action onComplete) {
    ++_showing;
    _controller->TournamentUpdated.RemoveAll(this);
    _action = ActionAfterRequest::None;
    // The host is picked now and captured by value, so the completion needs neither the settings
    // nor this controller, however late it runs. It is null if the show was never reported to the
    // host.
    const Ref<ITournamentsUiAdapter> host = _settings.Tournament ? _controller->Data.UiAdapter : nullptr;
    AbstractWindowController::OnHide(playAnimation, [host, onComplete] {
        Call(onComplete);
        if (host) host->OnLeaderboardsClosed();
    });
    _controller->AvatarController->UnloadAllAvatars();
}

// A step that finds the screen covered is left out; the screen schedules it again when it gets the input back.
void ScreenController::InNextFrame(void (ScreenController::*step)()) {
    const auto run = [this, step] {
        if (_view && IsSubscribed() && !_isFinishing) (this->*step)();
    };
    DelayFrames(RoutineManager::Instance(), WhileAlive(this, run), 1);
}

// ---- The server ----

void ScreenController::OnRequestAnswered(bool success, bool wasOnMaintenance) {
    if (!_view) return;
    _settings.Tournament->ResetRanksDelta();
    // Maintenance counts only together with a failed request; a successful answer clears the state
    // even if the view was configured with it.
    const bool isMaintenance = !success && IsOnMaintenance();
    if (isMaintenance != wasOnMaintenance) _view->UpdateMaintenanceState(isMaintenance);
    if (success || _isFinishing) return;
    // At most one action is owed. A failure during maintenance for which no popup is due leaves
    // nothing to do, as the view already shows that state.
    if (_controller->MaintenanceController->ShouldShowPopupFromEventScreen()) {
        _action = ActionAfterRequest::ShowMaintenancePopUp;
    } else if (!isMaintenance) {
        _action = ActionAfterRequest::ShowFailPopUp;
    }
    // A covered screen keeps the action until OnSubscribe schedules it.
    if (IsSubscribed()) PerformOwedAction();
}

void ScreenController::PerformOwedAction() {
    // The exchange empties _action before anything runs, so an action is performed once and a case
    // may set the next one.
    switch (std::exchange(_action, ActionAfterRequest::None)) {
        case ActionAfterRequest::None:
            break;
        case ActionAfterRequest::ShowMaintenancePopUp:
            _controller->PopUps->ShowPopUp_Internal(PopUpType::Maintenance);
            break;
        case ActionAfterRequest::ShowFailPopUp:
            // The failure popup takes two rounds: this one leaves Close behind, and when the
            // screen gets its input back after the popup, the next round returns to the previous
            // screen. Close is set before the popup is requested, so it is in place however soon
            // that happens.
            _action = ActionAfterRequest::Close;
            _controller->PopUps->ShowPopUp_Internal(PopUpType::LeaderboardUpdateFail);
            break;
        case ActionAfterRequest::Close:
            _controller->UiController->ReturnToPreviousScreen(_settings.ReturnToWinScreen);
            break;
    }
}

void ScreenController::OnTournamentUpdated() {
    if (!_view) return;
    if (_controller->CurrentTournament()) return _view->UpdateLeaderboards();
    // No current tournament is left to show, so the screen closes itself and reports it like an
    // ordinary close.
    Leave(TournamentsAnalytics::CloseAction::close);
}

void ScreenController::ProceedTournamentFinished(Action callback) {
    // An owed failure popup or close would get in the way of the finish, so it is dropped.
    _action = ActionAfterRequest::None;
    // The flag blocks the back button and the delayed steps until the next OnSubscribe. It stays
    // false when no list is open, because FinishTournament then returns without doing anything and
    // the player must still be able to leave.
    _isFinishing = _view->TryGetLeaderboardView() != nullptr;
    _view->FinishTournament(std::move(callback));
}

// ---- Buttons ----

// The back key would otherwise close the screen that owes the player the finish popup.
void ScreenController::OnBackButton() {
    if (_isFinishing) return;
    PlayClick();
    OnBackButtonLogic();
}

void ScreenController::OnInfoButton() {
    SendAction(TournamentsAnalytics::CloseAction::info);
    PlayClick();
    _controller->UiController->ShowTutorialPopUp();
}

void ScreenController::OnTabButton(int index) {
    using enum TournamentsAnalytics::PopupType;
    _leaderboardsType = index == 0 ? tr_screen_sum_tab : tr_screen_best_tab;
    SendOpen();
    PlayClick();
}

void ScreenController::TryShowTutorialOrPromotion() {
    // The tutorial goes first. The promotion gets another chance at the next subscription or
    // opened tab.
    if (WantsTutorial()) return _controller->UiController->ShowTutorialPopUp();
    if (const auto promotion = _view->CanShowPromotionPopup()) {
        _controller->UiController->ShowPromotionPopup(
            promotion->Type, promotion->Avatar,
            WhileAlive(_view, &TournamentsLeaderboardsScreenView::PlayFlyGiftAnimation));
    }
}

void ScreenController::Leave(TournamentsAnalytics::CloseAction reported, ui::IWindowsManager::Transition transition) {
    SendAction(reported);
    _controller->UiController->ReturnToPreviousScreen(_settings.ReturnToWinScreen, std::move(transition));
}

void ScreenController::PlayClick() const {
    _controller->Data.SoundsAdapter->SoundRequested(TournamnetsSoundPlacement::click);
}

void ScreenController::SendOpen() const {
    if (!IsSettingsValid()) return;
    TournamentsAnalytics::TournamentScreen(_settings.Tournament->Name, _leaderboardsType, _settings.Placement,
                                           IsOnMaintenance(), -1);
}

void ScreenController::SendAction(TournamentsAnalytics::CloseAction action) const {
    if (!IsSettingsValid()) return;
    TournamentsAnalytics::TournamentScreenAction(_settings.Tournament->Name, _leaderboardsType, action,
                                                 IsOnMaintenance());
}

// ---- The full screen ----

void TournamentsLeaderboardsScreenController::OnShow(bool playAnimation, Action onComplete) {
    ScreenController::OnShow(playAnimation, std::move(onComplete));
    const Ref modifiers = _controller->Data.ModifierController;
    // The base call may have cleared the settings, so they are checked again here.
    if (!_view || !IsSettingsValid() || _settings.Tournament->IsFinished || !modifiers) return;
    const auto badges = modifiers->GetAllModifierBadges();
    if (!badges.empty()) _view->ShowBadge(badges.front());
}

void TournamentsLeaderboardsScreenController::OnPlayButton(Rectangle* button) {
    SendAction(TournamentsAnalytics::CloseAction::play);
    PlayClick();
    _controller->Data.AppStateSender->PlayLevelRequested(button);
}

bool TournamentsLeaderboardsScreenController::WantsTutorial() const {
    return !_controller->UiController->IsTutorialPopUpShown();
}

// ---- The modal screen ----

void TournamentsLeaderboardsModalScreenController::OnBackButtonLogic() {
    // Tablets close with the modal transition, other devices with a swipe of 0.4 seconds.
    constexpr float SwipeSeconds = 0.4f;
    ui::IWindowsManager::Transition transition;
    if (ScreenUtils::IsTablet()) {
        transition = std::make_shared<ui::ModalWindowTransition>(ui::JexoTransitionType::Back, ui::ModalOpenType::New);
    } else {
        transition = std::make_shared<ui::WindowSwipeTransitionBack>(ui::ESwipeAnimationType::DownUp, SwipeSeconds);
    }
    Leave(TournamentsAnalytics::CloseAction::done, transition);
}

}  // namespace vellicor::tournaments
