#include "liveops/events/watersort/screen/WaterSortEventScreenController.h"

#include "liveops/events/kit/ui/EventTypeUi.h"
#include "liveops/events/watersort/WaterSortController.h"
#include "liveops/events/watersort/records/WaterSortRecords.h"

namespace vellicor::watersort {

namespace {

constexpr float TutorialDelay = 0.5f;
constexpr int FramesBeforeRewardFlies = 4;  // the first frames after a video are uneven

using ScreenController = WaterSortEventScreenController;

}  // namespace

// ---- The window ----

void WaterSortEventScreenController::Open(WaterSortEventScreenData data) {
    if (_data.Ev) StopFollowingEvent();
    _data = std::move(data);
    _requestRewardPopup = _requestOpenStartScreen = false;
    _movesBeforeReward.reset();
    Ev().SetOpen(events::EventWindow::Screen, true);

    const auto skin = _data.ScriptableData;
    _view->InitializeView(_data);
    _view->Layout->Initialize(std::make_shared<FlaskStyle>(
        FlaskStyle{.Palette = skin->FlaskColorsData,
                   .FlaskPrefab = skin->FlaskPrefab,
                   .StreamPrefab = skin->StreamPrefab,
                   .SetupSprites = [skin](Node& made) { skin->Dress(made); },
                   .PlaySound = WhileAlive(this, [this](Sounds sound) { PlaySound(sound, {}); })}));
    _view->Flower->Initialize(_data.FlowerScriptableData);
    _view->WateringCan->Initialize(this, skin->WateringCanSkeletonData);
    _gameplayController = std::make_shared<WaterSortLevelGameplayController>(
        _view->Layout.Get(), _data.Ev, WhileAlive(this, &ScreenController::OnGetMoreMovesPopup));
}

void WaterSortEventScreenController::OnShow(bool playAnimation, Action onComplete) {
    Ev().Onboarding().On(events::OnboardingTrigger::OpenEventScreen);
    Ev().Onboarding().On(events::OnboardingTrigger::StartLevel);
    Ev().Report().Screen(ScreenType::g_event_screen, _data.Placement);

    OnUpdateField();
    _view->UpdateLayout();
    AbstractWindowController::OnShow(playAnimation, std::move(onComplete));
    ShowMoves(Ev().Progress().Currency());
    ShowGarden();

    Ev().Wallet().Changed.Add(this, &ScreenController::OnCurrencyValueChangedAnimated);
    Ev().Progress().LevelComplete.Add(this, &ScreenController::OnLevelComplete);
    Ev().Progress().Complete.Add(this, &ScreenController::ShowRewardPopupRequested);
    _view->StartRoutine(CountSeconds());
    WelcomeOnFirstVisit();
}

void WaterSortEventScreenController::ShowGarden() {
    const WaterSortEventProgressController& progress = Ev().Progress();
    const auto& stages = progress.StagesByLevels();
    const bool isComplete = progress.IsComplete();
    _view->Ruler->Initialize(this, stages, progress.Stage());
    _view->WateringCan->UpdateProgress(isComplete ? StageRange::Behind(stages, progress.CurrentSequenceIndex())
                                                  : StageRange::Ahead(stages, progress.CurrentSequenceIndex()));
    _view->Flower->AnimateIdleFlower(std::max(progress.Stage(), 1u) - (isComplete ? 0 : 1));
}

Routine WaterSortEventScreenController::CountSeconds() {
    for (;;) {
        co_await Wait(1);
        ++Ev().Data().Time1S;
    }
}

void WaterSortEventScreenController::WelcomeOnFirstVisit() {
    if (Ev().HasFlag(events::EventFlag::ScreenShown)) return;
    Ev().MarkScreenShown();
    if (Ev().WaterSort().HasCommonFlag(WaterSortCommonFlags::TutorialShown)) return;
    _view->Delay(TutorialDelay, WhileAlive(this, [this] {
                     Ev().WaterSort().SetCommonFlag(WaterSortCommonFlags::TutorialShown);
                     events::EventTypeUi::Of(Ev()).OpenTutorial(Ev(), 0, {});
                 }));
}

void WaterSortEventScreenController::OnSubscribe() {
    const Action onBack = WhileAlive(this, &ScreenController::OnBackClick);
    _view->OnSubscribe({.Back = onBack,
                        .Info = WhileAlive(this, &ScreenController::OnInfoClick),
                        .Field = WhileAlive(this, &ScreenController::OnFieldClick),
                        .Moves = WhileAlive(this, &ScreenController::OnCurrencyClick)});
    _manager->SetOnEscape(onBack);
    _view->Layout->FlaskClicked.Add(this, &ScreenController::OnFlaskClick);
    // The windows manager is still busy with the popup that has closed.
    if (std::exchange(_requestOpenStartScreen, false)) {
        _view->Delay(0, WhileAlive(this, &ScreenController::OpenStartScreen));
    }
    if (!Ev().Progress().IsComplete()) ShowBanner();
}

void WaterSortEventScreenController::OnUnsubscribe() {
    if (_manager) _manager->SetOnEscape({});
    if (_view) _view->Layout->FlaskClicked.RemoveAll(this);
    HideBanner();
}

void WaterSortEventScreenController::OnOrientationChanged(ui::JexoScreenOrientation) {
    // The field still shows a solved level whose celebration has not begun. That celebration is dropped.
    const bool skipsCelebration = _levelCompleteWait.IsRunning();
    _levelCompleteWait.Stop();
    SafeKill(_getRewardAnimationSequence, true);
    _gameplayController->OnOrientationChanged();

    if (skipsCelebration && !Ev().IsFinished() && LoadNextLevel()) {
        OnUpdateField();
    } else {
        _view->Layout->UpdateLayout();
    }
    _view->UpdateLayout();
    ShowGarden();
    ShowRewardPopupIfRequested();
}

void WaterSortEventScreenController::OnHide(bool playAnimation, Action onComplete) {
    StopFollowingEvent();
    AbstractWindowController::OnHide(playAnimation, std::move(onComplete));
}

void WaterSortEventScreenController::OnUnload() {
    if (!_data.Ev) return;
    StopFollowingEvent();
    HideBanner();
    Ev().Sounds().StopAll();
    Ev().SetOpen(events::EventWindow::Screen, false);
    _data = {};
}

// A screen that is left during its last celebration leaves the reward's popup to the start screen.
void WaterSortEventScreenController::StopFollowingEvent() {
    _requestRewardPopup = false;
    if (_view) _view->StopRoutines();
    Ev().Wallet().Changed.RemoveAll(this);
    Ev().Progress().LevelComplete.RemoveAll(this);
    Ev().Progress().Complete.RemoveAll(this);
}

bool WaterSortEventScreenController::IsAnyAnimationPlayed() const {
    return _gameplayController->IsAnySequenceActive() || _movesBeforeReward.has_value();
}

// ---- Taps ----

void WaterSortEventScreenController::OnBackClick() {
    Ev().Sounds().Click();
    Ev().Report().ScreenAction(ScreenType::g_event_screen, ScreenAction::back);
    if (Ev().IsFinished() || !_data.IsFromWinScreen) return OpenStartScreen();
    events::EventTypeUi::Of(Ev()).Ui().ReturnToWinScreen();
}

void WaterSortEventScreenController::OnInfoClick() {
    if (IsAnyAnimationPlayed()) return;
    Ev().Sounds().Click();
    Ev().Report().ScreenAction(ScreenType::g_event_screen, ScreenAction::tutorial);
    if (Ev().IsFinished()) return OpenStartScreen();
    events::EventTypeUi::Of(Ev()).OpenTutorial(Ev(), 0, {});
}

void WaterSortEventScreenController::OnFieldClick() {
    if (IsAnyAnimationPlayed()) return;
    if (Ev().IsFinished() || _gameplayController->DeselectFlask()) Ev().Sounds().Click();
    if (Ev().IsFinished()) OpenStartScreen();
}

void WaterSortEventScreenController::OnCurrencyClick() {
    if (Ev().IsFinished() || IsAnyAnimationPlayed() || !OffersVideo(Ev().Progress().Currency())) return;
    Ev().Sounds().Click();
    OpenEndOfMovesPopup(false);
}

void WaterSortEventScreenController::OnFlaskClick(WaterSortFlaskBehaviour* flask) {
    if (!Ev().IsFinished()) {
        if (!_levelCompleteWait.IsRunning()) _gameplayController->OnFlaskClick(flask);
    } else if (!IsAnyAnimationPlayed()) {
        OpenStartScreen();
    }
}

// ---- Moves ----

bool WaterSortEventScreenController::UseRewardedModule() const {
    return _data.UseRewardedModule && Ev().WaterSort().Rewarded().IsEnabled();
}

bool WaterSortEventScreenController::OffersVideo(uint32_t moves) const {
    return moves == 0 && UseRewardedModule() && !Ev().WaterSort().Rewarded().IsNoAds();
}

void WaterSortEventScreenController::ShowMoves(uint32_t moves) {
    _view->Moves->SetAdsBadgeState(OffersVideo(moves));
    _view->Moves->Configure(AmountText(moves));
}

void WaterSortEventScreenController::OnCurrencyValueChangedAnimated() {
    if (_movesBeforeReward) return;
    const uint32_t moves = Ev().Progress().Currency();
    _view->Moves->SetAdsBadgeState(OffersVideo(moves));
    _view->Moves->UpdateCurrencyAnimated(AmountText(moves));
}

void WaterSortEventScreenController::OnGetMoreMovesPopup() {
    if (_endOfMovesWait.IsRunning()) return;
    _endOfMovesWait = _view->StartRoutine(WhenCalm([this] { OpenEndOfMovesPopup(true); }));
}

void WaterSortEventScreenController::OpenEndOfMovesPopup(bool showRewardedPopup) {
    if (!UseRewardedModule()) {
        Ev().Sounds().Click();
        Ev().Report().ScreenAction(ScreenType::g_event_screen, ScreenAction::g_event_get_more_moves);
        events::EventTypeUi::Of(Ev()).OpenGetMorePopup(Ev());
        return;
    }
    // The flow credits the moves itself, so nothing is lost if the screen has gone by then.
    auto holdCounter = [this](uint32_t) {
        if (IsShown() && _data.Ev) _movesBeforeReward = Ev().Progress().Currency();
    };
    auto fly = [this](uint32_t amount) {
        if (IsShown() && _data.Ev && _movesBeforeReward) _view->StartRoutine(FlyRewardedMoves(amount));
    };
    Ev().WaterSort().Rewarded().GetReward(Ev(), {.NeedPopup = showRewardedPopup,
                                                 .AdsComplete = WhileAlive(this, holdCounter),
                                                 .OnGotReward = WhileAlive(this, fly)});
}

Routine WaterSortEventScreenController::FlyRewardedMoves(uint32_t amount) {
    for (int frame = 0; frame < FramesBeforeRewardFlies; ++frame) co_await NextFrame();
    auto land = [this](uint32_t fragment) {
        if (!_data.Ev || !_movesBeforeReward) return;
        // The player may already be pouring again.
        ShowMoves(std::min(*_movesBeforeReward += fragment, Ev().Progress().Currency()));
        PlaySound(Sounds::WaterSortCoin, {});
    };
    _getRewardAnimationSequence =
        _view->Reward->Launch({amount, Ev().Texts().Amount(amount, true), _view->Moves->Icon, WhileAlive(this, land)},
                              _data.ScriptableData->AnimationParameters);
    co_await _getRewardAnimationSequence->Ended();
    _movesBeforeReward.reset();
    ShowMoves(Ev().Progress().Currency());
}

// ---- From level to level ----

Routine WaterSortEventScreenController::WhenCalm(Action action) {
    while (IsAnyAnimationPlayed()) co_await EndOfFrame();
    action();
}

void WaterSortEventScreenController::OnLevelComplete(bool stageCompleted, bool eventCompleted) {
    _levelCompleteWait = _view->StartRoutine(
        WhenCalm([this, stageCompleted, eventCompleted] { LevelComplete(stageCompleted, eventCompleted); }));
}

void WaterSortEventScreenController::LevelComplete(bool stageCompleted, bool eventCompleted) {
    if (!eventCompleted && !LoadNextLevel()) return;
    const WaterSortEventProgressController& progress = Ev().Progress();
    const SolvedLevel solved{.Range = StageRange::Behind(progress.StagesByLevels(), progress.CurrentSequenceIndex()),
                             .Stage = progress.Stage(),
                             .StageCompleted = stageCompleted,
                             .EventCompleted = eventCompleted};
    _gameplayController->UpdateFieldAnimated(
        {.Celebration = _view->WateringCan->GetProgressBarAnimationSequence(solved),
         .StageCompleted = stageCompleted,
         .EventCompleted = eventCompleted,
         .OnUpdateField = WhileAlive(this, &ScreenController::OnUpdateField),
         .ShowInterstitial = WhileAlive(this, &ScreenController::ShowInterstitial),
         .OnCompleted = WhileAlive(this, &ScreenController::ShowRewardPopupIfRequested)});
}

bool WaterSortEventScreenController::LoadNextLevel() {
    if (auto level = Ev().Progress().GetActualLevelSave(_data.ScriptableData->PaletteSize())) {
        _data.Level = std::move(level);
        return true;
    }
    events::EventTypeUi::Of(Ev()).ShowAlert(Ev(), {.Type = events::EventsAlertPopupType::SomethingWrong,
                                                   .OnClick = WhileAlive(this, &ScreenController::LeaveAfterPopup),
                                                   .Placement = _data.Placement});
    return false;
}

void WaterSortEventScreenController::OnUpdateField() {
    if (!_data.Ev) return;
    _view->Layout->Show(_data.Level);
    _gameplayController->CheckLevelOnMovesPossibility();
}

void WaterSortEventScreenController::ShowRewardPopupRequested() {
    _requestRewardPopup = true;
    if (!IsAnyAnimationPlayed()) ShowRewardPopupIfRequested();
}

void WaterSortEventScreenController::ShowRewardPopupIfRequested() {
    if (!std::exchange(_requestRewardPopup, false)) return;
    if (!Ev().ShowRewardsPopup(WhileAlive(this, &ScreenController::LeaveAfterPopup))) LeaveAfterPopup();
}

void WaterSortEventScreenController::LeaveAfterPopup() {
    if (IsSubscribed()) return OpenStartScreen();
    _requestOpenStartScreen = true;
}

void WaterSortEventScreenController::OpenStartScreen() {
    if (_data.Ev) Ev().Controller().Screens().OpenStartScreen();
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
    if (_data.Ev) Ev().Sounds().Play(sound, std::move(onFinished));
}

void WaterSortEventScreenController::ShowBanner() {
    if (_data.Ev && IsSubscribed()) Ev().WaterSort().Advertise().ShowBanner(_view->BannerSize());
}

void WaterSortEventScreenController::HideBanner() {
    if (_data.Ev) Ev().WaterSort().Advertise().HideBanner();
}

void WaterSortEventScreenController::ShowInterstitial() {
    if (_data.Ev && IsSubscribed()) Ev().WaterSort().Advertise().ShowInterstitial();
}

void WaterSortEventScreenController::UpdateWaterCanProgressBar() {
    if (!_data.Ev || !_view || Ev().IsFinished()) return;
    const WaterSortEventProgressController& progress = Ev().Progress();
    _view->WateringCan->UpdateProgress(StageRange::Ahead(progress.StagesByLevels(), progress.CurrentSequenceIndex()));
}

}  // namespace vellicor::watersort
