/*
 * Runs the game screen for one level, from copying its content to going back. OnInit fetches the
 * shared models, Open builds view, level and boosters from the copy, and OnSubscribe connects
 * input and events each time the screen becomes active. The level's mode steers much of it: in
 * Game the board is played and a banner shown, in Win the finished picture is looked at. Leaving
 * goes through the screen manager, from play after a short wait behind the loading window, from
 * Win directly.
 */
#include "game/window/GameWindowController.h"

#include <fmt/format.h>

#include "app/ads/IAdsVellicorManager.h"
#include "app/analytics/EventsSenders.h"
#include "app/analytics/IGameEventsSender.h"
#include "app/analytics/ILoadLevelAnalytics.h"
#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "app/common/PersistentSceneRoot.h"
#include "app/loading/LoadingWindow.h"
#include "app/navigation/ScreenManager.h"
#include "app/sound/ISoundManager.h"
#include "engine/Log.h"
#include "engine/Routine.h"
#include "engine/platform/Window.h"
#include "game/analytics/GamePlayAnalytics.h"
#include "game/board/LevelInfo.h"
#include "game/board/LevelPlay.h"
#include "game/events/VellicorGameEvents.h"
#include "game/hints/GameBoosters.h"
#include "levels/model/MainModel.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::game {

using app::Constants, app::OptionalService;

namespace {

constexpr float BackSeconds = 0.3f, LockSeenAfter = 0.1f;
constexpr const char* AnimationScreen = "animation";
constexpr const char* ContinueAction = "continue";

app::ISoundManager& Sounds() {
    return OptionalService<app::ISoundManager>();
}
app::IAdsVellicorManager& Ads() {
    return OptionalService<app::IAdsVellicorManager>();
}

}  // namespace

std::string GameWindowController::ScreenId() const {
    return Constants::Windows::GameScreen;
}

// ---- Opening ----

void GameWindowController::OnInit() {
    _mainModel = ProjectContext::GetInstance<levels::MainModel>();
    _playerData = ProjectContext::GetInstance<savedata::PlayerData>();
    _gameEvents = ProjectContext::GetInstance<VellicorGameEvents>();
    _loadingWindow = ProjectContext::GetInstance<app::LoadingWindow>();
    // Taken once, so this window stays with its level even if the main model moves on to another.
    _levelModel = _mainModel->CurrentLevelModel;
}

void GameWindowController::Open(GameWindowSettings settings) {
    // A copy, so the object in the settings stays as it was.
    const Ref<Node> content = settings.LevelObject->Copy(app::PersistentSceneRoot::Instance());
    try {
        OpenLevel(*content);
    } catch (...) {
        // The reference may have become empty if the node was destroyed during the failed opening.
        if (content) content->Destroy();  // or it would be drawn on every screen to come
        throw;
    }
}

void GameWindowController::OpenLevel(Node& content) {
    levels::LevelModelData& level = *_levelModel->Data;
    auto* info = content.Get<LevelInfo>();
    // Checked before the level is touched, so a broken level object leaves its data unchanged.
    if (!info) {
        throw std::invalid_argument(
            fmt::format("levelInfo == null, orvilId:{}, indexInScroll:{}", level.OrvilId, level.IndexInScroll));
    }
    if (level.ContentId().empty()) _levelModel->UpdateContentId(info->Cid());
    const bool isGame = level.Mode == levels::LevelMode::Game;
    // Completed yet below full progress means that it is being played again: at 0.4 it is marked,
    // at 1 it is not.
    if (isGame && level.IsCompleted && level.Progress() < 1) level.SetWasRestarted(true);
    // Comes after the content id and the restart mark, so the report can carry both.
    Contain([this] { OptionalService<app::ILoadLevelAnalytics>().SendAnalytics(*_levelModel); });
    // A level already in process is being resumed and does not count as a new start.
    if (isGame && !level.IsInProcess()) Contain([] { OptionalService<app::IMetricsWrapper>().OnLevelStart(); });

    _view->Initialize(&content, *this);
    // The level exists only once the view is initialised, and the boosters need both.
    _level = _view->Level();
    _boosters = std::make_shared<GameBoosters>(*_level, *_view);
    _view->SetActiveBackButton(NeedShowBackButton());
}

bool GameWindowController::NeedShowBackButton() const {
    return !_levelModel->Data->IsTutorial();
}

void GameWindowController::SetIsLockBack(bool isLocked) {
    // Counts at once, as OnBack asks this flag and not the button; the button follows later.
    _isLockBack = isLocked;
    if (!_view) return;
    if (!isLocked) return _view->SetBackButtonInteractable(true);
    // The button shows it only when it lasts, or it would flicker at every new stage.
    auto showLock = [this] {
        // Asked again when the time is up: a lock set at 0 s and lifted at 0.05 s is gone by 0.1
        // s, and the button never changes.
        if (_isLockBack) _view->SetBackButtonInteractable(false);
    };
    Tween::Call(LockSeenAfter, this, showLock)->SetUnscaled()->SetLink(_view.Get());
}

void GameWindowController::PlayPreWinAnimation(bool animated, Action onFadeComplete) {
    _view->Transition().PlayPreWin(animated, std::move(onFadeComplete));
}

void GameWindowController::SkipFinalAnimation() {
    // There is no level until the opening has got far enough.
    if (_level) _level->SkipFinalAnimation();
}

// ---- Input ----

