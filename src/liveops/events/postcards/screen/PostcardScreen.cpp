/*
 * Runs the event screen: it builds the cards and the level preview, presents a step the player
 * hasn't watched, and then lets them turn cards, select a level and play or buy it. OpenWith has
 * to come before ShowLogic, as it supplies the event and the preview. The flows share _course,
 * _purchase and _isIntroducing, which StopEverything brings to an end when the screen hides.
 * _playableCardIndex is the card of the stage in play and may differ from the card in view.
 */
#include "liveops/events/postcards/screen/PostcardScreen.h"

#include "liveops/events/kit/TimedController.h"
#include "liveops/events/kit/ui/EventTypeUi.h"

namespace vellicor::postcards {

using events::EventTypeUi;
using events::ScreenActionType;

// ---- Showing ----

// The controls stay connected for good, and are asked at each tap. So no flow can leave them dead.
template <class... Args>
std::function<void(Args...)> PostcardScreen::WhenAccepted(void (PostcardScreen::*handler)(Args...)) {
    // The Ref is tested first, so a call that outlives the screen does nothing. A tap that isn't
    // accepted is dropped and not kept for later.
    return [screen = Ref(this), handler](Args... args) {
        if (screen && screen->AcceptsInput()) (screen.Get()->*handler)(args...);
    };
}

void PostcardScreen::OnInit() {
    Parts().BackButton->Clicked.AddCall(this, WhenAccepted(&PostcardScreen::OnBack));
    Parts().InfoButton->Clicked.AddCall(this, WhenAccepted(&PostcardScreen::OnInfo));
    Parts().PlayButton->Control->Clicked.AddCall(this, WhenAccepted(&PostcardScreen::OnPlayButtonClick));
    Parts().Paginator->OnClick.AddCall(this, WhenAccepted(&PostcardScreen::OnPaginatorClick));
    // Swipes don't pass through WhenAccepted. UpdateControls turns swiping off in the viewer
    // instead.
    Parts().Viewer->Swiped.Add(this, &PostcardScreen::OnSwiped);
}

void PostcardScreen::OpenWith(PostcardEventScreenSettings settings) {
    _settings = std::move(settings);
    // Under PlaysIfOpenedActive, TryRun goes by this value, so a player can still start a level if
    // the event runs out while the screen is open.
    _wasActiveWhenOpened = Ev().IsActive();
    _preview = Ev().IsLevelPreview() ? LevelPreviewOfHost() : nullptr;
    // The base controller shows nothing, which lets the rest of the class call _preview without
    // null tests.
    if (!_preview) _preview = std::make_shared<events::ILevelPreviewController>();
    Ev().SetOpen(events::EventWindow::Screen, true);
    Parts().Initialize(_settings);
}

void PostcardScreen::ShowLogic(Action onComplete) {
    if (Ev().IsTerminated()) return Call(onComplete);  // it stays hidden, and leaves once it is subscribed
    _wasVisible = false;
    Ev().SetOpen(events::EventWindow::Screen, true);
    Ev().Onboarding().On(events::OnboardingTrigger::OpenEventScreen);
    Ev().Report().Screen(ScreenId(), _settings.Placement);
    // The base gets an empty callback because onComplete has to wait for the cards and controls
    // below.
    AbstractWindowViewController::ShowLogic({});
    Progress().IsComplete() ? Parts().Timer().ManualHide() : Parts().Timer().OnShow(Ev());
    OnShowing();

    // Has to precede ShowUnwatchedStep, which moves the viewer and relies on _playableCardIndex.
    BuildCards();
    ShowBalance();
    ShowUnwatchedStep();
    if (!Ev().HasFlag(events::EventFlag::ScreenShown)) {
        Ev().MarkScreenShown();
        Ev().Gradual().Skip();  // whoever has seen the event isn't kept out of it again
    }
    Parts().LaunchHide();
    // Connected after BuildCards, so the Apply in there doesn't come back here. Later changes of
    // the safe area resize the cards.
    Parts().SafeContent->Applied.Add(this, &PostcardScreen::OnSafeAreaApplied);
    StartOnboarding();
    UpdateControls();
    Call(onComplete);
}

void PostcardScreen::BuildCards() {
    Parts().SafeContent->Apply();
    Parts().Paginator->Configure(static_cast<int>(Progress().StageCount()));
    _playableCardIndex = static_cast<int>(Progress().CurrentStageIndex());
    if (!Progress().IsComplete()) {
        // The preview learns of the event and the screen before SetSelectedLevelView below hands
        // it a level.
        _preview->Initialize(Ev().Info().Id, Ev().EventId());
        _preview->OnScreenShow(*GetNode());
    }
    const CardContext context{.Ev = _settings.Ev,
                              .StageView = _settings.EventScreenSettings->StageView,
                              .LevelView = _settings.EventScreenSettings->LevelView,
                              .Animations = AnimationsOf(_settings),
                              .OnLevelClick = WhenAccepted(&PostcardScreen::OnLevelClick),
                              .OnMissClick = WhenAccepted(&PostcardScreen::OnStageMissClick),
                              .HostAnimation = CardAnimationOfHost()};
    SetSelectedLevelView(Parts().Viewer->Show(context, Parts().Configure()));
    OnLevelChosen(_selectedLevelView ? _selectedLevelView->Level() : nullptr);
}

void PostcardScreen::ShowUnwatchedStep() {
    const events::UnwatchedStep step = Progress().Unwatched();
    const bool hasStageBehind = step.Award && !Progress().IsComplete() && _playableCardIndex > 0;
    // An award is presented on the card it belongs to. If card 1 is playable and the award of the
    // stage before is unwatched, card 0 is shown.
    const int shown = hasStageBehind ? _playableCardIndex - 1 : _playableCardIndex;
    Parts().Viewer->MoveContentToSlideIndex(shown, false);
    FollowCard();

    if (!step.Award && !step.Avatar && step.Rewards.empty()) {
        // There is nothing to present, so a leftover step counts as watched at once, unless it is
        // a stage change.
        if (Progress().ProgressHasUnwatchedStep() && !step.IsStageChange) Progress().ApplyWatchedStep();
        return;
    }
    // Set before the animation or the delayed popup starts, so that GoOn can't begin the automatic
    // unlocking ahead of the reward.
    _course = Course::RewardDue;
    if (Rules().RewardEndsLastChance) Progress().IsLastChance = false;
    if (step.Award) return ShowRewardAnimation(shown, Cause::AwardAtOpening);
    Delay(0, [this] { ShowRewardsPopup(Cause::RewardAtOpening); });
}

void PostcardScreen::StartOnboarding() {
    constexpr uint64_t TutorialShown = 1;  // among the common flags of both types
    constexpr float AutoTutorialDelay = 0.3f;
    if (Ev().Timed().HasCommonFlag(TutorialShown)) return OnIntroduced();
    SetIntroducing(true);
    Delay(AutoTutorialDelay, [this] {
        SetIntroducing(false);
        // Stored before the tutorial opens, so leaving in the middle of it doesn't bring it up by
        // itself again.
        Ev().Timed().SetCommonFlag(TutorialShown);
        const Action introduced = WhileAlive(this, [this] {
            if (IsShown()) OnIntroduced();
        });
        // If no tutorial opens, nobody else would call the callback, and OnIntroduced would never
        // be reached.
        if (!EventTypeUi::Of(Ev()).OpenTutorial(Ev(), 0, introduced)) introduced();
    });
}

void PostcardScreen::SetIntroducing(bool isIntroducing) {
    _isIntroducing = isIntroducing;
    UpdateControls();
}

void PostcardScreen::GoOn() {
    // A refused call isn't remembered. It has to be made again once the introduction and the
    // course are over.
    if (_isIntroducing || _course != Course::Free) return;
    if (_selectedLevelView) _preview->ChangeView(true, {});
    StartAutoUnlocking();
}

void PostcardScreen::OnSafeAreaApplied() {
    Parts().Viewer->SetCardSize(Parts().Configure());
}

void PostcardScreen::OnOrientationChanged(ui::JexoScreenOrientation orientation) {
    AbstractWindowViewController::OnOrientationChanged(orientation);
    Parts().OnOrientationChanged();
}

// ---- Hiding ----

void PostcardScreen::PlayHide(Action hideLogic, Action onComplete) {
    StopEverything();
    const Action hide = [hideLogic = std::move(hideLogic), onComplete = std::move(onComplete)] {
        Call(hideLogic);
        Call(onComplete);
    };
    // With a fade, both callbacks wait for its end. An inactive screen skips the fade and runs
    // them at once.
    if (Rules().FadesOut && IsActive()) return Parts().LaunchShow(hide);
    hide();
}

void PostcardScreen::HideLogic(Action onComplete) {
    StopEverything();
    _preview->OnScreenHide();
    Ev().SetOpen(events::EventWindow::Screen, false);
    AbstractWindowViewController::HideLogic(std::move(onComplete));
}

// May run twice in one hiding, from PlayHide and from HideLogic, so whatever is added here has to
// bear repetition.
void PostcardScreen::StopEverything() {
    StopRoutines();
    SafeKill(_rewardDelay);
    Parts().Viewer->Hide();
    // Comes before the resets below, so the course ends up Free whatever the end of the purchase
    // does to it.
    if (_purchase) EndPurchase(PurchaseEnd::ScreenLeft);
    _isIntroducing = false;
    _course = Course::Free;
    Parts().Timer().OnHide();
    Parts().StopParticles();
    Parts().SafeContent->Applied.RemoveAll(this);
}

void PostcardScreen::OnDestroyed() {
    // A screen that is destroyed before OpenWith has neither an event nor a preview.
    if (_settings.Ev) {
        Ev().SetOpen(events::EventWindow::Screen, false);
        _preview->DoFinalize();
    }
    AbstractWindowViewController::OnDestroyed();
}

void PostcardScreen::OpenStartScreen() {
    EventTypeUi::Of(Ev()).OpenStartScreen();
}

// The windows manager is still busy when a popup tells that it has closed.
Routine PostcardScreen::LeaveAfterPopup() {
    co_await Until([this] { return IsSubscribed(); });
    OpenStartScreen();
}

// ---- Controls ----

void PostcardScreen::OnSubscribe() {
    if (Ev().IsTerminated()) {
        // Leaving is put off by a call with no delay, which asks again whether the screen is still
        // subscribed.
        Tween::Call(0, this, [this] {
            if (IsSubscribed()) OpenStartScreen();
        });
        return;
    }
    _manager->SetOnEscape(WhileAlive(this, [this] {
        // The rules may let the back key work even while taps on the controls are refused.
        if (AcceptsInput() || Rules().BackKeyWhileWaiting) OnBack();
    }));
    _preview->Subscribe(WhenAccepted(&PostcardScreen::OnPreviewClick));
    const bool isRewardUnwatched = !Progress().Unwatched().Rewards.empty();
    if (AcceptsInput() && _wasVisible && _selectedLevelView && isRewardUnwatched) _preview->ShowAnimation(true, {}, 0);
    UpdateControls();
}

void PostcardScreen::OnUnsubscribe() {
    // ShowLogic clears this, so it tells a return from another window from the first subscription
    // of a showing.
    _wasVisible = true;
    if (_manager) _manager->SetOnEscape({});
    _preview->Unsubscribe();
    _preview->HideAnimation(true, {});
    UpdateControls();
}

void PostcardScreen::UpdateControls() {
    // The locks differ in strength. Being busy always disables the play button, but disables the
    // paginator only if the rules say so; a batch purchase also disables the info button and
    // swiping.
    const bool isLocked = IsBusy() && Rules().PurchaseLocksNavigation;
    const bool isLockedOrBatch = isLocked || (_purchase && _purchase->IsBatch);
    Parts().PlayButton->SetInteractable(!IsBusy());
    Ref(Parts().Paginator->GetInChildren<Button>(true))->SetInteractable(!isLocked);
    Parts().InfoButton->SetInteractable(!isLockedOrBatch);
    Parts().Viewer->SetSwipeEnabled(AcceptsInput() && !isLockedOrBatch);
    OnControlsChanged(AcceptsInput());
}

void PostcardScreen::UpdatePlayButton() {
    PostcardPlayButton& button = *Parts().PlayButton;
    const int shown = Parts().Viewer->SelectedSlideIndex();
    // With no level selected, the price is that of the next level on the playable card, which may
    // be null too.
    const PostcardLevelView* priced = _selectedLevelView ? _selectedLevelView.Get() : NextLevelView();
    button.SetPlayIndex(_playableCardIndex);
    // While a purchase runs, only a batch that completes the stage shows the button as won.
    // Otherwise the progress decides.
    if (_purchase ? _purchase->IsBatch && _purchase->CompletesStage : Progress().IsComplete()) {
        button.SetWon();
    } else if (Ev().IsThroughProgress() && shown == _playableCardIndex && priced) {
        button.SetPrice(priced->Level()->UnlockPrice);
    } else {
        button.SetCurrentIndex(shown);
    }
}

bool PostcardScreen::ReturnToStartScreenForCompletedEvent() {
    // True means that the start screen is being opened and the caller must drop the tap.
    if (!Ev().IsThroughProgress() || !Ev().IsFinished()) return false;
    OpenStartScreen();
    return true;
}

void PostcardScreen::OnBack() {
    Ev().Sounds().Click();
    if (ReturnToStartScreenForCompletedEvent()) return;
    TerminateAnimations(true);
    Ev().Report().ScreenAction(ScreenId(), ScreenActionType::back);
    _settings.IsFromWinScreen ? EventTypeUi::Of(Ev()).Ui().ReturnToWinScreen() : OpenStartScreen();
}

void PostcardScreen::OnInfo() {
    Ev().Sounds().Click();
    if (ReturnToStartScreenForCompletedEvent()) return;
    TerminateAnimations();
    if (!AcceptsInput()) return;  // the purchase that was cut short has opened its rewards
    Ev().Report().ScreenAction(ScreenId(), ScreenActionType::tutorial);
    EventTypeUi::Of(Ev()).OpenTutorial(Ev(), 0, {});
}

void PostcardScreen::OnPlayButtonClick() {
    Ev().Sounds().Click();
    if (ReturnToStartScreenForCompletedEvent()) return;
    TerminateAnimations();
    const int shown = Parts().Viewer->SelectedSlideIndex();
    if (shown == _playableCardIndex && !Progress().IsComplete()) return TryRun();
    // If card 2 is playable, a tap on card 0 turns to card 1, and a tap on card 4 turns back to
    // card 2.
    TurnToCard(shown < _playableCardIndex || Progress().IsComplete() ? shown + 1 : _playableCardIndex);
}

void PostcardScreen::OnPreviewClick() {
    Ev().Sounds().Click();
    if (!ReturnToStartScreenForCompletedEvent()) TryRun();
}

void PostcardScreen::TryRun() {
    // Another completion would replace the step whose award the player has still to see.
    if (!_selectedLevelView || _course == Course::Presenting) return;
    const bool isActive = Rules().PlaysIfOpenedActive ? _wasActiveWhenOpened : Ev().IsActive();
    // A last chance allows a run in an event that is no longer active. ShowUnwatchedStep takes it
    // away under RewardEndsLastChance.
    if (!isActive && !Progress().IsLastChance) return;
    if (Ev().IsThroughProgress()) {
        Ev().Report().ScreenAction(ScreenId(), Rules().BuyAction);
        return TryPurchaseLevel();
    }
    Ev().Report().ScreenAction(ScreenId(), ScreenActionType::play);
    const events::StageLevel level = _selectedLevelView->Level();
    // The bounds are those of the play button even if the tap was on the preview.
    Ev().RequestStartLevel(level->GlobalLevelIndex, level->StageIndex, level->LocalLevelIndex,
                           Parts().PlayButton->GetRectangle()->WorldBounds());
}

// ---- Cards ----

void PostcardScreen::TurnToCard(int index, Action onArrived) {
    Parts().Viewer->MoveContentToSlideIndex(index, true, std::move(onArrived));
    // Doesn't wait for the movement: the paginator and the button change as it starts, and only
    // onArrived is left to the viewer.
    FollowTurn();
}

void PostcardScreen::FollowTurn() {
    FollowCard();
    // The preview belongs to the card of its level, so it hides when another card is in view.
    const bool showsPreviewed = static_cast<int>(_preview->Stage()) == Parts().Viewer->SelectedSlideIndex();
    showsPreviewed ? _preview->ShowAnimation(true, {}, 0) : _preview->HideAnimation(true, {});
}

void PostcardScreen::FollowCard() {
    const int shown = Parts().Viewer->SelectedSlideIndex();
    Parts().Paginator->Select(shown);
    UpdatePlayButton();
    OnCardShown(shown);
}

void PostcardScreen::OnPaginatorClick(bool isForwardMove) {
    TerminateAnimations();
    Ev().Sounds().Click();
    TurnToCard(Parts().Viewer->SelectedSlideIndex() + (isForwardMove ? 1 : -1));
}

void PostcardScreen::OnSwiped() {
    TerminateAnimations();
    FollowTurn();
}

// ---- Levels ----

PostcardLevelView* PostcardScreen::NextLevelView() const {
    const PostcardStageView* playable = Parts().Viewer->StageView(_playableCardIndex);
    return playable ? playable->GetNextLevelView() : nullptr;
}

void PostcardScreen::OnLevelClick(PostcardLevelView& cell) {
    if (IsBusy() || cell.Level()->IsComplete()) return;
    Ev().Sounds().Click();
    const bool wasSelected = _selectedLevelView == &cell;
    SetSelectedLevelView(&cell);
    OnLevelChosen(cell.Level());
    // The first tap on a cell selects it and changes the preview, and a further tap hides or shows
    // the preview. The ids are compared as well, because a cell can be selected while the preview
    // still has another level.
    if (!wasSelected || _preview->CurrentLevelId() != cell.Level()->LevelId) return _preview->ChangeView(true, {});
    _preview->IsShown() ? _preview->HideAnimation(true, {}) : _preview->ShowAnimation(true, {}, 0);
}

void PostcardScreen::SetSelectedLevelView(PostcardLevelView* cell) {
    if (_selectedLevelView == cell) return;
    if (_selectedLevelView) _selectedLevelView->Select(false);
    _selectedLevelView = cell;
    // Has to return before TellPreviewOfSelection, which dereferences the selected cell.
    if (!cell) return _preview->HideAnimation(false, {});
    cell->Select(true);
    UpdatePlayButton();
    TellPreviewOfSelection();
}

void PostcardScreen::TellPreviewOfSelection() {
    const PostcardLevelView& cell = *_selectedLevelView;
    const events::StageBalanceLevel* level = Progress().GetLevel(cell.Level()->LevelId);
    // If the progress doesn't know the level, the preview keeps the data it had.
    if (!level) return;
    _preview->SetData({.LevelId = level->LevelId,
                       .Stage = cell.Level()->StageIndex,
                       .Difficulty = level->Difficulty,
                       .Metadata = level->Meta,
                       .Target = cell.GetRectangle(),
                       .AdditionalTarget = cell.IsNewLevel() ? cell.LockerRt() : cell.ProgressBar()->GetRectangle(),
                       .AreaRt = cell.GetInParents<PostcardStageView>()->GetRectangle(),
                       .Scale = cell.CellScale(),
                       .IsNewLevel = cell.IsNewLevel()});
}

void PostcardScreen::RevealNextLevel() {
    // Set directly, because SelectAnimate below takes the place of the plain Select in
    // SetSelectedLevelView. With no next level, the selection becomes null and just the button is
    // updated.
    _selectedLevelView = NextLevelView();
    UpdatePlayButton();
    if (!_selectedLevelView) return;
    _selectedLevelView->SelectAnimate();
    _selectedLevelView->DoBlickAnimation();
}

}  // namespace vellicor::postcards
