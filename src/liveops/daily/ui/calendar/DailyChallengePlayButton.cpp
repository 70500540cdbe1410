/*
 * Starts the selected day's level if its pack is on the device, and otherwise shows the loading
 * look and asks for a download. The resource manager's events then reach the handlers set in
 * Subscribe, which find the day again through AwaitedDay and ignore the event when nothing is
 * awaited. A pack that has arrived sends control back through OnPlayButtonClick, and a failure
 * goes to Fail. _isLoadingActive records the wait, and both ways out clear it first.
 */
#include "liveops/daily/ui/calendar/DailyChallengePlayButton.h"

#include "liveops/daily/AnimationConstants.h"
#include "liveops/daily/DailyChallengeController.h"
#include "liveops/daily/DailyChallengeSettings.h"
#include "liveops/daily/content/DailyChallengeCacheManager.h"
#include "liveops/daily/data/DailyChallengeDataController.h"

namespace vellicor::daily {

namespace {

PackFile PackOf(const DailyChallengeCalendarDayData& day) {
    return Service<DailyChallengeDataController>().GetFileByDateWithRepeatableReplacement(day.MonthDate);
}

bool IsPackOnDevice(const DailyChallengeCalendarDayData& day) {
    return Service<DailyChallengeCacheManager>().IsFileAndDataExists(PackOf(day));
}

Tween::Pointer AsPopover(const Tween::Pointer& tween) {
    return tween->SetEase(AnimationConstants::PopoverShowEase);
}

}  // namespace

// ---- With the window ----

void DailyChallengePlayButton::Show() {
    // A sequence still running would go on changing the alphas and the position that
    // ResetLoadingLook sets.
    SafeKill(_loadingSequence);
    ResetLoadingLook();
    UpdateBadge();
    if (const auto& modifiers = Service<DailyChallengeController>().ModifierController()) {
        modifiers->ModifierBadgesUpdateRequired.Add(this, &DailyChallengePlayButton::UpdateBadge);
    }
}

void DailyChallengePlayButton::Hide() {
    HideLoadingAnimation();
    if (_badge) _badge->Hide();
    if (const auto& modifiers = Service<DailyChallengeController>().ModifierController()) {
        modifiers->ModifierBadgesUpdateRequired.RemoveAll(this);
    }
}

void DailyChallengePlayButton::Subscribe() {
    using Self = DailyChallengePlayButton;
    auto& resources = Service<DailyChallengeResourceManager>();
    _button->Clicked.Add(this, &Self::OnPlayButtonClick);
    resources.OnKivDownloaded.Add(this, &Self::OnKivDownloaded);
    resources.OnContentUpdated.Add(this, &Self::OnContentUpdated);
    resources.OnDownloadError.Add(this, &Self::OnDownloadError);
    // A single failed attempt ends the wait in the same way as a final error.
    resources.OnDownloadAttemptError.Add(this, &Self::OnDownloadError);
}

// The button would not hear the end of a download now, so it stops waiting for it.
void DailyChallengePlayButton::Unsubscribe() {
    HideLoadingAnimation();
    _button->Clicked.RemoveAll(this);
    // Fetched as a pointer that can be null, in which case there is nothing left to unsubscribe
    // from.
    const auto resources = DailyChallengeContext::GetInstance<DailyChallengeResourceManager>();
    if (!resources) return;
    resources->OnKivDownloaded.RemoveAll(this);
    resources->OnContentUpdated.RemoveAll(this);
    resources->OnDownloadError.RemoveAll(this);
    resources->OnDownloadAttemptError.RemoveAll(this);
}

void DailyChallengePlayButton::Place(float distanceFromTop) {
    GetRectangle()->SetAnchoredPosition({0, -distanceFromTop});
    GetRectangle()->SetWidth(ForDevice(_widthPhone, _widthTabletPortrait, _widthTabletLandscape));
}

void DailyChallengePlayButton::UpdateBadge() {
    // The old badge goes first, so none stays behind when the modifiers no longer offer one.
    if (_badge) _badge->GetNode()->Destroy();
    const auto& modifiers = Service<DailyChallengeController>().ModifierController();
    if (!modifiers) return;
    const std::vector<engagement::ModifierBadgeDataPair> badges = modifiers->GetAllModifierBadges();
    if (badges.empty()) return;
    // Only the first badge in the list is shown.
    _badge = badges.front().Template->Instantiate<engagement::ModifierBadgeBase>(_badgeParent.Get());
    _badge->Init(badges.front().Data);
    _badge->Show();
}

// ---- Playing ----

const DailyChallengeCalendarDayData* DailyChallengePlayButton::SelectedDay() const {
    const DailyChallengeCalendarMonthBehaviour* page = _pager->FocusedPage();
    // During a move the focused page is already the target, which is still sliding in, so no day
    // counts as selected until the move ends.
    return page && !_pager->IsJumpActive() ? &page->SelectedDay().Data() : nullptr;
}

void DailyChallengePlayButton::OnPlayButtonClick() {
    const DailyChallengeCalendarDayData* day = SelectedDay();
    if (!day) return;
    PlayClick();
    auto& host = Service<IDailyChallengeAppStateSender>();
    // With this setting the device is not searched for the pack, and the host is told that the
    // level is local.
    const bool isLocal = Service<DailyChallengeSettings>().UseCustomKiv;
    if (isLocal || IsPackOnDevice(*day)) {
        Service<DailyChallengeController>().LastRequestedLevelDate = day->Date;
        host.RequestLevelStart(day->Date, day->Progress, PlayClickSource::calendar, isLocal);
    } else if (ApplicationUtils::IsInternetConnection()) {
        // The wait is recorded before the download is requested, so an event raised during that
        // call already finds an awaited day.
        ShowLoadingAnimation();
        Service<DailyChallengeResourceManager>().DownloadContent();
    } else {
        host.RequestLevelStartError(day->Date, DailyChallengeJexoPopupDataProvider::GetNoInternetPopupData(),
                                    std::make_shared<NetworkFallbackData>());
    }
}

// ---- The download's outcomes ----

const DailyChallengeCalendarDayData* DailyChallengePlayButton::AwaitedDay() const {
    return _isLoadingActive ? SelectedDay() : nullptr;
}

// Packs of other months may finish too, so the file is matched by FileId with the awaited day's
// pack. Without an awaited day the pack is empty and the event is ignored.
void DailyChallengePlayButton::OnKivDownloaded(const DailyChallengeBackendFileModel& file, bool success, bool) {
    const DailyChallengeCalendarDayData* day = AwaitedDay();
    const PackFile pack = day ? PackOf(*day) : PackFile();
    if (!pack || pack->FileId != file.FileId) return;
    const auto& resources = Service<DailyChallengeResourceManager>();
    if (!success) return Fail(day->Date, resources.LastErrorPopupData(), resources.LastErrorFallbackData());
    // The flag must be cleared before the click is repeated. The click checks the device again,
    // and if it has to start another wait, ShowLoadingAnimation would return at once with the flag
    // still set.
    HideLoadingAnimation();
    OnPlayButtonClick();
}

// The catalogue may list the month without offering its pack, and then no download follows.
void DailyChallengePlayButton::OnContentUpdated() {
    const DailyChallengeCalendarDayData* day = AwaitedDay();
    if (!day) return;
    const auto& resources = Service<DailyChallengeResourceManager>();
    // There are three outcomes: a pack on the device starts the level, a pack that is not offered
    // fails, and one that is offered but not here yet leaves the button waiting for
    // OnKivDownloaded.
    if (IsPackOnDevice(*day)) {
        HideLoadingAnimation();
        OnPlayButtonClick();
    } else if (!resources.IsPackOffered(day->Date)) {
        Fail(day->Date, resources.DefineErrorPopupData(), std::make_shared<PackageFallbackData>());
    }
}

void DailyChallengePlayButton::OnDownloadError(const Popup& popup, const Fallback& fallback) {
    const DailyChallengeCalendarDayData* day = AwaitedDay();
    if (!day) return;
    const auto* failedPack = dynamic_cast<const PackageFallbackData*>(fallback.get());
    const PackFile ownPack = Service<DailyChallengeDataController>().GetFileByDate(day->MonthDate);
    // Only an error that names a different pack is ignored. One that names no pack, or comes when
    // the day's own pack is unknown, ends the wait.
    if (failedPack && ownPack && ownPack->FileId != failedPack->FileId) return;
    Fail(day->Date, popup, fallback);
}

void DailyChallengePlayButton::Fail(DateTime date, Popup popup, Fallback fallback) {
    HideLoadingAnimation();
    Service<IDailyChallengeAppStateSender>().RequestLevelStartError(date, popup, fallback);
    DailyChallengeAnalytics::DailyChallengeNoContent(popup->Reason);
}

// ---- The look of loading ----

Vec2 DailyChallengePlayButton::PopoverPlace(bool isShown) const {
    // The hidden place lies below the shown one: with the button at y = 100 and an offset of 20,
    // the popover rises from 80 to 100.
    return _button->GetRectangle()->AnchoredPosition() -
           Vec2{0, isShown ? 0 : AnimationConstants::PopoverPositionOffset};
}

// Puts everything in the idle state without animation. It serves both as the starting state in
// Show and as the last step of the hiding sequence.
void DailyChallengePlayButton::ResetLoadingLook() {
    for (const Ref<CanvasGroup>& part : {_progressBar, _popover}) {
        part->SetAlpha(0);
        part->GetNode()->SetActive(false);
    }
    _popover->GetRectangle()->SetAnchoredPosition(PopoverPlace(false));
    _button->SetInteractable(true);
    FitLabel();
}

void DailyChallengePlayButton::ShowLoadingAnimation() {
    if (std::exchange(_isLoadingActive, true)) return;
    // Must come before the parts are made active, because a hiding sequence still under way ends
    // in ResetLoadingLook, which would switch them off again.
    SafeKill(_loadingSequence, true);
    if (_toast->IsShown()) return;  // it says already that the connection is poor
    constexpr float Seconds = AnimationConstants::PopoverShowDuration;
    _button->SetInteractable(false);
    _progressBar->GetNode()->SetActive(true);
    _popover->GetNode()->SetActive(true);
    // The progress bar fades in first; after a pause the popover fades in and rises at the same
    // time.
    _loadingSequence = Sequence::Make()
                           ->Append(AsPopover(Tween::FadeTo(_progressBar, 1, Seconds)))
                           ->AppendInterval(AnimationConstants::PopoverShowDelay)
                           ->Append(AsPopover(Tween::FadeTo(_popover, 1, Seconds)))
                           ->Join(AsPopover(Tween::AnchoredTo(_popover, PopoverPlace(true), Seconds)));
}

void DailyChallengePlayButton::HideLoadingAnimation() {
    // Does nothing when no wait is on, so Hide and Unsubscribe can call it in either order.
    if (!std::exchange(_isLoadingActive, false)) return;
    constexpr float Seconds = AnimationConstants::PopoverShowDuration;
    SafeKill(_loadingSequence);
    // The button takes taps again at once, while the fade below is still running.
    _button->SetInteractable(true);
    _loadingSequence = Sequence::Make()
                           ->Append(AsPopover(Tween::FadeTo(_progressBar, 0, Seconds)))
                           ->Join(AsPopover(Tween::FadeTo(_popover, 0, Seconds)))
                           ->Join(AsPopover(Tween::AnchoredTo(_popover, PopoverPlace(false), Seconds)))
                           ->OnComplete(this, &DailyChallengePlayButton::ResetLoadingLook);
}

}  // namespace vellicor::daily
