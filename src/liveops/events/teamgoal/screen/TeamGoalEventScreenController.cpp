/*
 * Connects the event's progress to the views. A tap changes the progress, whose events come back
 * to the handlers here and are passed to the field, leaderboard, progress widget and animal.
 * Callbacks from the field and the animal then carry the flow on to growth and, at the end, the
 * reward. OnShow subscribes and StopFollowingEvent undoes it, while IsAnyAnimationPlaying is the
 * common gate for taps and for waiting updates.
 */
#include "liveops/events/teamgoal/screen/TeamGoalEventScreenController.h"

#include "liveops/events/kit/ui/EventTypeUi.h"
#include "liveops/events/teamgoal/TeamGoalController.h"
#include "liveops/events/teamgoal/records/TeamGoalRecords.h"

namespace vellicor::teamgoal {

namespace {

constexpr float AutoTutorialDelay = 0.5f;
constexpr float CalmCheckInterval = 0.1f;

using DigScreen = TeamGoalEventScreenController;

}  // namespace

// ---- The window ----

void TeamGoalEventScreenController::Open(TeamGoalEventScreenData data) {
    // Only the Screen member is moved from, so ScriptableData can still be handed out below.
    OpenWith(std::move(data.Screen));
    View().SetWithTeam(Ev().WithTeam());
    View().LeaderboardWidget->Initialize(Shared(&Ev()), data.ScriptableData);
    View().AnimalBehaviour->Initialize(Shared(&Ev()), data.ScriptableData);
    View().Field->Initialize({.Skin = data.ScriptableData,
                              .PlaySound = WhileAlive(this, &DigScreen::PlaySound),
                              .OnCellClick = WhileAlive(this, &DigScreen::OnCellClick),
                              .OnJewelFadeStarts = WhileAlive(this, &DigScreen::OnJewelFadeStarts),
                              .OnJewelFlyFinished = WhileAlive(this, &DigScreen::OnJewelFlyFinished)});
}

void TeamGoalEventScreenController::OnShow(bool playAnimation, Action onComplete) {
    Ev().UiDataProvider().EventScreenController = this;
    Ev().OnboardScreen();
    MovesScreenController::OnShow(playAnimation, std::move(onComplete));
    Ev().MarkScreenShown();
    if (!Ev().TeamGoal().HasCommonFlag(TeamGoalCommonFlags::TutorialShown)) {
        _view->StartRoutine(OpenTutorialWithDelay());
    }

    // These subscriptions are matched by the RemoveAll calls in StopFollowingEvent; one added here
    // needs its counterpart there.
    Ev().Progress().CellRemoved.Add(this, &DigScreen::OnCellRemoved);
    Ev().Progress().LevelComplete.Add(this, &DigScreen::OnLevelComplete);
    Ev().Progress().JewelFound.Add(this, &DigScreen::OnJewelFound);
    Ev().EventTerminated.AddCall(this, [progress = View().ProgressWidget] { progress->GetNode()->SetActive(false); });
    View().AnimalBehaviour->IdleAnimationComplete.Add(this, &DigScreen::OnIdleAnimationComplete);
    // Comes last, so the listener for ended clips is in place before the first clip starts.
    ShowEventAsItIs();
}

void TeamGoalEventScreenController::ShowEventAsItIs() {
    if (Ev().WithTeam()) View().LeaderboardWidget->Show();
    View().ProgressWidget->Configure(Ev());
    View().AnimalBehaviour->PlayIdle(Ev().Progress().StageIndex());
    // A completed event has no level to look up, so the field gets an empty one and no error is
    // shown.
    if (Ev().IsComplete()) {
        View().Field->UpdateLevel({});
    } else if (const auto level = Ev().LevelsProvider().GetActualLevelSave()) {
        View().Field->UpdateLevel(*level);
    } else {
        ShowSomethingWrong();
    }
}

// Forced moves may have cleared the field, so the update is put off rather than dropped while something plays.
void TeamGoalEventScreenController::ForceUpdateData() {
    const auto update = [this] {
        UpdateCurrencyValue();
        ShowEventAsItIs();
    };
    // A newer update replaces a pending one, including the wait for the next field from
    // OnLevelComplete. Nothing is lost, since ShowEventAsItIs reads the current level when it
    // runs.
    _fieldWait.Stop();
    if (!IsAnyAnimationPlaying()) return update();
    _fieldWait = _view->StartRoutine(WhenCalm(update));
}

Routine TeamGoalEventScreenController::OpenTutorialWithDelay() {
    co_await Wait(AutoTutorialDelay);
    while (!IsSubscribed()) co_await NextFrame();
    // Set only when the tutorial is about to open, so a wait that never finishes leaves the flag
    // unset for the next OnShow.
    Ev().TeamGoal().SetCommonFlag(TeamGoalCommonFlags::TutorialShown);
    Ev().TeamGoal().Ui().OpenTutorial(Ev(), 0, {});
}

void TeamGoalEventScreenController::OnOrientationChanged(ui::JexoScreenOrientation) {
    View().AnimalBehaviour->OnOrientationChanged();
}

void TeamGoalEventScreenController::StopFollowingEvent() {
    MovesScreenController::StopFollowingEvent();
    Ref<ITeamGoalEventScreen>& shown = Ev().UiDataProvider().EventScreenController;
    // Another screen may have registered itself since, and its entry must not be cleared.
    if (shown.Get() == this) shown = nullptr;
    Ev().Progress().CellRemoved.RemoveAll(this);
    Ev().Progress().LevelComplete.RemoveAll(this);
    Ev().Progress().JewelFound.RemoveAll(this);
    Ev().EventTerminated.RemoveAll(this);
    // The event's side is already unsubscribed by now, so a lost view cannot leave handlers
    // behind.
    if (!_view) return;
    View().ProgressWidget->StopAnimation();
    View().AnimalBehaviour->IdleAnimationComplete.RemoveAll(this);
    View().AnimalBehaviour->Stop();
}

bool TeamGoalEventScreenController::IsAnyAnimationPlaying() const {
    return _view && (View().AnimalBehaviour->IsAnimationActive() || View().Field->IsAnyJewelAnimationPlayed() ||
                     View().Field->IsFieldUpdateSequenceActive());
}

void TeamGoalEventScreenController::PlaySound(Sounds sound) {
    if (IsFollowingEvent()) Ev().Sounds().Play(sound);
}

// ---- Taps ----

void TeamGoalEventScreenController::OnCellClick(Cell cell) {
    // The last test also leaves the screen when the event is over, so it stands after the
    // animation test and a tap cannot cut an animation short.
    if (!IsSubscribed() || IsAnyAnimationPlaying() || ReturnToStartScreenForCompletedEvent()) return;
    if (Ev().Progress().Currency() == 0) return OpenEndOfMovesPopup(true);
    // Nothing is drawn here: the field changes when CellRemoved comes back.
    Ev().Progress().MakePlayerMove(cell);
}

void TeamGoalEventScreenController::OnInfoClick() {
    // Here the test for an ended event comes first, so this tap leaves the screen even while
    // something plays.
    if (ReturnToStartScreenForCompletedEvent() || IsAnyAnimationPlaying()) return;
    ClickAndReport(ScreenAction::tutorial);
    Ev().TeamGoal().Ui().OpenTutorial(Ev(), 0, {});
}

void TeamGoalEventScreenController::OnCurrencyClick() {
    if (ReturnToStartScreenForCompletedEvent() || IsAnyAnimationPlaying() || !ShowAdsBadge()) return;
    Ev().Sounds().Click();
    OpenEndOfMovesPopup(false);
}

bool TeamGoalEventScreenController::ReturnToStartScreenForCompletedEvent() {
    if (!Ev().Progress().IsOver()) return false;
    ReturnToStartScreen();
    return true;
}

// A player without adverts gets the popup that leads to the main game.
bool TeamGoalEventScreenController::UseRewardedModule() const {
    return MovesScreenController::UseRewardedModule() && !Ev().TeamGoal().Rewarded().IsNoAds();
}

// ---- What a move brings about. A forced one is shown by ForceUpdateData. ----

void TeamGoalEventScreenController::OnCellRemoved(Cell cell, bool force) {
    if (!force) View().Field->RemoveCell(cell);
}

// The progress already holds the result, so the widgets read new values while the jewel has yet to
// fly. The leaderboard is updated now, but its queued animation waits for OnJewelFadeStarts.
void TeamGoalEventScreenController::OnJewelFound(const TeamGoalJewelDataModel& jewel, bool stageCompleted, bool force) {
    if (force) return;
    if (Ev().WithTeam()) View().LeaderboardWidget->UpdateView();
    View().ProgressWidget->ConfigureAnimated(Ev(), stageCompleted);
    View().Field->JewelFound(jewel, stageCompleted);
    if (Ev().IsComplete()) View().Field->DestroyAllVisibleCellsWithAnimation();
}

void TeamGoalEventScreenController::OnJewelFadeStarts() {
    if (IsFollowingEvent() && Ev().WithTeam()) View().LeaderboardWidget->PlayAnimationFromQueue();
}

void TeamGoalEventScreenController::OnJewelFlyFinished(bool stageCompleted) {
    // The flight may end after the screen has stopped following its event, when Ev() and View()
    // can no longer be relied on.
    if (!IsFollowingEvent()) return;
    if (!stageCompleted) return View().AnimalBehaviour->PlayStartParticles();
    // StageIndex is read after the move was counted, so it is the stage to grow into.
    View().AnimalBehaviour->PlayGrow(Ev().Progress().StageIndex(), Ev().IsComplete());
}

void TeamGoalEventScreenController::OnLevelComplete(bool force) {
    View().Field->DestroyAllVisibleCellsWithAnimation();
    // The handle is kept so that ForceUpdateData can cancel this wait.
    if (!force) _fieldWait = _view->StartRoutine(WhenCalm([this] { ShowNextField(); }));
}

// It always waits once, since the jewel that ends a field starts to fly only after the field is reported complete.
Routine TeamGoalEventScreenController::WhenCalm(Action action) {
    do {
        // The state is polled, so an animation that ends after 0.25 s is noticed at about 0.3 s.
        co_await Wait(CalmCheckInterval);
    } while (IsAnyAnimationPlaying());
    action();
}

void TeamGoalEventScreenController::ShowNextField() {
    View().ProgressWidget->Configure(Ev());
    const auto level = Ev().LevelsProvider().GetActualLevelSave();
    // The field is not touched without a level, because UpdateLevelAnimated is meant to get a real
    // one.
    if (!level) return ShowSomethingWrong();
    View().Field->UpdateLevelAnimated(level);
}

// ---- The end ----

void TeamGoalEventScreenController::OnIdleAnimationComplete(uint32_t stageIndex) {
    // Clips of earlier stages pass unnoticed. The reward therefore waits until the animal has
    // played one clip at the final stage, also when the screen opens on a completed event.
    if (stageIndex != SequenceStageCount) return;
    // Clips keep looping, so without this each later one would start another reward routine.
    View().AnimalBehaviour->IdleAnimationComplete.RemoveAll(this);
    _view->StartRoutine(ShowRewardPopup());
}

Routine TeamGoalEventScreenController::ShowRewardPopup() {
    while (!IsSubscribed()) co_await NextFrame();
    co_await EndOfFrame();
    // When the popup is accepted, the way back is left to its callback; on false, the screen
    // returns at once so the player is not stuck here.
    if (!Ev().ShowRewardsPopup(WhileAlive(this, &DigScreen::ReturnToStartScreen))) ReturnToStartScreen();
}

}  // namespace vellicor::teamgoal
