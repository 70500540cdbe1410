/*
 * Works off show and hide requests with one routine that takes the next one only when no tracked
 * banner is animated. A request first changes the registry, then the tracked holders move to the
 * places that the markup gives for their indices, and the scroll controller follows. CurrentState
 * decides which holders join such moves. Completion callbacks can run in the middle of these
 * steps, when an old animation is completed early, so later steps check the holder and the
 * animator again. Initialize has to come before processing starts, and after Dispose it cannot
 * start again.
 */
#include "ui/banners/BannerAnimator.h"

#include <algorithm>

#include "core/screen/ScreenUtils.h"
#include "engine/Log.h"
#include "engine/drawing/CanvasGroup.h"
#include "ui/banners/AnimationsCreator.h"
#include "ui/banners/JexoBannerAnimations.h"

namespace vellicor::ui::banners {

namespace {

constexpr float StepOverlap = 0.1f;  // seconds by which a step begins before the one before it has ended

// Calling an empty std::function throws, so an absent callback is skipped here.
void Notify(const AnimationRequest::Callback& callback, const BannerHolderPointer& holder) {
    if (callback) callback(holder.get());
}

void BeginShow(const AnimationRequest& request) {
    request.Target->SetShown(true);
    Notify(request.OnStart, request.Target);
}

// The state is final before OnComplete runs, so the callback already sees a Shown holder.
void EndShow(const AnimationRequest& request) {
    request.Target->SetShown(true);  // a show that is completed early skips its start
    request.Target->CurrentState = BannerViewState::Shown;
    Notify(request.OnComplete, request.Target);
}

}  // namespace

void BannerAnimator::Initialize(std::shared_ptr<BannersRegistry> bannersRegistry,
                                std::shared_ptr<LayoutApiMarkup> markup,
                                std::shared_ptr<AnimationSettings> animationSettings,
                                BannersScrollController* scrollController, Component* routineRunner) {
    // Only the first successful call counts; a repeated one, or one after Dispose, changes
    // nothing.
    if (_registry || _isDisposed) return;
    _registry = std::move(bannersRegistry);
    _markup = std::move(markup);
    _settings = std::move(animationSettings);
    _scroll = scrollController;
    _routineRunner = routineRunner;
}

void BannerAnimator::Dispose() {
    if (std::exchange(_isDisposed, true)) return;
    // Cleared before StopAnimating, which completes running animations and so runs their
    // callbacks. With no scroll IsAnimatorValid is false, and those callbacks no longer snap or
    // scroll.
    _scroll = nullptr;
    StopAnimating();
    // The list is emptied before the walk, so a callback that removes a holder cannot change the
    // vector under the loop.
    for (const BannerHolderPointer& holder : std::exchange(_managedBanners, {})) {
        holder->OnBeforeDestroy.RemoveAll(this);
        holder->Animations().Dispose();
    }
    _requestsQueue.clear();
    _registry = nullptr;
}

// ---- The queue ----

void BannerAnimator::Show(const BannerHolderPointer& holder, Callback onStart, Callback onComplete) {
    Enqueue({holder, std::move(onStart), std::move(onComplete), RequestType::Show});
}

void BannerAnimator::Hide(const BannerHolderPointer& holder, Callback onStart, Callback onComplete) {
    Enqueue({holder, std::move(onStart), std::move(onComplete), RequestType::Hide});
}

// The new request goes to the end of the queue, not to the place of the one it replaces, and the
// callbacks of the replaced one are not called. A request that the cycle has already taken out is
// not affected.
void BannerAnimator::Enqueue(AnimationRequest request) {
    if (!request.Target) return;
    ForgetRequestsAbout(request.Target.get());
    _requestsQueue.push_back(std::move(request));
}

void BannerAnimator::ForgetRequestsAbout(const IBannerHolder* holder) {
    std::erase_if(_requestsQueue, [&](const AnimationRequest& request) { return request.Target.get() == holder; });
}

void BannerAnimator::StartProcessingAnimations(bool allowBatching, bool animateBatch) {
    if (_isActive || !IsAnimatorValid()) return;
    // Set before the batch runs: if one of its callbacks calls StopAnimating, the flag is cleared
    // again and the resume below starts nothing.
    _isActive = true;
    std::vector<AnimationRequest> batch = allowBatching ? TakeRequestsToShowBatch() : std::vector<AnimationRequest>();
    if (!batch.empty()) animateBatch ? ShowBatchAnimated(batch) : ShowBatchNonAnimated(batch);
    TryResumeRequestsProcessing();
}

// The flag is cleared and the cycle stopped before the animations are completed. Otherwise a
// callback could resume the cycle through TryResumeRequestsProcessing while the rest are still
// being ended.
void BannerAnimator::StopAnimating() {
    if (!std::exchange(_isActive, false)) return;
    _cycle.Stop();
    for (const BannerHolderPointer& holder : ValidBanners()) holder->Animations().ForceKill(true);
}

void BannerAnimator::PauseRequestsProcessing() {
    if (!_isActive || !IsAnimatorValid()) return;
    StopAnimating();
    // StopAnimating has cleared the flag. Active without a running cycle is the paused state:
    // TryResumeRequestsProcessing continues from it, while StartProcessingAnimations returns
    // early.
    _isActive = true;
}

// If the runner is missing or inactive the flag stays set, so a later call can try again.
void BannerAnimator::TryResumeRequestsProcessing() {
    if (!_isActive || _cycle.IsRunning() || !_routineRunner || !_routineRunner->IsActive()) return;
    _cycle = _routineRunner->StartRoutine(CoAnimationCycle());
}

Routine BannerAnimator::CoAnimationCycle() {
    while (_isActive) {
        co_await Until([this] { return !_requestsQueue.empty() && !HasAnimatedBanners(); });
        // Taken out before it is processed, so callbacks may enqueue or forget requests for the
        // same holder without touching this one.
        AnimationRequest request = std::move(_requestsQueue.front());
        _requestsQueue.pop_front();
        // A request whose holder is gone is dropped without its callbacks.
        if (!request.Target->IsValid() || !IsAnimatorValid()) continue;
        // One broken banner must not end the cycle for all the others.
        Contain([&] {
            request.RequestType == RequestType::Show ? ProcessShowRequest(request) : ProcessHideRequest(request);
        });
    }
}

// Looks at tracked holders only, so an animation holds the queue back only if its holder went
// through AddToManagedBanners.
bool BannerAnimator::HasAnimatedBanners() const {
    return std::ranges::any_of(_managedBanners, [](const BannerHolderPointer& holder) {
        return holder->IsViewCreated() && holder->Animations().IsAnimated();
    });
}

// ---- Several banners at once ----

std::vector<AnimationRequest> BannerAnimator::TakeRequestsToShowBatch() {
    // Hide requests and holders without a view do not match and stay in the queue. With Show A
    // (seen), Show B (new) and Show C (seen), the batch is A, C and the queue keeps B.
    auto wasSeen = [](const AnimationRequest& request) {
        IBannerView* view = request.Target->BannerView();
        return request.RequestType == RequestType::Show && view && view->GetBannerData()->WasShownBefore;
    };
    std::vector<AnimationRequest> batch;
    std::ranges::copy_if(_requestsQueue, std::back_inserter(batch), wasSeen);
    std::erase_if(_requestsQueue, wasSeen);
    return batch;
}

// Works in passes: the whole batch enters the registry before any place is computed, because
// places depend on the final row. OnComplete runs only after the places and the scroll are set.
void BannerAnimator::ShowBatchNonAnimated(const std::vector<AnimationRequest>& batch) {
    for (const AnimationRequest& request : batch) {
        if (!request.Target->IsValid()) continue;
        PlaceAtOnce(request.Target);
        BeginShow(request);
    }
    UpdateBannersPositions();
    ScrollToStart();
    for (const AnimationRequest& request : batch) {
        // Checked again, since an OnStart callback may have ended the holder.
        if (request.Target->IsValid()) EndShow(request);
    }
}

void BannerAnimator::ShowBatchAnimated(const std::vector<AnimationRequest>& batch) {
    for (const AnimationRequest& request : batch) _registry->Add(request.Target);
    _scroll->UpdateWidth();
    _scroll->ResetScrollPosition();
    // Moves the holders that are tracked already. New ones from the batch join the list in
    // AnimateUpScaleShow, so they are set in their places below and only grow.
    AnimateMoveToDesiredPositions(_settings->MoveCurve, 0);
    for (const AnimationRequest& request : batch) {
        if (!request.Target->IsValid() || !IsAnimatorValid()) continue;  // a move that ended early may have removed it
        request.Target->SelfRt()->SetSize(_markup->BannerSize());
        SetInDesiredPosition(*request.Target);
        request.Target->CurrentState = BannerViewState::Showing;
        AnimateUpScaleShow(request, 0, false);
    }
}

// Bypasses the queue and has no callbacks. The holder is left in Showing, which is enough for
// later moves to include it.
void BannerAnimator::AddHolder(const BannerHolderPointer& target) {
    if (!IsAnimatorValid() || !target || !target->IsValid()) return;
    PlaceAtOnce(target);
    ScrollToStart();
}

void BannerAnimator::PlaceAtOnce(const BannerHolderPointer& target) {
    _registry->Add(target);
    AddToManagedBanners(target);
    target->SelfRt()->SetSize(_markup->BannerSize());
    // An earlier hide leaves the holder at DownscaledStateSize with alpha 0, so both are set back
    // to full.
    target->SelfRt()->GetNode()->SetScale(1);
    target->GetCanvasGroup()->SetAlpha(1);
    target->CurrentState = BannerViewState::Showing;
}

void BannerAnimator::ScrollToStart() {
    if (!IsAnimatorValid()) return;
    _scroll->UpdateWidth();
    _scroll->ResetScrollPosition();
    _scroll->UpdateSnapIndex();
}

// ---- One banner arrives ----

void BannerAnimator::ProcessShowRequest(const AnimationRequest& request) {
    // Runs before the registry changes, so that the tracked banners start their moves from exact
    // places in the old row.
    UpdateBannersPositions();
    IBannerHolder& target = *request.Target;
    target.SelfRt()->SetSize(_markup->BannerSize());
    target.CurrentState = BannerViewState::Showing;
    _registry->Add(request.Target);
    _scroll->UpdateWidth();
    // Only the second banner of a row, landing on the right on a device that is not a tablet,
    // slides in. If it lands at index 0 it grows instead.
    bool slides = _registry->ActiveBannersCount() == 2 && target.Index == 1 && !ScreenUtils::IsTablet();
    slides ? ShowSlideFromRight(request) : ShowUpScale(request);
}

void BannerAnimator::ShowSlideFromRight(const AnimationRequest& request) {
    IBannerHolder& target = *request.Target;
    AnimateMoveToDesiredPositions(_settings->MoveSlideCurve, 0);
    AddToManagedBanners(request.Target);
    target.Animations().ForceKill(false);
    Vec3 place = GetDesiredPosition(target);
    // Starts to one side by the offset and moves back: with a place at x = 100 and an offset of
    // 300 it travels from 400 to 100.
    target.SelfRt()->GetNode()->SetPosition(place + Vec3{_settings->SlideAnimationPositionOffset, 0});

    SequenceParameters move{target, _settings->MoveDuration, _settings->MoveSlideCurve};
    move.OnStart = WhileAlive(this, [this, request] {
        // Dispose clears the scroll, and this callback may still run after that.
        if (_settings->ForceScrollOnShow && _scroll) _scroll->SnapRightTo(request.Target->Index, false);
        BeginShow(request);
    });
    move.OnComplete = [request] { EndShow(request); };
    // The move alone reports the start and the end of the show; the fade beside it has no
    // callbacks.
    target.Animations().Move(AnimationsCreator::GetMoveSequence(move, place), true);
    target.Animations().Animate(
        AnimationsCreator::GetFadeInSequence({target, _settings->MoveDuration, _settings->MoveCurve}), true);
}

// First the carousel scrolls to the place, then the neighbours move apart, then the banner grows in.
void BannerAnimator::ShowUpScale(const AnimationRequest& request) {
    IBannerHolder& target = *request.Target;
    float offset = HandleInitialPositionsOnShowUpscale(target.Index);
    float delay = HandleScrollOnShowUpscale(target.Index, offset);
    AnimateMoveToDesiredPositions(_settings->MoveCurve, delay);
    // If the target was tracked already, the call above gave it a move too. That move is dropped,
    // as the banner has to grow at its final place.
    target.Animations().ForceKill(false);
    SetInDesiredPosition(target);
    // With a scroll of 0.3 s and a MoveDuration of 0.5 s the neighbours move from 0.3 to 0.8, and
    // the banner grows from 0.3 + 0.5 - 0.1 = 0.7. A lone banner has no neighbours to wait for.
    if (_registry->ActiveBannersCount() >= 2) delay += _settings->MoveDuration - StepOverlap;
    AnimateUpScaleShow(request, delay, true);
}

// A gap in the middle of a long row opens to both sides. For that the banners shift by half a place and the content
// shifts back, so that nothing moves on screen. Returns the shift.
float BannerAnimator::HandleInitialPositionsOnShowUpscale(int index) {
    int count = _registry->ActiveBannersCount();
    // At either end of the row, or when the whole row fits on screen, the gap opens without a
    // shift.
    if (index == 0 || index == count - 1 || count <= _markup->MaxBannersOnScreen()) return 0;
    // With a width of 100 and a spacing of 8 the shift is 54. Banners left of the gap then move
    // back by 54 and those right of it go on by 54, which opens the full 108.
    float offset = (_markup->BannerSize().x + _markup->Spacing()) / 2;
    _scroll->ShiftScrollDragSafe({-offset, 0});
    for (const BannerHolderPointer& holder : ValidBanners()) {
        Node* node = holder->SelfRt()->GetNode();
        node->SetPosition(node->Position() + Vec3{offset, 0});
    }
    return offset;
}

// Returns how long the scroll takes.
float BannerAnimator::HandleScrollOnShowUpscale(int index, float positionsOffset) {
    int count = _registry->ActiveBannersCount();
    // Without a scroll the delay is 0, so the neighbours start to move at once.
    if (count <= 1 || !_settings->ForceScrollOnShow) return 0;
    if (index == 0) {
        _scroll->SnapLeftTo(0, false);
    } else if (index == count - 1) {
        _scroll->SnapRightTo(index, false);
    } else {
        float gap = _markup->GetLeftCornerPosition(index) - _markup->Spacing() / 2;
        // With a shift this is the middle of the new banner: for a left corner at 200, a width of
        // 100 and a spacing of 8 it is 196 + 54 = 250, the same as 200 + 50.
        _scroll->FocusOnPosition(gap + positionsOffset, false);
    }
    return _scroll->ScrollDuration;
}

void BannerAnimator::AnimateUpScaleShow(const AnimationRequest& request, float delay, bool snapAfter) {
    IBannerHolder& target = *request.Target;
    // Set now and not after the delay, so the banner is already small when OnStart shows it.
    target.SelfRt()->GetNode()->SetScale(_settings->DownscaledStateSize);
    SequenceParameters grow{target, _settings->ScaleAnimationDuration, _settings->ScaleCurve, delay};
    grow.OnStart = [request] { BeginShow(request); };
    grow.OnComplete = WhileAlive(this, [this, request, snapAfter] {
        // Comes before the snap because its callback may dispose the animator; SafeSnapCall checks
        // for that.
        EndShow(request);
        if (snapAfter) SafeSnapCall();
    });
    // HasAnimatedBanners sees only tracked holders. Without this the cycle would take the next
    // request while the banner still grows.
    AddToManagedBanners(request.Target);
    target.Animations().Animate(AnimationsCreator::ScaleAndFadeSequence(grow, {1, 1, 1}, 1), true);
}

// ---- One banner leaves ----

void BannerAnimator::ProcessHideRequest(const AnimationRequest& request) {
    IBannerHolder& target = *request.Target;
    // Hiding keeps this holder out of AnimateMoveToDesiredPositions, and leaving the registry at
    // once gives the others their new indices for closing the gap.
    target.CurrentState = BannerViewState::Hiding;
    _registry->Remove(&target);
    target.SetShown(true);

    SequenceParameters shrink{target, _settings->ScaleAnimationDuration, _settings->ScaleCurve};
    shrink.OnStart = [request] { Notify(request.OnStart, request.Target); };
    shrink.OnComplete = WhileAlive(this, [this, request] { FinishHide(request); });
    Sequence::Pointer sequence = AnimationsCreator::ScaleAndFadeSequence(shrink, _settings->DownscaledStateSize, 0);
    AddToManagedBanners(request.Target);
    target.Animations().Animate(sequence, true);
    // With no banner left there is no gap to close, so the sequence is just the shrink.
    if (_registry->ActiveBannersCount() == 0) return;

    // The hide lasts until the others have closed the gap and the carousel has snapped.
    float gapCloses = _settings->ScaleAnimationDuration - StepOverlap;
    AnimateMoveToDesiredPositions(_settings->MoveCurve, gapCloses);
    // With a shrink of 0.3 s, a scroll of 0.3 s and a MoveDuration of 0.5 s, the snap comes at 0.2
    // and max(0.3, 0.4) = 0.4 is appended. The sequence ends at 0.7, just when moves begun at 0.2
    // end.
    sequence->InsertCallback(gapCloses, this, &BannerAnimator::SafeSnapCall)
        ->AppendInterval(std::max(_scroll->ScrollDuration, _settings->MoveDuration - StepOverlap));
}

void BannerAnimator::FinishHide(const AnimationRequest& request) {
    if (_scroll) _scroll->UpdateWidth();
    SafeSnapCall();
    request.Target->CurrentState = BannerViewState::Hidden;
    request.Target->SetShown(false);
    // The holder is Hidden and no longer shown when the callback runs, but it is still tracked
    // until the next line.
    Notify(request.OnComplete, request.Target);
    RemoveFromManagedBanners(request.Target.get());
}

void BannerAnimator::OnHolderDestroy(IBannerHolder* holder) {
    if (!IsAnimatorValid()) return;
    ForgetRequestsAbout(holder);
    holder->Animations().Dispose();
    RemoveFromManagedBanners(holder);
    // A holder that was already hiding left the registry in ProcessHideRequest, so its neighbours
    // have closed up or are doing so.
    if (!_registry->Remove(holder)) return;
    _scroll->UpdateWidth();
    _scroll->UpdateSnapIndex();
    SafeSnapCall();
    AnimateMoveToDesiredPositions(_settings->MoveCurve, 0);
}

// ---- Presses ----

void BannerAnimator::BannerPointerDownAnimation(IBannerHolder* holder, Action callback) {
    if (!IsAnimatorValid() || !holder || !holder->IsValid()) return;
    SequenceParameters press{*holder, _settings->ClickAnimationDuration, _settings->ClickCurve};
    press.OnComplete = std::move(callback);
    holder->Animations().Animate(AnimationsCreator::BannerPointerDownSequence(press), true);
}

void BannerAnimator::BannerPointerUpAnimation(IBannerHolder* holder, Action callback) {
    if (!IsAnimatorValid() || !holder || !holder->IsValid()) return;
    SequenceParameters release{*holder, _settings->ClickAnimationDuration, _settings->ClickCurve};
    release.OnComplete = std::move(callback);
    // Goes through the same Animate as shows and hides, so a press on a tracked banner also delays
    // the next request.
    holder->Animations().Animate(AnimationsCreator::BannerPointerUpSequence(release), true);
}

// ---- Places ----

void BannerAnimator::UpdateBannersPositions() {
    if (!IsAnimatorValid()) return;
    for (const BannerHolderPointer& holder : ValidBanners()) SetInDesiredPosition(*holder);
}

// Sizes change at once while places are animated. Both come from the markup, which therefore has
// to know the new orientation before this call.
void BannerAnimator::OnOrientationChanged() {
    if (!IsAnimatorValid()) return;
    for (const BannerHolderPointer& holder : ValidBanners()) holder->SelfRt()->SetSize(_markup->BannerSize());
    AnimateMoveToDesiredPositions(_settings->MoveCurve, 0);
}

// The places are computed now and not after the delay, so the registry must already hold the new
// row. BannerMoved is raised once for each holder whose move completes.
void BannerAnimator::AnimateMoveToDesiredPositions(const Curve& curve, float delay) {
    for (const BannerHolderPointer& holder : ValidBanners()) {
        // Completing one holder's old move runs callbacks, which may end another holder or the whole carousel.
        BannerViewState state = holder->CurrentState;
        bool stays = state == BannerViewState::Showing || state == BannerViewState::Shown;
        if (!stays || !holder->IsValid() || !IsAnimatorValid()) continue;
        SequenceParameters move{*holder, _settings->MoveDuration, curve, delay};
        move.OnComplete = WhileAlive(this, [this] { BannerMoved(); });
        holder->Animations().Move(AnimationsCreator::GetMoveSequence(move, GetDesiredPosition(*holder)), true);
    }
}

Vec3 BannerAnimator::GetDesiredPosition(const IBannerHolder& target) const {
    // A holder without an index gets the place after the last one: with 3 active banners, -1
    // becomes 3.
    int index = target.Index < 0 ? _registry->ActiveBannersCount() : target.Index;
    Vec3 position = target.SelfRt()->GetNode()->Position();
    // The node sits at its pivot, not at its corner: a corner at 108, a width of 100 and a pivot
    // of 0.5 give 158. The other coordinates stay as they are.
    position.x = _markup->GetLeftCornerPosition(index) + _markup->BannerSize().x * target.SelfRt()->Pivot().x;
    return position;
}

void BannerAnimator::SetInDesiredPosition(const IBannerHolder& target) {
    target.SelfRt()->GetNode()->SetPosition(GetDesiredPosition(target));
}

// Delayed callbacks end here and may come after Dispose, when there is no scroll.
void BannerAnimator::SafeSnapCall() {
    if (IsAnimatorValid()) _scroll->DoSnap(false);
}

// ---- The holders that it tracks ----

void BannerAnimator::AddToManagedBanners(const BannerHolderPointer& target) {
    // Adding a holder twice would also subscribe to its destruction twice.
    if (std::ranges::find(_managedBanners, target) != _managedBanners.end()) return;
    _managedBanners.push_back(target);
    target->OnBeforeDestroy.Add(this, &BannerAnimator::OnHolderDestroy);
}

void BannerAnimator::RemoveFromManagedBanners(IBannerHolder* target) {
    // Unsubscribes before the erase, in case the list held the last reference to the holder.
    target->OnBeforeDestroy.RemoveAll(this);
    std::erase_if(_managedBanners, [&](const BannerHolderPointer& holder) { return holder.get() == target; });
}

// A copy, so that a walk over it may change the list.
std::vector<BannerHolderPointer> BannerAnimator::ValidBanners() const {
    std::vector<BannerHolderPointer> valid;
    std::ranges::copy_if(_managedBanners, std::back_inserter(valid), &IBannerHolder::IsValid);
    return valid;
}

}  // namespace vellicor::ui::banners
