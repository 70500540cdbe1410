/*
 * Drives the water sort screen and links the event's progress to the field, the watering can, the
 * ruler and the flower. Open must come first, as it makes the gameplay controller that showing the
 * field and handling taps depend on. A solved level comes in through OnLevelComplete, waits in
 * WhenCalm, and goes on to LevelComplete, which loads the next level and starts the celebration;
 * the celebration's callbacks then refresh the field and open the reward. _levelCompleteWait marks
 * the time before the celebration, and _requestRewardPopup keeps a reward that cannot be shown
 * yet.
 */
#include "liveops/events/watersort/screen/WaterSortEventScreenController.h"

#include "liveops/events/kit/ui/EventTypeUi.h"
#include "liveops/events/watersort/WaterSortController.h"
#include "liveops/events/watersort/records/WaterSortRecords.h"

namespace vellicor::watersort {

namespace {

constexpr float TutorialDelay = 0.5f;

using ScreenController = WaterSortEventScreenController;

}  // namespace

// Needs _data.Ev to be set. Methods that can be called once the data is gone test it before they
// come here.
WaterSortEvent& WaterSortEventScreenController::Ev() const {
    return _data.Ev->As<WaterSortEvent>();
}

// ---- The window ----

void WaterSortEventScreenController::Open(WaterSortEventScreenData data) {
    OpenWith(std::move(data.Screen));
    _level = std::move(data.Level);
    _requestRewardPopup = false;

    // The copy lets the SetupSprites callback own a share of the skin, so it does not depend on
    // this controller to keep the skin alive.
    const auto skin = _skin = data.ScriptableData;
    View().Layout->Initialize(std::make_shared<FlaskStyle>(
        FlaskStyle{.Palette = skin->FlaskColorsData,
                   .FlaskPrefab = skin->FlaskPrefab,
                   .StreamPrefab = skin->StreamPrefab,
                   .SetupSprites = [skin](Node& made) { skin->Dress(made); },
                   .PlaySound = WhileAlive(this, [this](Sounds sound) { PlaySound(sound, {}); })}));
    View().Flower->Initialize(data.FlowerScriptableData);
    View().WateringCan->Initialize(this, skin->WateringCanSkeletonData);
    _gameplayController = std::make_shared<WaterSortLevelGameplayController>(
        View().Layout.Get(), Shared(&Ev()), WhileAlive(this, &ScreenController::OnGetMoreMovesPopup));
}

void WaterSortEventScreenController::OnShow(bool playAnimation, Action onComplete) {
    Ev().Onboarding().On(events::OnboardingTrigger::OpenEventScreen);
    Ev().Onboarding().On(events::OnboardingTrigger::StartLevel);

    OnUpdateField();
    View().UpdateLayout();
    MovesScreenController::OnShow(playAnimation, std::move(onComplete));
    ShowGarden();

    Ev().Progress().LevelComplete.Add(this, &ScreenController::OnLevelComplete);
    Ev().Progress().Complete.Add(this, &ScreenController::ShowRewardPopupRequested);
    WelcomeOnFirstVisit();
}

void WaterSortEventScreenController::ShowGarden() {
    const WaterSortEventProgressController& progress = Ev().Progress();
    const auto& stages = progress.StagesByLevels();
    const bool isComplete = progress.IsComplete();
    View().Ruler->Initialize(this, stages, progress.Stage());
    // In a finished event nothing lies ahead, so the can keeps showing the range that was just
    // completed.
    View().WateringCan->UpdateProgress(isComplete ? StageRange::Behind(stages, progress.CurrentSequenceIndex())
                                                  : StageRange::Ahead(stages, progress.CurrentSequenceIndex()));
    // Counts the stages already grown: 2 while stage 3 is in play, and 5 when the event is
    // complete at stage 5. The arithmetic is unsigned, so without the max a stage of 0 would wrap
    // round to a huge number instead of giving 0.
    View().Flower->AnimateIdleFlower(std::max(progress.Stage(), 1u) - (isComplete ? 0 : 1));
}

void WaterSortEventScreenController::OnSecondPassed() {
    ++Ev().Data().Time1S;
}

void WaterSortEventScreenController::WelcomeOnFirstVisit() {
    Ev().MarkScreenShown();
    if (Ev().WaterSort().HasCommonFlag(WaterSortCommonFlags::TutorialShown)) return;
    _view->Delay(TutorialDelay, WhileAlive(this, [this] {
                     // The flag is set when the tutorial opens and not when it is scheduled. If
                     // this callback never runs, the next visit offers the tutorial again.
                     Ev().WaterSort().SetCommonFlag(WaterSortCommonFlags::TutorialShown);
                     events::EventTypeUi::Of(Ev()).OpenTutorial(Ev(), 0, {});
                 }));
}

void WaterSortEventScreenController::OnSubscribe() {
    MovesScreenController::OnSubscribe();
    View().FieldButton->Clicked.Add(this, &ScreenController::OnFieldClick);
    View().Layout->FlaskClicked.Add(this, &ScreenController::OnFlaskClick);
    ShowBanner();
}

void WaterSortEventScreenController::OnUnsubscribe() {
    MovesScreenController::OnUnsubscribe();
    HideBanner();
    // The banner is hidden before this test because that needs only the event, while the handlers
    // below belong to the view.
    if (!_view) return;
    View().FieldButton->Clicked.RemoveAll(this);
    View().Layout->FlaskClicked.RemoveAll(this);
}

void WaterSortEventScreenController::OnOrientationChanged(ui::JexoScreenOrientation) {
    // The field still shows a solved level whose celebration has not begun. That celebration is dropped.
    const bool skipsCelebration = _levelCompleteWait.IsRunning();
    // Stop comes after the flag above is read, since a stopped wait would no longer show that a
    // celebration was due.
    _levelCompleteWait.Stop();
    FinishRewardFlight();
    _gameplayController->OnOrientationChanged();

    // The dropped celebration would have put the next level on the field, so that is done here. If
    // the event is finished or the level fails to load, the current field is only laid out again.
    if (skipsCelebration && !Ev().IsFinished() && LoadNextLevel()) {
        OnUpdateField();
    } else {
        View().Layout->UpdateLayout();
    }
    View().UpdateLayout();
    ShowGarden();
    // A dropped celebration can no longer call this through OnCompleted, so a reward that is still
    // requested is shown now.
    ShowRewardPopupIfRequested();
}

void WaterSortEventScreenController::OnUnload() {
    if (!_data.Ev) return;
    // The banner and the sounds are reached through the event, so they are stopped before the base
    // class unloads.
    HideBanner();
    Ev().Sounds().StopAll();
    MovesScreenController::OnUnload();
}

// A screen that is left during its last celebration leaves the reward's popup to the start screen.
void WaterSortEventScreenController::StopFollowingEvent() {
    _requestRewardPopup = false;
    MovesScreenController::StopFollowingEvent();
    Ev().Progress().LevelComplete.RemoveAll(this);
    Ev().Progress().Complete.RemoveAll(this);
}

bool WaterSortEventScreenController::IsAnyAnimationPlayed() const {
    return _gameplayController->IsAnySequenceActive() || IsRewardOnItsWay();
}

// ---- Taps ----

void WaterSortEventScreenController::OnInfoClick() {
    if (IsAnyAnimationPlayed()) return;
    ClickAndReport(ScreenAction::tutorial);
    if (Ev().IsFinished()) return ReturnToStartScreen();
    events::EventTypeUi::Of(Ev()).OpenTutorial(Ev(), 0, {});
}

void WaterSortEventScreenController::OnFieldClick() {
    if (IsAnyAnimationPlayed()) return;
    // In play, the click sounds only if a flask was really deselected. In a finished event
    // DeselectFlask is not called at all.
    if (Ev().IsFinished() || _gameplayController->DeselectFlask()) Ev().Sounds().Click();
    if (Ev().IsFinished()) ReturnToStartScreen();
}

void WaterSortEventScreenController::OnCurrencyClick() {
    if (Ev().IsFinished() || IsAnyAnimationPlayed() || !ShowAdsBadge()) return;
    Ev().Sounds().Click();
    OpenEndOfMovesPopup(false);
}

void WaterSortEventScreenController::OnFlaskClick(WaterSortFlaskBehaviour* flask) {
    if (!Ev().IsFinished()) {
        // While the wait runs, the field still shows the solved level, so taps on it are dropped.
        // Other animations do not block the tap here; the gameplay controller receives it.
        if (!_levelCompleteWait.IsRunning()) _gameplayController->OnFlaskClick(flask);
    } else if (!IsAnyAnimationPlayed()) {
        ReturnToStartScreen();
    }
}

// ---- Moves ----

void WaterSortEventScreenController::OnGetMoreMovesPopup() {
    // A request that comes while another is waiting is dropped, so the popup does not open twice.
    if (_endOfMovesWait.IsRunning()) return;
    _endOfMovesWait = _view->StartRoutine(WhenCalm([this] { OpenEndOfMovesPopup(true); }));
}

void WaterSortEventScreenController::OnRewardLanded() {
    PlaySound(Sounds::WaterSortCoin, {});
}

// ---- From level to level ----

Routine WaterSortEventScreenController::WhenCalm(Action action) {
    while (IsAnyAnimationPlayed()) co_await EndOfFrame();
    // The action is a by-value parameter, so the coroutine keeps its own copy while it waits, long
    // after the caller has returned.
    action();
}

void WaterSortEventScreenController::OnLevelComplete(bool stageCompleted, bool eventCompleted) {
    _levelCompleteWait = _view->StartRoutine(
        WhenCalm([this, stageCompleted, eventCompleted] { LevelComplete(stageCompleted, eventCompleted); }));
}

void WaterSortEventScreenController::LevelComplete(bool stageCompleted, bool eventCompleted) {
    // After the last level there is no next one to load. If loading fails, the celebration does
    // not start and the solved level stays on the field.
    if (!eventCompleted && !LoadNextLevel()) return;
    const WaterSortEventProgressController& progress = Ev().Progress();
    // CurrentSequenceIndex already counts the solved level, so the range is taken behind it and
    // not ahead.
    const SolvedLevel solved{.Range = StageRange::Behind(progress.StagesByLevels(), progress.CurrentSequenceIndex()),
                             .Stage = progress.Stage(),
                             .StageCompleted = stageCompleted,
                             .EventCompleted = eventCompleted};
    _gameplayController->UpdateFieldAnimated(
        {.Celebration = View().WateringCan->GetProgressBarAnimationSequence(solved),
         .StageCompleted = stageCompleted,
         .EventCompleted = eventCompleted,
         .OnUpdateField = WhileAlive(this, &ScreenController::OnUpdateField),
         .ShowInterstitial = WhileAlive(this, &ScreenController::ShowInterstitial),
         .OnCompleted = WhileAlive(this, &ScreenController::ShowRewardPopupIfRequested)});
}

bool WaterSortEventScreenController::LoadNextLevel() {
    // _level is replaced only on success, so after a failure it still matches what the field
    // shows.
    if (auto level = Ev().Progress().GetActualLevelSave(_skin->PaletteSize())) {
        _level = std::move(level);
        return true;
    }
    ShowSomethingWrong();
    return false;
}

void WaterSortEventScreenController::OnUpdateField() {
    if (!_data.Ev) return;
    View().Layout->Show(_level);
    _gameplayController->CheckLevelOnMovesPossibility();
}

void WaterSortEventScreenController::ShowRewardPopupRequested() {
    _requestRewardPopup = true;
    // If something is still moving, the request stays set until the celebration ends or the
    // orientation changes.
    if (!IsAnyAnimationPlayed()) ShowRewardPopupIfRequested();
}

void WaterSortEventScreenController::ShowRewardPopupIfRequested() {
    // The request is cleared as it is read, so the popup opens once even if several paths lead
    // here.
    if (!std::exchange(_requestRewardPopup, false)) return;
    if (!Ev().ShowRewardsPopup(WhileAlive(this, &ScreenController::ReturnToStartScreen))) ReturnToStartScreen();
}

// ---- For the garden. Its animations may outlast the screen's data by a frame. ----

std::string WaterSortEventScreenController::ProgressText(uint32_t levels, uint32_t goal) const {
    return _data.Ev ? Ev().GetWaterCanProgressBarText(levels, goal) : "";
}

std::string WaterSortEventScreenController::StageText(uint32_t stage, uint32_t stages) const {
    return _data.Ev ? Ev().GetStageProgressBarText(stage, stages) : "";
}

std::string WaterSortEventScreenController::AmountText(uint32_t amount) const {
    return Ev().Texts().Amount(amount);
}

void WaterSortEventScreenController::PlaySound(Sounds sound, Action onFinished) {
    // Without an event, onFinished is dropped and not called.
    if (_data.Ev) Ev().Sounds().Play(sound, std::move(onFinished));
}

void WaterSortEventScreenController::ShowBanner() {
    // Showing needs a subscribed screen but hiding does not, because OnUnsubscribe hides the
    // banner after the base class has unsubscribed.
    if (_data.Ev && IsSubscribed()) Ev().WaterSort().Advertise().ShowBanner(View().BannerSize());
}

void WaterSortEventScreenController::HideBanner() {
    if (_data.Ev) Ev().WaterSort().Advertise().HideBanner();
}

void WaterSortEventScreenController::ShowInterstitial() {
    if (_data.Ev && IsSubscribed()) Ev().WaterSort().Advertise().ShowInterstitial();
}

void WaterSortEventScreenController::UpdateWaterCanProgressBar() {
    // A finished event has no stage to play next, so the can keeps what it shows.
    if (!_data.Ev || !_view || Ev().IsFinished()) return;
    const WaterSortEventProgressController& progress = Ev().Progress();
    View().WateringCan->UpdateProgress(StageRange::Ahead(progress.StagesByLevels(), progress.CurrentSequenceIndex()));
}

}  // namespace vellicor::watersort
