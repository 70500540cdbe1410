/*
 * Runs one staged event as a state machine whose state, dates and flags live in a saved progress
 * record. SetState saves and reports a change, passes it to the processor and calls UpdateState,
 * which drops the old timers and conditions and does the work of the new state. That work can
 * change the state again or end the event, so methods here hold a shared reference and test the
 * state after such calls. Packages arrive on their own schedule: OnPackageArrived and
 * TrySetBalance let a started event go on once its banner or levels are there.
 */
#include "liveops/events/kit/staged/StagedEvent.h"

#include "core/time/WrongClock.h"
#include "liveops/events/core/HostServices.h"
#include "liveops/events/kit/EventBannersProvider.h"
#include "liveops/events/kit/staged/BannerTapOpener.h"
#include "liveops/events/kit/staged/StagedController.h"

namespace vellicor::events {

namespace {

// Adds without wrapping: a start 10 seconds below UINT32_MAX plus 60 seconds gives UINT32_MAX,
// where a plain sum would wrap to 49 and put the end far in the past.
uint32_t EndAfter(uint32_t start, uint32_t seconds) {
    return start + std::min(seconds, UINT32_MAX - start);
}

}  // namespace

StagedEvent::StagedEvent(StagedController& controller, MasterConfigEvent config)
    : KitEvent(controller, std::move(config)),
      _stagedInfo(controller.StagedInfo()),
      _record(controller.OpenProgress(EventId())),
      _packages(std::make_shared<PackageChain>(*this, controller.OpenPackages(EventId()))),
      _opener(std::make_shared<BannerTapOpener>(*this)) {}

// The cast holds because the constructor accepts only a StagedController and hands that same
// object to KitEvent.
StagedController& StagedEvent::Staged() const {
    return static_cast<StagedController&>(Controller());
}

// ---- Configurations ----

void StagedEvent::Initialize() {
    _packages->SelectPackages();
    UpdateVariantIndex();
    if (State() == StagedState::New) {
        ReportState();
        // SetState mirrors the state and runs UpdateState itself, so this return and the next one
        // skip the calls below.
        return SetState(StagedState::Wait);
    }
    // The clock was ahead, and the event began before its time. Its progress stays.
    if (IsActive() && !IsBelievable(StartDate(), LocalNowUnix())) return SetState(StagedState::Wait);
    // The game may have been killed between saving the state and mirroring it.
    Staged().Processor().OnStateChanged(*this);
    // The true reaches OnFinishedState, which can thus tell an event that was already finished at
    // startup from one that finishes now; SetState passes false.
    UpdateState(true);
}

void StagedEvent::UpdateConfig(const MasterConfigEvent& config) {
    // Compared before SetConfig replaces the old configuration, or the new meta would be compared
    // with itself.
    const bool isSameMeta = config.Meta == Config().Meta;
    SetConfig(config);
    if (isSameMeta) return;
    // UpdateState aborts the old conditions and builds new ones from the new meta.
    if (State() == StagedState::Wait) return UpdateState(false);
    if (!(_stagedInfo.Life.NewDurationMovesCompleted ? IsRunning() : IsActive())) return;
    // The new duration counts from the original start, not from now: with a start of 1000, a
    // change from 600 to 900 seconds moves the end from 1600 to 1900.
    _record->FinishTime = EndAfter(StartDate(), config.Meta->DurationSec);
    _record.Save();
    ArmEndTimer();
}

// ---- States ----

void StagedEvent::SetState(StagedState state, bool isAutoFinishedByTime) {
    // Setting the current state again does nothing, and a removed event can't be brought back.
    if (state == State() || IsRemoved()) return;
    // Keeps the event alive to the end of the method, even if a call below drops the last other
    // reference to it.
    const auto held = Shared(this);
    _record->State = state;
    // Saved before the processor mirrors it, so a kill in between leaves the record as the newer
    // of the two, and Initialize mirrors it again.
    _record.Save();
    ReportState(isAutoFinishedByTime);
    Staged().Processor().OnStateChanged(*this);
    EventStateChanged();
    // A call above may already have moved the event on. The nested SetState has then done the work
    // of the newer state, and doing it again here would repeat it.
    if (State() == state) UpdateState(false);
}

void StagedEvent::UpdateState(bool isResumed) {
    // Each state starts with no timers or conditions and arms what it needs, so nothing set for
    // the previous state can fire in this one.
    StopWaiting();
    if (IsFinished() && IsOpen(EventWindow::PromoPopup)) Controller().Screens().Close(*this, EventWindow::PromoPopup);
    switch (State()) {
        case StagedState::New:
        case StagedState::Wait:
            Controller().Banners().RequestHideBanner(EventId());
            return WaitForConditions();
        case StagedState::Active:
            return EnterActive();
        case StagedState::Completed:
            TrySetBalance();
            _content.Load();  // another event may ask for popups at once, and a win that can't be shown may end it
            ArmEndTimer();
            if (_stagedInfo.Life.OffersBannerWhenOver) RequestBanner();
            return;
        case StagedState::Finished:
            return EnterFinished(isResumed);
        // FullyFinished and DisappearedFromConfig come here: both end the event for good.
        default:
            return RemoveData();
    }
}

void StagedEvent::StopWaiting() {
    // The member is emptied before Abort, so anything Abort calls back finds no conditions to
    // abort a second time.
    if (const auto conditions = std::exchange(_conditions, nullptr)) conditions->Abort();
    EventsTimerBehaviour::StopTimer(_endTimer);
    EventsTimerBehaviour::StopTimer(_autoFinishTimer);
}

void StagedEvent::WaitForConditions() {
    const auto conditions = std::make_shared<CommonEventStartConditions>(
        Controller().Core().StartConditions->GetConditions(Config().Meta->StartConditions, true));
    // Stored before Start, because OnConditionsReached reads the start date from the member. The
    // local reference keeps the conditions alive if they are met during Start and StopWaiting
    // clears the member.
    _conditions = conditions;
    conditions->Reached.Add(this, &StagedEvent::OnConditionsReached);
    conditions->Start();
}

void StagedEvent::ForceStart() {
    if (State() != StagedState::Wait) return;
    const auto held = Shared(this);
    _conditions.reset();  // their date may lie ahead
    // With no conditions left, this takes the present time as the start.
    OnConditionsReached();
    _packages->DownloadBanner();
}

void StagedEvent::OnConditionsReached() {
    const auto held = Shared(this);
    const std::optional<DateTime> date = _conditions ? _conditions->TryGetStartDate() : std::nullopt;
    _record->StartTime = date ? ToUnixTimestamp(*date) : LocalNowUnix();
    _record->FinishTime = EndAfter(StartDate(), Config().Meta->DurationSec);
    OnStarted();
    // True if the whole period passed before the event could start: a start of 1000 with 600
    // seconds is skipped at 1700. It is set before SetState, since the reports and the launch that
    // follow read it.
    _isSkipped = IsFinishedByTime();
    SetState(StagedState::Active);
    // SetState may have run the event through to its end, and then there are no awards to prepare
    // for.
    if (!IsRemoved()) Awards().Cache();
}

void StagedEvent::EnterActive() {
    if (IsWon()) return SetState(StagedState::Completed);  // the game was killed between the win and the new state
    TryFireLaunched();
    TrySetBalance();
    // The state is tested again after each step, so an event that left Active meanwhile gets no
    // end timer or offer that belongs to Active.
    if (!IsActive()) return;
    ArmEndTimer();
    if (IsActive()) OfferItself();
}

// A player who comes back after the end still gets its popup, which needs the balance.
void StagedEvent::EnterFinished(bool isResumed) {
    TrySetBalance();
    if (State() != StagedState::Finished) return;
    _content.Load();
    OnFinishedState(isResumed);
    if (State() != StagedState::Finished) return;
    const DateTime autoFinish = FromUnixTimestamp(EndAfter(FinishDate(), AutoFinishAfterSeconds));
    _autoFinishTimer = EventsTimerBehaviour::SetupTimer(autoFinish, this, &StagedEvent::OnAutoFinishTime);
    if (_stagedInfo.Life.OffersBannerWhenOver) RequestBanner();
}

void StagedEvent::ArmEndTimer() {
    // UpdateConfig comes here while a timer is running; stopping it first leaves one timer, set to
    // the new date.
    EventsTimerBehaviour::StopTimer(_endTimer);
    if (IsRemoved()) return;
    _endTimer = EventsTimerBehaviour::SetupTimer(FromUnixTimestamp(FinishDate()), this, &StagedEvent::OnEndTime);
}

void StagedEvent::FinishEvent(bool isAutoFinishedByTime) {
    if (IsRemoved()) return;
    // SetState removes the event's data and may release the event, yet ReportFinish still needs
    // it.
    const auto held = Shared(this);
    SetState(StagedState::FullyFinished, isAutoFinishedByTime);
    ReportFinish();
}

void StagedEvent::RemoveData() {
    OnRemoved();
    _opener->OnTerminated();
    Controller().Banners().RequestHideBanner(EventId());
    Controller().Banners().SetShown(EventId(), false);
    Controller().Screens().WithdrawWidget(*this);
    EventTerminated();
    _content.Unregister();
    _packages->Clear();
    // The record goes last, since the state tested here is kept in it. A type that keeps progress
    // still loses it when the event left the configuration.
    if (!_stagedInfo.Life.KeepsProgress || State() == StagedState::DisappearedFromConfig) _record.Remove();
}

bool StagedEvent::IsFinishedByTime() const {
    // A finish date of 0 means that no end is set, so it must not count as long past. The final
    // second itself counts as finished.
    return FinishDate() != 0 && FinishDate() <= LocalNowUnix();
}

bool StagedEvent::IsAutoFinishedByTime() const {
    // The extra second moves the limit past the last second: with a finish at 1000 and a delay of
    // 60, the event closes at 1061 instead of 1060.
    const uint32_t seconds = AutoFinishAfterSeconds + (_stagedInfo.Life.OutlastsLastSecond ? 1 : 0);
    return FinishDate() != 0 && EndAfter(FinishDate(), seconds) <= LocalNowUnix();
}

// ---- Flags ----

bool* StagedEvent::FieldOf(EventFlag flag) const {
    if (flag == EventFlag::BannerShown) return &_record->IsBannerShown;
    if (flag == EventFlag::ScreenShown) return &_record->IsEventScreenShown;
    return flag == EventFlag::FinishPopupShown ? &_record->IsFinishPopupShown : nullptr;
}

uint64_t StagedEvent::MaskOf(EventFlag flag) const {
    const StagedFlagBits& bits = _stagedInfo.Bits;
    if (flag == EventFlag::PromoPopupShown) return bits.PromoPopupShown;
    if (flag == EventFlag::GradualConditionsPassed) return bits.GradualConditionsPassed;
    if (flag == EventFlag::GradualAnimationShown) return bits.GradualAnimationShown;
    // With a mask of 0, HasFlag answers false and SetFlag leaves the bits as they are.
    return flag == EventFlag::GradualBannerAnimationShown ? bits.GradualBannerAnimationShown : 0;
}

bool StagedEvent::HasFlag(EventFlag flag) const {
    const bool* field = FieldOf(flag);
    return field ? *field : (_record->Flags & MaskOf(flag)) != 0;
}

// Changes the record in memory only; the caller has to save it.
void StagedEvent::SetFlag(EventFlag flag) {
    if (bool* field = FieldOf(flag)) *field = true;
    _record->Flags |= MaskOf(flag);
}

void StagedEvent::MarkWidgetShown() {
    if (IsWidgetShown()) return;
    SetBits(_record->Flags, _stagedInfo.Bits.WidgetShown);
    _record.Save();
}

// ---- Packages and balance ----

std::optional<MasterConfigEventPackage> StagedEvent::Package(EventPackageType type) const {
    return _packages->Current(type);
}

void StagedEvent::OnPackageArrived(EventPackageType type) {
    // The report names the missing downloads, so an arrival can change it.
    if ((State() == StagedState::Wait || IsActive()) && IsArrivalNews(type)) ReportState();
    TryFireLaunched();
    OfferItself();
}

void StagedEvent::TryFireLaunched() {
    if (_isLaunchedFired || !IsActive() || _isSkipped) return;
    if (!_packages->IsPackageDownloaded(EventPackageType::Banner)) return;
    // Set before the call, so that a package arriving during it can't launch the event twice. It
    // isn't part of the record, so the next run of the game launches the event again.
    _isLaunchedFired = true;
    Staged().Processor().EventLaunched(Info().Id, EventId(), Segment());
}

void StagedEvent::OfferItself() {
    if (!HasStarted()) return;
    // Loaded before the gradual check, which looks in the resources for a locked popup.
    _content.Load();
    CheckGradualConditionsFlags();
    if (!Gradual().LetsBannerShow()) return;
    RequestBanner();
    if (IsCanShowFullUi()) Controller().Screens().OfferPopups();
}

void StagedEvent::RequestBanner() {
    if (IsCanShowBanner()) Controller().Banners().RequestShowBanner(*this);
}

void StagedEvent::CheckGradualConditionsFlags() {
    if (!IsActive() || !_packages->IsAllPackagesLoaded()) return;
    Gradual().Check(Controller().Core().GradualController, Info().Id, EventId(), HasLockedPopup());
}

// The banner may come before the package that holds the popup.
bool StagedEvent::HasLockedPopup() const {
    const std::shared_ptr<StagedResourcesData>& resources = _content.GetResourcesData();
    // Resources that aren't loaded yet count as having a popup.
    return !resources || resources->HasGradualPopup();
}

bool StagedEvent::TrySetBalance() {
    if (_isBalanceValid) return true;
    if (!HasStarted() || !_packages->IsPackageDownloaded(EventPackageType::Levels)) return false;
    if (!InstallBalance()) {
        // A package that can't be installed is dropped, so later calls stop at the download test
        // instead of failing on it again.
        _packages->RemovePackage(EventPackageType::Levels);
        return false;
    }
    const auto held = Shared(this);
    // Set before the calls below, so a nested TrySetBalance returns at once instead of installing
    // twice.
    _isBalanceValid = true;
    OnBalanceInstalled();
    Staged().Processor().EventLevelsValidated(Info().Id, EventId(), Segment());
    if (IsActive()) ReportState();
    return true;
}

void StagedEvent::ResetBalance() {
    _isBalanceValid = false;
    _content.Forget(EventPackageType::Resources);
}

void StagedEvent::UpdateVariantIndex() {
    const uint32_t variant = Controller().Core().Client->GetActiveVariant(Info().Id);
    // A won event keeps the variant it was won with.
    if (IsWon() || variant == _record->VariantIndex) return;
    _record->VariantIndex = variant;
    _record.Save();
    if (!_isBalanceValid) return;
    ResetBalance();
    if (TrySetBalance()) _content.Load();
}

// ---- For the screens ----

bool StagedEvent::TryOpenScreen(CommonEventScreenOpener::Screens screens, const std::string& placement) {
    if (!MayOpenScreen()) return false;
    const auto held = Shared(this);
    // A tap on the active banner goes to the opener even when the full UI can't be shown yet;
    // other placements need the full UI here.
    if (placement == EnumName(OpenPlacement::g_event_banner_active)) return _opener->TryOpen(std::move(screens));
    return IsCanShowFullUi() && screens.OpenEventScreen(placement);
}

void StagedEvent::SetOpen(EventWindow window, bool isOpen) {
    if (isOpen) {
        _openWindows.insert(window);
    } else {
        _openWindows.erase(window);
    }
}

void StagedEvent::OnBannerShown() {
    if (IsRemoved()) return;
    KitEvent::OnBannerShown();
    // The exchange yields the old value, so saving and the start report happen on the first
    // showing only. A skipped event saves the flag but reports no start.
    if (std::exchange(_record->IsBannerShown, true)) return;
    _record.Save();
    if (!_isSkipped) Report().Start();
}

bool StagedEvent::OpenPopup(EventPopup popup, Action onOpen, Action onClosed) {
    const EventWindow window = popup == EventPopup::Promo ? EventWindow::PromoPopup
                               : popup == EventPopup::Win ? EventWindow::WinPopup
                                                          : EventWindow::FinishPopup;
    // Wraps an action so that the window is noted as open or closed before the action runs. The
    // wrapper holds the event, which therefore outlives its popup.
    const auto noting = [self = Shared(this), window](bool isOpen, Action then) {
        return [=] {
            self->SetOpen(window, isOpen);
            Call(then);
        };
    };
    const PopupRequest request{EnumName(OpenPlacement::g_startscreen), noting(true, std::move(onOpen)),
                               noting(false, std::move(onClosed))};
    return IsCanShowFullUi() && Controller().Screens().OpenPopup(*this, popup, request);
}

bool StagedEvent::IsPromoDue() const {
    const PromoPopupShowMode mode = Controller().Setup().PromoPopupShowMode;
    const bool wasAnyShown = HasBits(Staged().Common()->Flags, StagedCommonData::PromoPopupShown);
    if (mode == PromoPopupShowMode::Disabled || (mode == PromoPopupShowMode::FirstEventOnly && wasAnyShown)) {
        return false;
    }
    // Passed conditions aren't enough: the promo waits until the banner has also shown its
    // unlocking.
    const bool looksUnlocked = Gradual().IsPassed() && HasFlag(EventFlag::GradualBannerAnimationShown);
    return IsActive() && !_isSkipped && (looksUnlocked || !Gradual().HasConditions()) &&
           !HasFlag(EventFlag::PromoPopupShown) && !HasFlag(EventFlag::ScreenShown);
}

bool StagedEvent::TryShowPromoPopupFromStartScreen(Action onDone) {
    // Flags are set on opening, so a popup that couldn't open stays due. The plain this is valid
    // because OpenPopup's wrapper holds the event.
    const auto onOpen = [this] {
        SetFlag(EventFlag::PromoPopupShown);
        SaveFlags();
        SetBits(Staged().Common()->Flags, StagedCommonData::PromoPopupShown);
        Staged().Common().Save();
    };
    return IsPromoDue() && OpenPopup(EventPopup::Promo, onOpen, std::move(onDone));
}

bool StagedEvent::WantsReminders() const {
    // The clock is asked as well, since the state can still be Active for a moment after the end.
    return IsActive() && IsCanShowFullUi() && _content.GetBannerData() && !IsFinishedByTime();
}

}  // namespace vellicor::events
