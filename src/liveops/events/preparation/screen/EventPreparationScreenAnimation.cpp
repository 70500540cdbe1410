/*
 * Replays the difference between the progress last shown and the progress now, using values
 * captured when the object is built. OnShow puts the old state on the screen, and Play then runs a
 * routine that picks one of several paths: nothing for a completed event, a start animation, a
 * count within the step, or gifts for each finished step. The paths share _row, which names the
 * current step and moves on as steps are passed, and _tween, which lets Stop end whatever is
 * moving. OnShow locks the controls and the end of the routine unlocks them.
 */
#include "liveops/events/preparation/screen/EventPreparationScreenAnimation.h"

#include <algorithm>

#include "engine/Log.h"
#include "liveops/events/preparation/PreparationEvent.h"
#include "liveops/events/preparation/field/ItemChangesAnimation.h"
#include "liveops/events/ui/components/CommonEventsGiftBox.h"

namespace vellicor::preparation {

namespace {

constexpr float RowScrollDuration = 0.4f;

// Combines the live progress values with the balance passed in, so that the steps are looked up in
// the animation's own copy even if the event receives another balance.
EventPreparationScreenHelper ProgressOver(const SegmentBalance& balance, const PreparationEvent& event) {
    const auto live = EventPreparationScreenHelper::Of(event);
    return {balance, live.Progress, live.LastAwarded, live.IsWon, live.NeedSkipFinishPopup};
}

// A win has cost one unit more than the stored progress says.
uint32_t UnseenSpending(const EventPreparationScreenHelper& progress) {
    // Progress 7 with 4 shown gives 3, or 4 once the event is won. A LastAwarded of -1 counts as
    // 0, and the outer clamp keeps a progress behind the shown one from turning into a huge
    // unsigned number.
    if (progress.NeedSkipFinishPopup) return 0;
    return static_cast<uint32_t>(std::max(progress.Progress - std::max(progress.LastAwarded, 0), 0)) + progress.IsWon;
}

}  // namespace

// Members are initialised in the order of their declaration, and many of these read earlier ones,
// so the declarations must keep this order. New steps take precedence over the completed state.
// The row starts at the old progress if there are steps or spending to replay, otherwise at the
// current one.
EventPreparationScreenAnimation::EventPreparationScreenAnimation(EventPreparationScreenView& view,
                                                                 EventPreparationScreenSettings settings,
                                                                 bool isCompletedState)
    : _view(&view),
      _settings(std::move(settings)),
      _event(*_settings.Event),
      _balance(Helper::Of(_event).Balance),
      _progress(ProgressOver(_balance, _event)),
      _newSteps(_progress.NeedSkipFinishPopup ? std::vector<RewardInfo>() : _progress.GetNewAwardedLevelsInfo()),
      _shown(std::max(_progress.LastAwarded, 0)),
      _spent(_event.IsCurrencyMode() && view.Wallet ? UnseenSpending(_progress) : 0),
      _kind(!_newSteps.empty() ? Kind::NewItems
            : isCompletedState ? Kind::Completed
                               : Kind::NoNewItems),
      _row(_progress.GetDataForLevelsPanel(_kind == Kind::NewItems || _spent > 0 ? _shown : _progress.Progress)) {}

void EventPreparationScreenAnimation::OnShow() {
    EventPreparationStepsPanel& panel = _view->LevelsPanel();
    // The event's balance is already reduced, so the unseen spending is added back: with 5 left
    // and 3 unseen, the wallet opens at 8.
    if (_view->Wallet) _view->Wallet->SetValue(_event.Wallet().Balance() + _spent);
    if (_kind == Kind::Completed) return panel.GetNode()->SetActive(false);

    panel.Configure(_event.EventId(), _row.Steps);
    _view->LockControls();
    const bool onlySpends = _kind == Kind::NoNewItems && _spent > 0;
    // Starting one step early leaves the start animation a distance to scroll. The path that just
    // spends has no start animation, so its row must already stand at the current step.
    panel.ForceScrollToIndex(onlySpends ? _row.Index : _row.Index - 1);
    if (_kind == Kind::NewItems || _event.IsCurrencyMode() || _event.Mode() == LevelsMode::ScorePoints) return;
    panel.SetGiftScale(0);
    if (EventPreparationStepItem* item = CurrentItem()) item->Ring->SetProgressValue(0);
}

void EventPreparationScreenAnimation::Play(Action onFinished) {
    // Set before the routine starts, because Run clears it at the end. A completed event has
    // nothing to wait for, and a later assignment could leave the flag on for good.
    _isPlaying = true;
    _routine = _view->StartRoutine(Run(std::move(onFinished)));
}

void EventPreparationScreenAnimation::Stop() {
    // The routine goes first, so that the end of the killed tween cannot resume it. _isPlaying
    // keeps its value, which tells the controller that the animation was cut short.
    _routine.Stop();
    SafeKill(_tween);
    if (_flyingGift) _flyingGift->GetNode()->Destroy();
}

// ---- The choreography ----

// A package with a gap may fail in the middle. The player can then go on playing all the same.
Routine EventPreparationScreenAnimation::Run(Action onFinished) {
    try {
        co_await ShowProgress();
    } catch (...) {
        LogCurrentException();
    }
    _isPlaying = false;
    _view->UnlockControls();
    Call(onFinished);
}

Routine EventPreparationScreenAnimation::ShowProgress() {
    EventPreparationStepsPanel& panel = _view->LevelsPanel();
    if (_kind == Kind::Completed) {
        if (_view->Wallet) _view->Wallet->SetActive(false);
    } else if (_kind == Kind::NoNewItems && _spent > 0) {
        co_await ShowProgressInStep();
    } else if (_kind == Kind::NoNewItems) {
        MarkProgressShown();
        co_await panel.RunStartAnimation(_row.Index)->Ended();
    } else if (CurrentItem() && CurrentItem()->GiftBoxAnimation) {
        co_await panel.RunStartAnimation(_row.Index)->Ended();
        co_await ShowNewSteps();
    }
}

// The currency has not been enough to complete the step.
Routine EventPreparationScreenAnimation::ShowProgressInStep() {
    MarkProgressShown();
    // With no item to fly to, the wallet jumps straight to its final value.
    if (!CurrentItem()) co_return _view->Wallet->SetValue(_event.Wallet().Balance());

    // The count starts inside the callback, when the currency arrives, so its tween does not exist
    // yet here. The shared pointer carries it back to the routine, which waits for the flight
    // first and then for the count.
    const auto counter = std::make_shared<Tween::Pointer>();
    co_await Playing(Spend([this, counter] { *counter = CountStepUp(_progress.Progress); }));
    if (*counter) co_await (*counter)->Ended();
    _row = _progress.GetDataForLevelsPanel(_progress.Progress);
    _view->LevelsPanel().ForceUpdateStepsData(_row.Steps);
}

Routine EventPreparationScreenAnimation::ShowNewSteps() {
    // EventProgressTo is the last unit inside the step, so a step from 3 to 5 is full at 6, which
    // CountStepUp shows as 3.
    const int endOfStep = _newSteps.front().EventProgressTo + 1;
    co_await Playing(_spent > 0 ? Spend([this, endOfStep] { CountStepUp(endOfStep); }) : CountStepUp(endOfStep));
    MarkProgressShown();

    const EventBalance* balance = _event.GetBalance();
    // A single new step in currency mode takes the sequential path even if the balance asks for
    // parallel animation, so its row moves after the items change instead of along with them. A
    // missing balance also means one gift for each step.
    if (balance && balance->IsParallelAnimation() && !(_event.IsCurrencyMode() && _newSteps.size() == 1)) {
        co_await Award(MergeItemChanges(_newSteps), _newSteps.back(), true);
    } else {
        for (const RewardInfo& step : _newSteps) co_await Award(step, step, false);
    }
    _view->LevelsPanel().SetAwardedIndexesList({});
}

// The arguments are copies because the routine is suspended several times and still needs them
// after each wait.
Routine EventPreparationScreenAnimation::Award(ItemChanges changes, RewardInfo lastStep, bool movesRowMeanwhile) {
    constexpr float PauseBeforeGift = 0.5f;
    co_await Wait(PauseBeforeGift);
    co_await Playing(FlyGift());

    if (movesRowMeanwhile) MoveRowPast(lastStep);
    PlaySound(PreparationSounds::ItemPlacement);
    co_await Playing(AnimateItemChanges(changes, *_view->ItemsContainer, *_view->ParticleSystemsContainer,
                                        _view->SelectedItemMaterial));
    // In the sequential case the row moves last and its scroll is waited for, so the next gift
    // starts from a row at rest. FlyGift must run before MoveRowPast, which changes the current
    // item.
    if (movesRowMeanwhile) co_return;
    MoveRowPast(lastStep);
    co_await Wait(RowScrollDuration);
}

// ---- Its parts ----

WaitAwaiter EventPreparationScreenAnimation::Playing(Tween::Pointer tween) {
    // An empty sequence stands in for a null tween, so parts that find no item can return null and
    // still be awaited.
    _tween = (tween ? tween : Tween::Pointer(Sequence::Make()))->SetLink(_view);
    return _tween->Ended();
}

// The currency flies into the current step and into all further new steps that are in sight.
Tween::Pointer EventPreparationScreenAnimation::Spend(Action onArrived) {
    EventPreparationStepsPanel& panel = _view->LevelsPanel();
    // The current item must exist here; both paths that lead to this call check it beforehand.
    std::vector<Ref<Node>> targets = {CurrentItem()->Number->GetNode()};
    std::vector<Ref<EventPreparationStepItem>> further;
    std::vector<int> outOfSight;
    for (const RewardInfo& step : _newSteps) {
        // The current step is already the first target. With new steps 2, 3 and 4, the row at 2
        // and no item for 4, the currency flies to 2 and 3, and 4 goes to the panel as out of
        // sight.
        if (step.Index == _row.Index) continue;
        EventPreparationStepItem* item = panel.GetItem(step.Index);
        item ? void(further.emplace_back(item)) : outOfSight.push_back(step.Index);
    }
    for (const auto& item : further) targets.emplace_back(item->Number->GetNode());
    panel.SetAwardedIndexesList(std::move(outOfSight));

    return _view->Wallet->DoSpendAnimation({_spent, _event.Wallet().Balance(), targets, _newSteps.size() > 1,
                                            _event.Texts().IsArabic(), _view->SortingOrder()},
                                           [this, further, onArrived = std::move(onArrived)] {
                                               onArrived();
                                               for (const auto& item : further)
                                                   item->AnimateFillIcon(*_settings.WalletAnimationSettings);
                                           });
}

Tween::Pointer EventPreparationScreenAnimation::CountStepUp(int progress) {
    EventPreparationStepItem* item = CurrentItem();
    if (!item) return nullptr;
    const RewardInfo& step = _balance.RewardsInfo.at(_row.Index);
    // Values are relative to the step: if it starts at 10, with 12 shown and 15 reached, the text
    // counts from 2 to 5.
    return item->DoAnimationWithTextCounter(_shown - step.EventProgressFrom, progress - step.EventProgressFrom,
                                            step.Size(), _settings.WalletAnimationSettings->CounterAnimationDuration);
}

Tween::Pointer EventPreparationScreenAnimation::FlyGift() {
    constexpr float ShowCheckmarkDelay = 0.45f, SoundDelay = 28.f / 60;
    const Ref<EventPreparationStepItem> item = CurrentItem();
    if (!item || !item->GiftBoxAnimation) return nullptr;

    Node& gift = *item->GiftBoxAnimation->GetNode();
    // One copy serves all gifts: it is reset to the current box each time, hidden when its flight
    // completes, and destroyed in Stop.
    if (!_flyingGift) {
        _flyingGift = gift.Copy(gift.Parent())->Get<EventPreparationGiftBoxAnimation>();
        if (auto* wobble = _flyingGift->Get<events::CommonEventsGiftBox>()) {
            wobble->SetStartAngle(0);
            wobble->SetEnabled(false);
        }
    }
    _flyingGift->Reset(*item->GiftBoxAnimation);
    gift.SetActive(false);

    const bool hasOwnSound = _event.Sounds().Has(PreparationSounds::Animation, PreparationSounds::ResourcesPart);
    const char* sound = hasOwnSound ? PreparationSounds::Animation : PreparationSounds::BoxOpening;
    return _flyingGift->GetSequence(*_view->Field->GetNode(), _view->ParticleSystemsContainer->NewGiftBox)
        ->InsertCallback(ShowCheckmarkDelay, item,
                         [item] {
                             if (item->CheckmarkAnimation) item->CheckmarkAnimation->ShowAnimation();
                         })
        ->InsertCallback(SoundDelay, [this, sound] { PlaySound(sound); })
        ->OnComplete(_flyingGift, [this] { _flyingGift->GetNode()->SetActive(false); });
}

// The next step is shown full if it is a new one too. A won event has no use for the row any more.
void EventPreparationScreenAnimation::MoveRowPast(const RewardInfo& step) {
    EventPreparationStepsPanel& panel = _view->LevelsPanel();
    const bool isLast = step.Index == _newSteps.back().Index;
    if (isLast && _progress.IsWon) return panel.RunHideAnimation();

    // CurrentItem follows _row, so this assignment also decides which box the next gift leaves
    // from. After a step that ends at 5, the row is built for progress 6.
    _row = isLast ? _progress.GetDataForLevelsPanel(_progress.Progress)
                  : _progress.GetDataForLevelsPanel(step.EventProgressTo + 1, Helper::CurrentStep::Full);
    panel.CreateItemsInTheList(_row.Index);
    panel.RunScrollToAnimation(_row.Index, RowScrollDuration);
    panel.UpdateStepsDataWithAnimation(_row.Steps);
}

void EventPreparationScreenAnimation::MarkProgressShown() const {
    // Stores the captured progress, not the live one, so units gained since then still count as
    // unseen. The exchange also returns the old value, which avoids a save when nothing changed.
    if (std::exchange(_event.Variant().LastAwardedEventProgress, _progress.Progress) != _progress.Progress) {
        _event.SaveProgress();
    }
}

void EventPreparationScreenAnimation::PlaySound(const char* id) const {
    constexpr uint32_t Part = PreparationSounds::ResourcesPart;
    if (_event.Sounds().Has(id, Part)) _event.Sounds().Play(id, {}, Part);
}

}  // namespace vellicor::preparation