void GameWindowController::OnSubscribe() {
    SetEscape();
    const bool isGame = _levelModel->Data->Mode == levels::LevelMode::Game;
    if (!isGame) _view->Transition().FadeOutToPreWin(false, true);
    _view->Subscribe(WhileAlive(this, &GameWindowController::OnBack),
                     WhileAlive(this, &GameWindowController::OnBoosterButton),
                     WhileAlive(this, &GameWindowController::OnContinueButtonClicked));
    // No banner comes up while the final animation is playing.
    if (isGame && !_level->IsPlayingFinalAnimation()) {
        Ads().ShowBannerGameScreen(platform::JexoBannerPosition::bottom, Constants::AdsPlacements::Bottom);
    }
    _mainModel->UpdateLastLevel();
    // The loading window covers the screen until the view is subscribed and can take input.
    _loadingWindow->Hide();
    _gameEvents->OnMatchPiece.Add(this, &GameWindowController::OnMatch);
    _gameEvents->MatchFailedOnTouchRelease.Add(this, &GameWindowController::OnMatchFailedOnTouchRelease);
    Ads().OnRewardedPopupShown.Add(this, &GameWindowController::RewardedPopupShown);
    Ads().OnRewardedPopupClosed.Add(this, &GameWindowController::RewardedPopupClosed);
    if (isGame) _view->OnMatch();  // the last piece may have been placed while something covered the screen
}

// Takes off the four events that OnSubscribe adds, so coming back to the screen does not handle
// each of them twice.
void GameWindowController::OnUnsubscribe() {
    _gameEvents->OnMatchPiece.RemoveAll(this);
    _gameEvents->MatchFailedOnTouchRelease.RemoveAll(this);
    Ads().OnRewardedPopupShown.RemoveAll(this);
    Ads().OnRewardedPopupClosed.RemoveAll(this);
}

void GameWindowController::OnFinalize() {
    Ads().HideBanner();
    // May be empty if the opening failed. Emptying the member first keeps a second call from
    // disposing them again.
    if (auto boosters = std::exchange(_boosters, nullptr)) boosters->Dispose();
}

void GameWindowController::SetEscape() {
    // Which of the two it is gets decided at the press, not when the handler is set.
    _manager->SetOnEscape(WhileAlive(this, [this] { NeedShowBackButton() ? OnBack() : OnMoveToBack(); }));
}

void GameWindowController::RewardedPopupShown() {
    // Escape does nothing while the popup is up, or it would leave the level beneath it.
    _manager->SetOnEscape([] {});
}

void GameWindowController::OnBoosterButton(HintButtonPlacement placement) {
    Sounds().PlayButtonClick();
    if (_view->Transition().PiecesAddedToScroll) {
        // The first press during the flight starts the wait and its placement is the one used;
        // further presses only click. Once the pieces are there, each press goes straight to the
        // boosters.
        _boosters->UseHint(placement);
    } else if (!std::exchange(_isHintAwaited, true)) {
        _view->StartRoutine(UseHintOnceThePiecesAreThere(Shared(this), placement));
    }
}

// No hint can begin while pieces fly into the deck, which takes longest on a wide screen.
Routine GameWindowController::UseHintOnceThePiecesAreThere(std::shared_ptr<GameWindowController> window,
                                                           HintButtonPlacement placement) {
    // Being subscribed is part of the condition, so the hint does not start while another window
    // covers the board. The routine holds the window, which keeps it alive through the wait.
    co_await Until([window] { return window->IsSubscribed() && window->_view->Transition().PiecesAddedToScroll; });
    window->_boosters->UseHint(placement);
}

// ---- Leaving ----

void GameWindowController::OnBack() {
    if (_isLockBack) return;
    // Set before anything else, so a second press during the steps below returns at the top.
    SetIsLockBack(true);
    Ads().HideBanner();
    _view->Transition().StopShowAnimation();
    game::GameTimeTracker& time = *_view->GameTimeTracker();
    // Stopping adds the run to the level's own time, so it has to come before the listeners of
    // LevelQuit are told.
    time.StopTracking();
    // Whoever fails to hear of it keeps nobody in the level.
    Contain([&] {
        OptionalService<app::IScreenEventsSender>().SendAction(ScreenId(), "back", _playerData->CompletedLevelsCount());
        GamePlayAnalytics::SendQuitEvent(time.GetTimeSpentInCurrentGame(), _level.get());
    });
    Contain([this] { _gameEvents->LevelQuit(_levelModel.get()); });
    Sounds().PlayButtonClick();
    _loadingWindow->Show();
    Unsubscribe();
    // Leaves the loading window time to appear before the screen goes. The lambda holds the
    // controller, which must live until then.
    Tween::Call(BackSeconds, [self = Shared(this)] { self->BackContinue(); })->SetUnscaled();
}

void GameWindowController::BackContinue() {
    Ads().ShowInterstitial(app::InterstitialKind::GameExit, ScreenId(), {});
    ProjectContext::GetInstance<app::ScreenManager>()->BackFromGameScreen(*_levelModel, {});
}

// The first level is never left; the game goes to the background, as from a home screen.
void GameWindowController::OnMoveToBack() {
    App().GetWindow().Minimise();
}

void GameWindowController::OnContinueButtonClicked() {
    Sounds().PlayButtonClick();
    const bool isWin = _levelModel->Data->Mode == levels::LevelMode::Win;
    Contain([&] {
        OptionalService<app::IScreenEventsSender>().SendAction(isWin ? AnimationScreen : ScreenId(), ContinueAction);
    });
    // In Win there is nothing left to skip, so the button leaves; during play it cuts the final
    // animation short and the screen stays.
    isWin ? ExitToTheGallery() : SkipFinalAnimation();
}

void GameWindowController::ExitToTheGallery() {
    // Switched off first, so that Escape cannot start a second way out while this one is under
    // way.
    _manager->SetOnEscape([] {});
    ProjectContext::GetInstance<app::ScreenManager>()->BackFromWinScreen(*_levelModel->Data, {});
}

}  // namespace vellicor::game
