/*
 * Runs the leaderboard window. Open has to come first, as it builds the content and the list that
 * ShowLogic fills. ShowLogic draws the known board at once, subscribes to updates and may ask the
 * server for a newer one. Updates and the finish wait in one shared routine until the list is at
 * rest. What a failed request calls for is kept in _action until the window accepts input.
 * HideLogic ends the subscriptions and the wait, and makes late answers void.
 */
#include "liveops/events/postcardleaderboards/board/PostcardsLeaderboardsScreenController.h"

#include "engine/drawing/Canvas.h"
#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsController.h"
#include "liveops/events/postcardleaderboards/ui/PostcardsLeaderboardsEventScreenVc.h"
#include "presentation/themes/ThemeManager.h"

namespace vellicor::postcardleaderboards {

using BoardScreen = PostcardsLeaderboardsScreenController;

void PostcardsLeaderboardsScreenContent::Initialize(const PostcardsLeaderboardsUiSettings& settings) {
    for (const Ref<Image>& curtain : _curtains) events::ShowArt(curtain, settings.ScreenSettings->Curtain);
    for (const Ref<Image>& light : _lights) events::ShowArt(light, settings.ScreenSettings->Light);
    events::ShowArt(_medals, settings.ScreenSettings->Medals);
    settings.Looks.Bind(*GetNode());
    // The maintenance panel may be created later, so it gets its looks when it appears. They are
    // copied, since the settings are only a reference here.
    Layout->PanelCreated.AddCall(this, [looks = settings.Looks](leaderboards::LeaderboardsMaintenancePanel& panel) {
        looks.Bind(*panel.GetNode());
    });

    const PostcardsLeaderboardsSettingsScriptable& game = settings.Looks.Ev->Settings();
    if (!_particles) return;
    // An empty name leaves the layer that the particles already have.
    if (!game.ParticlesSortingLayer.empty()) _particles->SetSortingLayer(game.ParticlesSortingLayer);
    if (const auto material = game.Leaderboards.MaterialOfParticles()) _particles->SetSharedMaterial(material);
}

void PostcardsLeaderboardsScreenContent::PlayParticles(Node* row) {
    if (!_particles) return;
    // One above the screen's canvas: with the canvas at 10, the particles are drawn at 11. The
    // order is read at each play, as Open may have changed it.
    _particles->SetSortingOrder(Ref(GetInParents<Canvas>())->SortingOrder() + 1);
    // The parent is moved, so the particles keep their own offset from it.
    _particles->GetNode()->Parent()->SetWorldPosition(row->WorldPosition());
    _particles->Play();
}

// ---- The window's life ----

void BoardScreen::Open(PostcardsLeaderboardsUiSettings settings) {
    _settings = std::move(settings);
    _settings.Sorting.ApplyTo(*Ref(Get<Canvas>()));
    Race().SetOpen(events::EventWindow::Leaderboard, true);
    CreateContent();
}

void BoardScreen::CreateContent() {
    // The old list goes too, since it was created inside this content.
    if (_content) _content->GetNode()->Destroy();
    _content = _settings.ScreenSettings->Content->Instantiate<PostcardsLeaderboardsScreenContent>(GetNode());
    _content->Initialize(_settings);
    _content->BackButton->Clicked.Add(this, &BoardScreen::OnBackButton);
    _content->InfoButton->Clicked.Add(this, &BoardScreen::OnInfoButton);

    _list = _settings.ScreenSettings->List->Instantiate<StageLeaderboardView>(_content->LeaderboardsContainer.Get());
    _list->Init(_settings.Looks, false);
    _list->OnParticles.Add(_content.Get(), &PostcardsLeaderboardsScreenContent::PlayParticles);
    // The device can't turn the screen while rows are moving.
    _list->OnAnimatingStateChanged.AddCall(this, [this] { Screens().SetAutorotation(!_list->Animating()); });
}

void BoardScreen::ShowLogic(Action onComplete) {
    if (Race().IsTerminated()) return Call(onComplete);  // it stays hidden, and leaves once it is subscribed
    // The base gets no callback; onComplete is called at the end, when the board is drawn and the
    // request has been sent.
    AbstractWindowViewController::ShowLogic({});
    // Repeated from Open, because HideLogic clears it and the window can be shown again.
    Race().SetOpen(events::EventWindow::Leaderboard, true);
    if (auto* safeArea = _content->GetInChildren<ui::SafeAreaBase>(true)) safeArea->Apply();
    UpdateMaintenanceState(Race().Type().MaintenanceController().IsOnMaintenance());
    _list->ShowLeaderboard(CurrentBoard());
    MarkSeen();
    Race().Report().Screen(ScreenId(), _settings.Request.Placement);
    Race().Onboarding().On(events::OnboardingTrigger::OpenLeaderboardScreen);

    PostcardsLeaderboardsEventBackendController& boards = Race().BackendController();
    boards.SetLeaderboardVisited(0);
    boards.TournamentUpdated.Add(this, &BoardScreen::OnTournamentUpdated);
    presentation::ThemeManager::OnThemeChanged().Add(_list.Get(), &StageLeaderboardView::UpdateTheme);
    if (_settings.Request.SendRequest) {
        // WhileAlive covers only a destroyed screen. An answer asked for in showing 3 is ignored
        // once hiding has raised the number to 4.
        const auto onAnswer = [this, showing = _showing](bool isAnswered) {
            if (showing == _showing) OnRequestAnswered(isAnswered);
        };
        boards.RequestTournamentInfo(_settings.Request.Stage, RequestReason::click, WhileAlive(this, onAnswer));
    }
    Call(onComplete);
}

void BoardScreen::OnSubscribe() {
    _manager->SetOnEscape(WhileAlive(this, &BoardScreen::OnBackButton));
    // A request can fail before the window accepts input, and what it left in _action is done
    // here. So is the Close that is owed after the fail popup.
    Tween::Call(0, this, &BoardScreen::PerformOwedAction);  // the windows manager is still busy in this frame
}

void BoardScreen::OnUnsubscribe() {
    if (_manager) _manager->SetOnEscape({});
}

void BoardScreen::OnOrientationChanged(ui::JexoScreenOrientation orientation) {
    AbstractWindowViewController::OnOrientationChanged(orientation);
    if (auto* safeArea = _content->GetInChildren<ui::SafeAreaBase>(true)) safeArea->OnRotate(orientation);
    _content->Layout->ConfigureView(false, _isMaintenance);
}

void BoardScreen::HideLogic(Action onComplete) {
    // The answers still under way no longer match this number. The resets below let the next
    // showing start with no popup owed and no finish pending.
    ++_showing;
    _action = ActionAfterRequest::None;
    _isFinishing = false;
    _wait.Stop();
    _list->Hide();
    Race().BackendController().TournamentUpdated.RemoveAll(this);
    presentation::ThemeManager::OnThemeChanged().RemoveAll(_list.Get());
    Race().SetOpen(events::EventWindow::Leaderboard, false);
    AbstractWindowViewController::HideLogic(std::move(onComplete));
}

void BoardScreen::OnDestroyed() {
    // Covers a screen destroyed without being hidden. Before Open there is no event to tell.
    if (_settings.Looks.Ev) Race().SetOpen(events::EventWindow::Leaderboard, false);
    AbstractWindowViewController::OnDestroyed();
}

// ---- The board ----

void BoardScreen::UpdateMaintenanceState(bool isMaintenance) {
    _isMaintenance = isMaintenance;
    _content->Layout->ConfigureView(false, isMaintenance);
    _list->SetMaintenance(isMaintenance);
}

// The next look starts from here. A placeholder's first place is none to fall from.
void BoardScreen::MarkSeen() {
    const LeaderboardData& board = _list->Board();
    Race().BackendController().GetLeaderboardByStage(board.Stage).VisitedTournamentScreen = true;
    // A board without the player's row has no score to remember either.
    if (board.IsFake() || !board.Player()) return;
    Race().BackendController().UpdateSeenRank(board.Stage, board.PlayerRank, board.Player()->Score);
}

void BoardScreen::OnTournamentUpdated() {
    // An update would stop the finishing routine, which shares _wait, and its callback would never
    // be called.
    if (_isFinishing) return;
    _wait.Stop();
    // One waiting routine is enough for several updates, as it reads the current board only when
    // the list is at rest.
    _wait = StartRoutine(UpdateAtRest());
}

Routine BoardScreen::UpdateAtRest() {
    while (_list->Animating()) co_await NextFrame();
    // The event may have ended during the wait.
    if (Race().IsTerminated()) co_return;
    _list->OnLeaderboardUpdated(CurrentBoard());
    MarkSeen();
}

void BoardScreen::FinishTournament(Action callback) {
    _isFinishing = true;
    _wait.Stop();
    _wait = StartRoutine(FinishAtRest(std::move(callback)));
}

Routine BoardScreen::FinishAtRest(Action callback) {
    while (_list->Animating()) co_await NextFrame();
    // The target is the place where the player's row already is, so this only brings it into view.
    // The callback waits for this scroll too.
    _list->ScrollToPlayer({.NewRank = _list->PlayerPos()}, true);
    while (_list->Animating()) co_await NextFrame();
    Call(callback);
}

// ---- The server ----

// Every failed attempt comes here, and the player is told of the first one only.
void BoardScreen::OnRequestAnswered(bool isAnswered) {
    using enum ActionAfterRequest;
    if (Race().IsTerminated()) return;
    const PostcardsLeaderboardsMaintenanceController& maintenance = Race().Type().MaintenanceController();
    // An answer ends the maintenance view whatever the flag says.
    const bool isMaintenance = !isAnswered && maintenance.IsOnMaintenance();
    if (isMaintenance != _isMaintenance) UpdateMaintenanceState(isMaintenance);
    // The fail popup has been shown, and leaving follows it. Even a later success doesn't cancel
    // that.
    if (_action == Close) return;
    if (isAnswered) {
        // A success drops a popup that is owed but hasn't been shown yet.
        _action = None;
    } else if (isMaintenance) {
        _action = maintenance.ShouldShowPopupFromEventScreen() ? ShowMaintenancePopUp : None;
    } else {
        _action = ShowFailPopUp;
    }
    PerformOwedAction();
}

void BoardScreen::PerformOwedAction() {
    using enum ActionAfterRequest;
    // The action is kept, and OnSubscribe tries it again.
    if (!AcceptsInput()) return;
    if (Race().IsTerminated()) return void(_manager->Back());
    // Cleared before it is carried out, so that a call from within can't do it twice.
    switch (std::exchange(_action, None)) {
        case None:
            break;
        case ShowMaintenancePopUp: {
            // Marked only when the popup opens, as the attempt may fail. The lambda holds the
            // event and not the screen, which may be gone by then.
            const Action markShown = [race = _settings.Looks.Ev] {
                race->Type().MaintenanceController().SetPopupShown();
            };
            Screens().TryOpenMaintenancePopup(Race(), {.Placement = ScreenId(), .OnOpen = markShown});
            break;
        }
        case ShowFailPopUp:
            // Set before the popup opens, so that an answer arriving meanwhile finds the leaving
            // already decided.
            _action = Close;
            Screens().ShowLeaderboardUpdateFail(Race());
            break;
        case Close:
            OnBackButtonLogic();
            break;
    }
}

// ---- Buttons ----

void BoardScreen::OnBackButton() {
    if (!AcceptsInput()) return;
    Race().Sounds().Click();
    OnBackButtonLogic();
}

// Also used for the owed Close, which has no click to sound.
void BoardScreen::OnBackButtonLogic() {
    const PostcardsLeaderboardsUiSettings settings = _settings;  // leaving may destroy the screen
    PostcardsLeaderboardsEvent& race = *settings.Looks.Ev;
    race.Report().ScreenAction(ScreenId(), events::ScreenActionType::back);
    // From the win screen, or with the event screen still open, going back is enough. Otherwise
    // the event screen is opened, or the start screen if that fails.
    if (settings.Request.Placement == EnumName(WidgetPlacement::win) ||
        _manager->IsOpened<PostcardsLeaderboardsEventScreenVc>()) {
        _manager->Back();
    } else if (!PostcardsLeaderboardsUi::Of(race).TryOpenEventScreen(race, ScreenId(),
                                                                     settings.Request.IsOpenFromWinScreen)) {
        PostcardsLeaderboardsUi::Of(race).OpenStartScreen();
    }
}

void BoardScreen::OnInfoButton() {
    if (!AcceptsInput()) return;
    Race().Report().ScreenAction(ScreenId(), events::ScreenActionType::tutorial);
    Race().Sounds().Click();
    Screens().OpenTutorial(Race(), 0, {});
}

}  // namespace vellicor::postcardleaderboards
