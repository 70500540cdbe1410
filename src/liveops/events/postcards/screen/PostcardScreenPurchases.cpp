// The purchases and rewards of PostcardScreen.
#include "liveops/events/kit/KitController.h"
#include "liveops/events/kit/ui/EventTypeUi.h"
#include "liveops/events/postcards/screen/PostcardScreen.h"

namespace vellicor::postcards {

void PostcardScreen::ShowBalance() {
    // Events whose levels aren't bought with keys may have no wallet.
    if (!Parts().Wallet) return;
    // The running animation stops first, so that it can't count on over the true balance set next.
    Parts().Wallet->TryStopAnimation();
    Parts().Wallet->SetState(Ev().IsThroughProgress(), Ev().Wallet().Balance());
}

void PostcardScreen::TerminateAnimations(bool leaveScreen) {
    if (_purchase) EndPurchase(leaveScreen ? PurchaseEnd::ScreenLeft : PurchaseEnd::CutShort);
    ShowBalance();
    if (_selectedLevelView) _selectedLevelView->TryStopAnimation();
    // EndPurchase clears the selection, so a new one is made here. A selected level that is still
    // incomplete stays selected.
    if (!_selectedLevelView || _selectedLevelView->Level()->IsComplete()) SetSelectedLevelView(NextLevelView());
}

// ---- Buying ----

// Pays for the cells in their order, up to the first refusal. Returns the price; 0 means that there is no purchase.
uint32_t PostcardScreen::Buy(const PostcardStageView::Cells& cells, bool isBatch) {
    // The cells must not be empty and must belong to one stage, since the first cell's stage is
    // used for them all.
    const uint32_t stage = cells.front()->Level()->StageIndex;
    Purchase purchase{
        .Stage = stage, .CompletedBefore = Progress().GetStageCompletedLevelsCount(stage), .IsBatch = isBatch};
    OnPurchaseStarting();
    uint32_t total = 0;
    for (const Ref<PostcardLevelView>& cell : cells) {
        uint32_t price = 0;
        // With SavesBatchOnce, only the last cell asks for a save. If the third of five cells is
        // refused, the two already paid for are still unsaved, and the SaveAndSend below covers
        // them.
        const bool saves = !Rules().SavesBatchOnce || cell == cells.back();
        if (!Ev().TryPurchaseLevel(stage, cell->Level()->LocalLevelIndex, price, saves)) break;
        total += price;
        purchase.Cells.push_back(cell);
    }
    if (purchase.Cells.empty()) {
        OnPurchaseEnded(purchase, PurchaseEnd::CutShort);
        return 0;
    }
    if (Rules().SavesBatchOnce && purchase.Cells.size() < cells.size()) Progress().SaveAndSend(stage);
    // The event has already moved on by now, so a different current stage means that these cells
    // finished theirs.
    purchase.CompletesStage = Progress().IsComplete() || Progress().CurrentStageIndex() != stage;
    purchase.Cells.front()->StopSelectAnimation();
    _purchase = std::move(purchase);
    UpdateControls();
    UpdatePlayButton();
    return total;
}

void PostcardScreen::TryPurchaseLevel() {
    // The callbacks keep their own reference to the cell, because EndPurchase clears the
    // selection.
    const Ref<PostcardLevelView> cell = _selectedLevelView;
    const uint32_t price = Buy({cell}, false);
    if (price == 0) return OpenEndOfMovesPopup();
    Parts().Wallet->DoSpendAnimation(
        {price, Ev().Wallet().Balance(), {cell->GetNode()}},
        {.OpenLock = WhileAlive(this, [this, cell] { cell->HideWithLockerSpring(Parts().SortingOrder()); }),
         .OnComplete = WhileAlive(this, [this] { EndPurchase(PurchaseEnd::Shown); })});
}

// A single level that doesn't finish the card is left to the play button.
PostcardStageView::Cells PostcardScreen::DueBatch() const {
    const PostcardStageView* playable = Parts().Viewer->StageView(_playableCardIndex);
    if (!playable || _purchase || !Ev().IsThroughProgress()) return {};
    auto [levels, coversRest] = playable->GetLevelsToComplete(Ev().Wallet().Balance());
    // With three levels left, keys for one give nothing and keys for two give both. With one level
    // left, keys for it give that level, as it finishes the card.
    return coversRest || levels.size() > 1 ? levels : PostcardStageView::Cells();
}

void PostcardScreen::StartAutoUnlocking() {
    constexpr float UnlockDelay = 0.3f;
    if (DueBatch().empty()) return;
    // This counts as busy during the delay, though nothing has been paid yet.
    _course = Course::UnlockDue;
    UpdateControls();
    Delay(UnlockDelay, [this] {
        if (_course != Course::UnlockDue) return;  // a purchase was quicker
        _course = Course::Free;
        DoBatchAnimation();
        // The batch is worked out again after the delay and may turn out empty, so the controls
        // are updated here even if Buy never did it.
        UpdateControls();
    });
}

void PostcardScreen::DoBatchAnimation() {
    constexpr float EndsEarlier = 0.05f;
    const PostcardStageView::Cells due = DueBatch();
    if (due.empty()) return;
    // The first cell gets its selection here, which is why the loop below starts the batch
    // selection only for the others.
    SetSelectedLevelView(due.front().Get());
    const uint32_t price = Buy(due, true);
    if (price == 0) return;

    // The index still points at the card being paid for, even if this batch finished it, because
    // OpenNextStage moves it only once the purchase ends.
    const auto columns = static_cast<uint32_t>(Parts().Viewer->StageView(_playableCardIndex)->Columns());
    const float locksOpen = Times().BatchSelectDelay + Times().BatchSelectDuration;
    float hides = locksOpen + Times().BatchHideDelay;
    uint32_t row = due.front()->Level()->LocalLevelIndex / columns;
    std::vector<Ref<Node>> locks;
    const Sequence::Pointer batch = Sequence::Make()->SetLink(this);
    // These are the cells really paid for, which may be fewer than were due.
    for (const Ref<PostcardLevelView>& cell : _purchase->Cells) {
        const uint32_t ownRow = cell->Level()->LocalLevelIndex / columns;
        // All locks open together, but the cells hide row by row. With 3 columns, levels 4, 5 and
        // 6 lie in rows 1, 1 and 2, so only level 6 waits one BatchHideRowDelay longer.
        if (std::exchange(row, ownRow) != ownRow) hides += Times().BatchHideRowDelay;
        if (cell != due.front())
            batch->InsertCallback(Times().BatchSelectDelay, [cell] { cell->SelectAnimateBatch(); });
        batch->Insert(locksOpen, cell->GetLockerSpringUnlockAnimation())
            ->InsertCallback(hides, [cell, order = Parts().SortingOrder()] { cell->AnimateHide(order); });
        locks.push_back(cell->LockerRt()->GetNode());
    }
    // By now the hide time is that of the last row, so the purchase ends just before that row's
    // hide duration is over. The sequence is kept so that EndPurchase can kill it when cut short.
    _unlockSequence = batch->InsertCallback(hides + Times().BatchHideDuration - EndsEarlier, this,
                                            [this] { EndPurchase(PurchaseEnd::Shown); });
    Parts().Wallet->DoBatchSpendAnimation({price, Ev().Wallet().Balance(), locks});
}

void PostcardScreen::EndPurchase(PurchaseEnd how) {
    // There must be a purchase under way. It is taken out first, so that the hook and the control
    // updates below no longer see the screen as busy with it.
    const Purchase purchase = *std::exchange(_purchase, std::nullopt);
    const bool wasShown = how == PurchaseEnd::Shown;
    SafeKill(std::exchange(_unlockSequence, nullptr));
    ShowBalance();
    for (const Ref<PostcardLevelView>& cell : purchase.Cells) {
        // Cells whose animation was cut short are hidden at once, to match what the event already
        // holds.
        if (!wasShown) cell->HideForce();
    }
    _selectedLevelView = nullptr;
    CountUp(purchase, wasShown && purchase.IsBatch);
    OnPurchaseEnded(purchase, how);
    UpdateControls();
    if (how == PurchaseEnd::ScreenLeft) return;
    if (!purchase.CompletesStage) {
        // After a cut, the next level is not revealed here; TerminateAnimations selects it without
        // that step.
        if (wasShown) RevealNextLevel();
        return;
    }

    _course = Course::Presenting;
    const Cause cause = purchase.IsBatch ? Cause::Batch : Cause::SinglePurchase;
    OpenNextStage(cause);
    // A purchase that was cut short skips the confetti and the win animation and goes straight to
    // the popup.
    wasShown ? ShowRewardAnimation(purchase.Stage, cause) : ShowRewardsPopup(cause);
}

void PostcardScreen::CountUp(const Purchase& purchase, bool withAnimation) {
    const Ref counter = Parts().Viewer->StageView(static_cast<int>(purchase.Stage))->Counter;
    // The count starts from the number noted before paying, since the progress already includes
    // the new levels. With 4 completed and 3 bought, it runs from 4 to 7.
    const auto from = static_cast<int>(purchase.CompletedBefore), to = from + static_cast<int>(purchase.Cells.size());
    const auto show = [counter, total = Progress().LevelsByStages(purchase.Stage)](int count) {
        counter->SetupCountProgress(count, total);
    };
    if (!withAnimation) return show(to);
    Tween::Value(from, to, Parts().Wallet->FlyDuration(), show)->SetLink(counter);
}

// ---- A finished stage ----

bool PostcardScreen::LeadsOn(Cause cause) const {
    return cause == Cause::Batch || (cause == Cause::SinglePurchase && Rules().SinglePurchaseLeadsOn);
}

void PostcardScreen::OpenNextStage(Cause cause) {
    _playableCardIndex = static_cast<int>(Progress().CurrentStageIndex());
    if (!Progress().IsComplete()) Parts().Viewer->StageView(_playableCardIndex)->ConfigureStagePlayable();
    // When the cause leads on, the selection stays empty until the next card has arrived, and
    // AfterRewardPopupLogic then reveals the level.
    if (!LeadsOn(cause)) SetSelectedLevelView(NextLevelView());
    UpdatePlayButton();
}

void PostcardScreen::ShowRewardAnimation(uint32_t stage, Cause cause) {
    constexpr float TimeToAdmire = 2;
    Parts().PlayParticles();
    Ev().Sounds().Play(Rules().WinSound);
    const Ref card = Parts().Viewer->StageView(static_cast<int>(stage));
    card->StartWinAnimation(WhileAlive(this, [this, cause] {
        if (_course == Course::Free) return;  // the screen is being left
        _rewardDelay = Tween::Call(TimeToAdmire, this, [this, cause] { ShowRewardsPopup(cause); })->SetUnscaled();
    }));
    card->StartAnimation();
}

void PostcardScreen::ShowRewardsPopup(Cause cause) {
    // At the opening this replaces RewardDue, which holds back input.
    _course = Course::Presenting;
    UpdateControls();
    Ev().ShowStepRewardsPopup(WhileAlive(this, [this, cause] {
        if (IsShown()) AfterRewardPopupLogic(cause);
    }));
}

void PostcardScreen::AfterRewardPopupLogic(Cause cause) {
    const bool isTimeOver = Progress().IsLastChance || Ev().Meta().FinishReason == events::FinishReason::Timeout;
    // A reward found at the opening causes no turn. Other causes turn to the playable card unless
    // the event is complete or its time is over.
    const bool turns = cause != Cause::RewardAtOpening && !Progress().IsComplete() && !isTimeOver;
    _course = turns ? Course::Presenting : Course::Free;
    if (Progress().IsComplete()) return;
    if (isTimeOver) return void(StartRoutine(LeaveAfterPopup()));
    if (!turns) return GoOn();
    TurnToCard(_playableCardIndex, WhileAlive(this, [this, cause] {
                   _course = Course::Free;
                   if (cause == Cause::AwardAtOpening) return GoOn();
                   if (!LeadsOn(cause)) return;
                   // A level may have been selected already, as TerminateAnimations does after
                   // cutting a batch short.
                   if (!_selectedLevelView) RevealNextLevel();
                   DoBatchAnimation();
               }));
}

// ---- More keys ----

void PostcardScreen::OpenEndOfMovesPopup() {
    events::RewardedFlow& videos = Ev().Controller().Rewarded();
    if (Ev().StageBundle()->UseRewardedModuleAds && videos.IsEnabled() && !videos.IsNoAds()) {
        // The flow credits the keys itself, so none are lost if the screen has gone by then.
        const auto fly = [this](uint32_t value) {
            if (IsShown()) StartRoutine(LaunchAnimationWithDelay(value));
        };
        return videos.GetReward(Ev(), {.OnGotReward = WhileAlive(this, fly)});
    }
    if (Rules().ReportsGetMore) Ev().Report().ScreenAction(ScreenId(), "g_event_get_more_moves");
    events::EventTypeUi::Of(Ev()).OpenGetMorePopup(Ev());
}

Routine PostcardScreen::LaunchAnimationWithDelay(uint32_t value) {
    constexpr int UnevenFrames = 4;  // after a video
    for (int frame = 0; frame < UnevenFrames; ++frame) co_await NextFrame();
    // A purchase begun during these frames has its own wallet animation, which this one would
    // disturb.
    if (_purchase) co_return;
    const uint32_t balance = Ev().Wallet().Balance();
    // The keys are already in the balance, so the count starts below it: 5 keys and a balance of
    // 12 run from 7 to 12. The minimum keeps the unsigned subtraction from wrapping if some keys
    // have been spent since.
    Parts().Wallet->LaunchAnimationLogic(balance - std::min(value, balance), value, balance,
                                         WhileAlive(this, [this] { Ev().Sounds().Play(Rules().CoinSound); }));
}

}  // namespace vellicor::postcards
