/*
 * Takes one timed event from waiting for its conditions through launch and finish to retirement,
 * and stores each step so that the next start can pick it up. Start sorts the event by its stored
 * state; Resume arms the timer or deals with a time that has run out; TryLaunch opens it to the
 * player once its packages are registered. Timeout and completion meet in OnFinishReached, and
 * every ending leads to Retire, which runs the type's steps once. Many calls can drop the event,
 * so those that go on afterwards hold a reference to it.
 */
#include "liveops/events/kit/EventLifecycle.h"

#include "core/time/WrongClock.h"
#include "liveops/events/kit/EventBannersProvider.h"
#include "liveops/events/kit/TimedController.h"

namespace vellicor::events {

EventLifecycle::EventLifecycle(TimedEvent& event) : _event(event), _rules(event.TimedInfo().Lifecycle) {}

EventMeta& EventLifecycle::Meta() const {
    return _event.Meta();
}

// ---- From the start of the game to the launch ----

void EventLifecycle::Start() {
    _terminator->Initialize(WhileAlive(this, &EventLifecycle::Terminate));
    _conditions = std::make_shared<CommonEventStartConditions>(_event.MakeConditions());
    // A stored state above Finished falls back to Idle and is saved at once.
    if (Meta().GeneralState > GeneralState::Finished) {
        Meta().GeneralState = GeneralState::Idle;
        _event.SaveFlags();
    }
    if (_event.IsFinished()) return StartFinished();
    // The date is checked before the active state, so that the steps below work from the reset
    // record.
    if (!IsBelievable(_event.StartDate(), LocalNowUnix())) WaitForDateAgain();
    if (!_event.IsActive()) return StartIdle();
    if (!IsFrozen()) Resume(true);
}

// The clock was ahead, and the event began before its time. Its progress stays.
void EventLifecycle::WaitForDateAgain() {
    Meta().GeneralState = GeneralState::Idle;
    // Without this flag StartIdle waits for the conditions again, and OnConditionsReached then
    // sets a new start date.
    Meta().ClearFlag(EventFlag::ConditionsPassed);
    _event.SaveFlags();
}

bool EventLifecycle::IsFrozen() const {
    using enum LifecycleRules::Freeze;
    // Without this condition in the configuration nothing is frozen, whatever the rule says.
    if (!_event.Config().Meta->Condition(EventConditionType::ImpossibleToLaunch)) return false;
    return _rules.Freezes == Any || (_rules.Freezes == Synced && _event.HasFlag(EventFlag::ConditionsPassedFromSync));
}

void EventLifecycle::StartIdle() {
    if (_event.HasFlag(EventFlag::ConditionsPassed)) {
        // Conditions that have passed before are normally taken as met. Under this rule they must
        // be reached again, but the start date stays, as OnConditionsReached sets it only while
        // the flag is missing.
        if (_rules.RestartsWaitingConditions) _conditions->Start();
        if (!_rules.RestartsWaitingConditions || _conditions->IsReached()) return Resume(true);
    } else {
        ReportWait();
    }
    // Added before the start, so that a report made during Start is heard.
    _conditions->Reached.Add(this, &EventLifecycle::OnConditionsReached);
    _conditions->Start();
}

void EventLifecycle::StartFinished() {
    if (_terminator->Launch(_event.FinishDate())) return Terminate();
    // A finished event goes on only if its packages are already on the device.
    _event.Packages().IsAllDownloaded() ? _event.Packages().AllowValidations() : RetireQuietly();
}

void EventLifecycle::OnConditionsReached() {
    if (IsTerminated()) return;
    if (!_event.HasFlag(EventFlag::ConditionsPassed)) {
        const std::optional<DateTime> date = _conditions->TryGetStartDate();
        // If the conditions name no date, the event starts now. The flag set below keeps a later
        // report from moving this date.
        Meta().StartDate = date ? ToUnixTimestamp(*date) : LocalNowUnix();
        _event.SetFlag(EventFlag::ConditionsPassed);
        _event.SaveFlags();
    }
    Resume(false);
}

void EventLifecycle::OnConfigChanged(bool hasNewDuration) {
    // A waiting event gets new conditions, and its duration needs no care yet. For a running one
    // only a new duration matters, since Resume sets the timer anew.
    const bool isWaiting = _conditions->IsStarted() && !_conditions->IsReached();
    if (!_event.HasFlag(EventFlag::ConditionsPassed) || isWaiting) {
        _conditions->Restart(_event.MakeConditions());
    } else if (hasNewDuration) {
        Resume(true);
    }
    // Resume clears the synced flag, so this doesn't follow a Resume made just above.
    if (!IsTerminated() && _event.HasFlag(EventFlag::ConditionsPassedFromSync) && !IsFrozen()) Resume(false);
}

void EventLifecycle::Resume(bool isAtStart) {
    // Terminating or retiring below may drop the last other reference to the event.
    const auto held = Shared(&_event);
    Meta().ClearFlag(EventFlag::ConditionsPassedFromSync);
    EventsTimerBehaviour::StopTimer(_timeout);
    // An active event whose time ran out between two runs is launched first, so that it can go
    // through the usual finish with its popup.
    const bool catchesUp = isAtStart && _rules.CatchesUpWhenOver && _event.IsActive() && IsTimeOver();
    if (catchesUp) _event.Packages().AllowValidations();  // this launches it
    if (IsTerminated()) return;
    if (_terminator->Launch(_event.FinishDate())) return Terminate();
    if (!IsTimeOver()) {
        if (!isAtStart) ReportWait();
        ArmTimeout();
    } else if (catchesUp && _isFullUiAllowed) {
        // This needs the full interface. If the launch above didn't get that far, the event is
        // handled as one found over.
        OnFinishReached(_event.TimeoutReason());
    } else {
        FinishFoundOver(isAtStart);
    }
    if (!IsTerminated()) _event.Packages().AllowValidations();
}

bool EventLifecycle::IsTimeOver() const {
    // The finish second counts as over: with a finish at 1000, 999 is still in time and 1000 is
    // not.
    return LocalNowUnix() >= _event.FinishDate();
}

void EventLifecycle::ArmTimeout() {
    _timeout =
        EventsTimerBehaviour::SetupTimer(FromUnixTimestamp(_event.FinishDate()), this, &EventLifecycle::OnTimeout);
}

void EventLifecycle::FinishFoundOver(bool isAtStart) {
    // A finish stored in an earlier run is kept, and not reported twice.
    if (!_event.IsFinished()) StoreFinish(_event.TimeoutReason());
    const bool wasSeen = _event.HasFlag(EventFlag::BannerShown) ||
                         (_rules.LateStartCountsScreen && _event.HasFlag(EventFlag::ScreenShown));
    // An event that the player never saw ends without a word. At the start a seen one also ends if
    // its packages aren't all there; later, missing packages don't matter here.
    if (!wasSeen || (isAtStart && !_event.Packages().IsAllDownloaded())) RetireQuietly();
}

// ---- The launch ----

void EventLifecycle::TryLaunch() {
    if (!_event.Packages().IsAllRegistered()) return ReportWait();
    // This may be called again as packages arrive, but the launch runs once.
    if (_isFullUiAllowed) return;
    // False for an event that had already started in an earlier run, so its start isn't reported
    // again.
    const bool isNew = Activate();
    ReportState();
    // The order matters to an event that is already complete. Watched here, it finishes before the
    // full interface is allowed, and OnFinishReached retires it quietly. Watched last, it finishes
    // with its banner and popups offered.
    if (!_rules.WatchesCompletionLast) WatchCompletion();
    if (IsTerminated()) return;
    if (isNew) _event.EventStateChanged();
    AnnounceLaunch();
    AllowBanner();
    AllowFullUi();
    // Comes after AllowFullUi, because from then on the packages decide whether the locked state
    // can be shown.
    CheckGradual();
    _event.OnLaunched();
    OfferBanner();
    if (_rules.WatchesCompletionLast) WatchCompletion();
}

void EventLifecycle::ReportWait() const {
    _event.Report().State(EventState::wait, _event.Packages().Readiness());
}

void EventLifecycle::ReportState() const {
    using enum EventState;
    _event.Report().State(!_event.IsFinished() ? active : _event.IsWon() ? completed : time_out);
}

bool EventLifecycle::Activate() {
    if (_event.HasStarted()) return false;
    _event.Report().Start();
    Meta().GeneralState = GeneralState::Active;
    _event.SaveFlags();
    return true;
}

void EventLifecycle::WatchCompletion() {
    if (IsTerminated() || !_event.IsActive()) return;
    // Set before the question below, as OnCompleted does nothing without it.
    _watchesCompletion = true;
    if (_event.IsComplete()) OnCompleted();
}

void EventLifecycle::AnnounceLaunch() const {
    _event.Timed().Processor().InvokeLaunched(_event.EventId(), _event.Segment());
}

void EventLifecycle::AllowFullUi() {
    _isFullUiAllowed = true;
    _event.CanShowFullUi();
}

void EventLifecycle::CheckGradual() {
    if (IsTerminated() || !_event.Info().Gradual) return;
    const bool canShowLocked = !_isFullUiAllowed || _event.Packages().CanShowLocked();
    _event.Gradual().Check(_event.Controller().Core().GradualController, _event.Info().Id, _event.EventId(),
                           canShowLocked);
}

void EventLifecycle::OfferBanner() const {
    if (IsTerminated()) return;
    if (const auto& rules = _event.Info().Gradual; rules && _event.Packages().CanShowLocked()) {
        const GradualGate& gate = _event.Gradual();
        // A gate that lets the locked state show may hold the banner back. The rule chooses which
        // answer of the gate counts at launch.
        const bool isOffered = rules->ShownBannerIsOfferedAtLaunch ? gate.LetsBannerShow()
                                                                   : gate.MeetsBannerCondition() || gate.IsPassed();
        if (!isOffered) return;
    }
    _event.Controller().Banners().RequestShowBanner(_event);
    _event.Controller().Screens().OfferPopups();
}

// ---- The finish ----

void EventLifecycle::OnTimeout() {
    OnFinishReached(_event.TimeoutReason());
}

void EventLifecycle::OnCompleted() {
    // A completion that comes too early is not lost: WatchCompletion asks for it when the watch
    // begins.
    if (_watchesCompletion) OnFinishReached(FinishReason::Complete);
}

void EventLifecycle::TurnLossIntoWin() {
    // Only a timeout can turn. The finish is then stored and reported a second time, with the new
    // reason.
    if (Meta().FinishReason == FinishReason::Timeout) StoreFinish(FinishReason::Complete);
}

void EventLifecycle::RestartFinishChecks() {
    const auto held = Shared(&_event);
    if (IsTerminated()) return;
    EventsTimerBehaviour::StopTimer(_timeout);
    if (_terminator->Launch(_event.FinishDate())) return Terminate();
    // The stored reason is handed back, so a second pass doesn't change how the event ended.
    if (_event.IsFinished()) return OnFinishReached(Meta().FinishReason);
    if (_isFullUiAllowed) WatchCompletion();
    // WatchCompletion may just have finished the event, and then no timer must be armed.
    if (_event.IsFinished()) return;
    ArmTimeout();
    _event.EventStateChanged();
}

void EventLifecycle::OnFinishReached(FinishReason reason) {
    const auto held = Shared(&_event);
    // Under this rule the first finish stands, and a win after a timeout changes nothing.
    if (_event.IsFinished() && _rules.IgnoresLateWin) return;
    if (!_event.IsFinished()) {
        _event.BeforeFinish(reason);
        if (_event.IsFinished()) return;  // the hook has completed the event, and that finish was handled in full
        StoreFinish(reason);
    } else if (reason == FinishReason::Complete) {
        TurnLossIntoWin();
    }
    EventsTimerBehaviour::StopTimer(_timeout);
    if (_terminator->ForceCheck()) return Terminate();
    // An event that the player hasn't met gets no finish popup.
    if (!WasSeen(reason)) return RetireQuietly();
    _event.EventStateChanged();
    // Without the full interface there is nowhere to show the finish, so the event retires at
    // once.
    if (!_isFullUiAllowed) return RetireQuietly();
    if (_rules.FinishClosesPromo) CloseIfOpen(EventWindow::PromoPopup);
    _event.Controller().Screens().OfferPopups();
}

bool EventLifecycle::WasSeen(FinishReason reason) const {
    using enum LifecycleRules::AlsoSeen;
    if (_event.HasFlag(EventFlag::BannerShown) || _event.HasFlag(EventFlag::ScreenShown)) return true;
    // Under Completion a win counts as seen even if neither banner nor screen was shown, but a
    // timeout doesn't.
    if (_rules.SeenAtFinish == Completion) return reason == FinishReason::Complete;
    return _rules.SeenAtFinish == LockedProgress && _event.Gradual().HasConditions() &&
           _event.Gradual().HasShownAnyValue();
}

void EventLifecycle::StoreFinish(FinishReason reason) {
    // State and reason are set before the hook and the reports, so that these find the event
    // finished.
    Meta().GeneralState = GeneralState::Finished;
    Meta().FinishReason = reason;
    _event.OnFinished();
    _event.SaveFlags();
    _event.Report().Finish(_event.IsWon() ? EventFinishReason::win : EventFinishReason::time);
    ReportState();
}

void EventLifecycle::Terminate() {
    if (_isRetired) return;
    _event.SetFlag(EventFlag::Terminated);
    _event.Report().State(EventState::terminated);
    // An event that is ended while it runs still gets a stored finish, with the reason of a
    // timeout.
    if (!_event.IsFinished()) StoreFinish(_event.TimeoutReason());
    Retire();
}

// ---- Retirement ----

void EventLifecycle::RetireQuietly() {
    const auto held = Shared(&_event);
    Retire();
    _event.EventStateChanged();
}

void EventLifecycle::Retire() {
    // Marked before the steps run, so that a step which leads back here, such as closing the
    // finish popup, doesn't start them again.
    if (std::exchange(_isRetired, true)) return;
    const auto held = Shared(&_event);
    // The type's rules fix both the choice and the order of the steps; a step that isn't listed
    // isn't taken.
    for (RetireStep step : _rules.Retire) Take(step);
}

void EventLifecycle::Take(RetireStep step) {
    using enum EventWindow;
    IEventScreens& screens = _event.Controller().Screens();
    switch (step) {
        case RetireStep::NotifyFinished:
            return NotifyFinished();
        case RetireStep::HideBanner:
            return _event.Controller().Banners().RequestHideBanner(_event.EventId());
        case RetireStep::Announce:
            return _event.EventTerminated();
        case RetireStep::StopWork:
            _event.Opener().OnTerminated();
            _event.Packages().StopDownload();
            _event.Gradual().Stop();
            _conditions->Abort();
            _terminator->Stop();
            // A completion reported after this is ignored.
            _watchesCompletion = false;
            return EventsTimerBehaviour::StopTimer(_timeout);
        case RetireStep::StopSounds:
            return _event.Sounds().StopAll();
        case RetireStep::Unregister:
            return _event.Packages().UnregisterAll();
        case RetireStep::Drop:
            return _event.Timed().Processor().MoveToFullyFinished(_event);
        case RetireStep::WithdrawWidget:
            return screens.WithdrawWidget(_event);
        case RetireStep::ClosePopups:
            for (EventWindow popup : {FinishPopup, WinPopup, PromoPopup, WelcomePopup, GetMorePopup})
                CloseIfOpen(popup);
            return;
        case RetireStep::CloseScreens: {
            // Closed in a statement of its own, since within the condition below an open screen
            // would cut it short. The start screen opens once, even if both were open.
            const bool hadLeaderboard = CloseIfOpen(Leaderboard);
            if (CloseIfOpen(Screen) || hadLeaderboard) screens.OpenStartScreen();
            return;
        }
    }
}

void EventLifecycle::NotifyFinished() {
    // Both a retirement step and OnBannerHide can lead here, but the processor hears of the finish
    // once.
    if (std::exchange(_isFinishNotified, true)) return;
    _event.Timed().Processor().InvokeFinished(_event.EventId(), _event.Segment());
}

// ---- What the player sees ----

void EventLifecycle::OnBannerShown() {
    bool isNews = false;  // the gallery shows the same banners again and again
    const auto set = [&](EventFlag flag) {
        // One new flag is enough to save; a banner that sets nothing new writes nothing.
        isNews |= !_event.HasFlag(flag);
        _event.SetFlag(flag);
    };
    set(EventFlag::BannerShown);
    if (_rules.BannerRetires) set(EventFlag::BannerShownWithReadyResources);
    if (_rules.BannerRetires && _event.IsFinished()) set(EventFlag::BannerShownAfterFinish);
    if (isNews) _event.SaveFlags();
    // The finish popup has been shown already, so this banner was the last thing the event waited
    // for.
    if (_rules.BannerRetires && _event.HasFlag(EventFlag::FinishPopupShown)) Retire();
}

void EventLifecycle::OnBannerHide() {
    if (!_rules.BannerRetires) return;
    const auto held = Shared(&_event);
    _event.SetFlag(EventFlag::BannerDisappearShown);
    _event.SaveFlags();
    // If the steps include the notice, Retire gives it in its proper place; otherwise it is given
    // here.
    if (std::ranges::count(_rules.Retire, RetireStep::NotifyFinished) == 0) NotifyFinished();
    Retire();
}

void EventLifecycle::OnFinishPopupOpen() {
    _event.SetFlag(EventFlag::FinishPopupShown);
    // Moves the record to the pre-removed list unless it is finished for good, and saves it, so no
    // separate save is needed.
    _event.Timed().Ledger().PreRemove(_event.MetaPointer());
}

void EventLifecycle::OnFinishPopupClosed(bool isOnStartScreen) {
    // Noted first, so that retiring doesn't try to close this popup again.
    SetOpen(EventWindow::FinishPopup, false);
    if (_isRetired) return;
    // If the banner retires the event, closing the popup isn't the end: the event lives on until
    // its banner has gone.
    if (!_rules.BannerRetires) return RetireQuietly();
    if (isOnStartScreen) _event.Controller().Banners().RequestHideBanner(_event.EventId());
}

void EventLifecycle::SetOpen(EventWindow window, bool isOpen) {
    if (isOpen) {
        _openWindows.insert(window);
    } else {
        _openWindows.erase(window);
    }
}

bool EventLifecycle::CloseIfOpen(EventWindow window) {
    // Forgotten before it is closed, so a call that comes back during Close finds nothing left to
    // close.
    if (_openWindows.erase(window) == 0) return false;
    _event.Controller().Screens().Close(_event, window);
    return true;
}

}  // namespace vellicor::events
