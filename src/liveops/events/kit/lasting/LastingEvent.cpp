/*
 * Drives one event through its states, from New and Wait over Active to Completed or Finished, and
 * at last to the removal of its data. SetState saves and announces a state, and UpdateState then
 * does the work of entering it: it stops the old timers and conditions and starts those that the
 * new state needs. Arriving packages come in from the side and let the event set up its balance,
 * load its content and offer its banner and popups. Many of these calls can change the state again
 * or remove the event, so methods hold a shared pointer to it and check the state anew after such
 * a call.
 */
#include "liveops/events/kit/lasting/LastingEvent.h"

#include "core/time/WrongClock.h"
#include "liveops/events/core/HostServices.h"
#include "liveops/events/kit/EventBannersProvider.h"
#include "liveops/events/kit/lasting/BannerTapOpener.h"
#include "liveops/events/kit/lasting/LastingController.h"

namespace vellicor::events {

namespace {

// Stops at the largest value where a plain sum would wrap round. With start 4294967000 and 600
// seconds only 295 fit, so the end is 4294967295; a wrapped sum would be 304, an end long past.
uint32_t EndAfter(uint32_t start, uint32_t seconds) {
    return start + std::min(seconds, UINT32_MAX - start);
}

}  // namespace

LastingEvent::LastingEvent(LastingController& controller, MasterConfigEvent config)
    : KitEvent(controller, std::move(config)),
      _lastingInfo(controller.LastingInfo()),
      _record(controller.OpenProgress(EventId())),
      _packages(std::make_shared<PackageChain>(*this, controller.OpenPackages(EventId()))),
      _opener(std::make_shared<BannerTapOpener>(*this)) {}

// The cast holds because the constructor accepts only a LastingController.
LastingController& LastingEvent::Controller() const {
    return static_cast<LastingController&>(KitEvent::Controller());
}

// ---- Configurations ----

void LastingEvent::Initialize() {
    _packages->SelectPackages();
    UpdateVariantIndex();
    if (State() == LastingState::New) {
        // SetState reports only the state it enters, so New has to be reported before leaving it.
        ReportState();
        return SetState(LastingState::Wait);
    }
    // The clock was ahead, and the event began before its time. Its progress stays.
    if (IsActive() && !IsBelievable(StartDate(), LocalNowUnix())) return SetState(LastingState::Wait);
    // The game may have been killed between saving the state and mirroring it.
    Controller().Processor().OnStateChanged(*this);
    // Does the entering work of the saved state again, since timers and conditions don't survive a
    // restart. Only EnterFinished looks at the flag.
    UpdateState(true);
}

void LastingEvent::UpdateConfig(const MasterConfigEvent& config) {
    // Must be compared before SetConfig replaces the old configuration.
    const bool isSameMeta = config.Meta == Config().Meta;
    SetConfig(config);
    if (isSameMeta) return;
    // Entering Wait again drops the old conditions and builds new ones from the new configuration.
    if (State() == LastingState::Wait) return UpdateState(false);
    if (!(_lastingInfo.Life.NewDurationMovesCompleted ? IsRunning() : IsActive())) return;
    // Counted from the start and not from now: with start 1000, a duration changed from 600 to 900
    // moves the end from 1600 to 1900.
    _record->FinishTime = EndAfter(StartDate(), config.Meta->DurationSec);
    _record.Save();
    ArmEndTimer();
}

// ---- States ----

void LastingEvent::SetState(LastingState state, bool isAutoFinishedByTime) {
    if (state == State() || IsRemoved()) return;
    // The processor or a listener may let go of the event during the calls below.
    const auto held = Shared(this);
    _record->State = state;
    _record.Save();
    ReportState(isAutoFinishedByTime);
    Controller().Processor().OnStateChanged(*this);
    EventStateChanged();
    // A listener may have moved the event on already. That inner call has then done the work for
    // the newer state, and doing it for this one would be wrong.
    if (State() == state) UpdateState(false);
}

void LastingEvent::UpdateState(bool isResumed) {
    // Comes first so that no timer or condition of the former state fires in the new one.
    StopWaiting();
    if (IsFinished() && IsOpen(EventWindow::PromoPopup)) Controller().Screens().Close(*this, EventWindow::PromoPopup);
    switch (State()) {
        case LastingState::New:
        case LastingState::Wait:
            Controller().Banners().RequestHideBanner(EventId());
            return WaitForConditions();
        case LastingState::Active:
            return EnterActive();
        case LastingState::Completed:
            // The balance goes before Load, which leaves the resources alone until the levels are
            // valid.
            TrySetBalance();
            _content.Load();  // another event may ask for popups at once, and a win that can't be shown may end it
            ArmEndTimer();
            if (_lastingInfo.Life.OffersBannerWhenOver) RequestBanner();
            return;
        case LastingState::Finished:
            return EnterFinished(isResumed);
        default:
            // Any state not named above is an end state, FullyFinished and DisappearedFromConfig
            // among them.
            return RemoveData();
    }
}

void LastingEvent::StopWaiting() {
    // The member is cleared before Abort, so code that runs during the abort finds no conditions
    // to stop.
    if (const auto conditions = std::exchange(_conditions, nullptr)) conditions->Abort();
    EventsTimerBehaviour::StopTimer(_endTimer);
    EventsTimerBehaviour::StopTimer(_autoFinishTimer);
}

void LastingEvent::WaitForConditions() {
    const auto conditions = std::make_shared<CommonEventStartConditions>(
        Controller().Core().StartConditions->GetConditions(Config().Meta->StartConditions, true));
    // Stored before Start, because the conditions may be reached within that call and
    // OnConditionsReached reads their date from the member. The local pointer keeps them alive
    // when the change of state clears the member meanwhile.
    _conditions = conditions;
    conditions->Reached.Add(this, &LastingEvent::OnConditionsReached);
    conditions->Start();
}

void LastingEvent::ForceStart() {
    if (State() != LastingState::Wait) return;
    const auto held = Shared(this);
    _conditions.reset();  // their date may lie ahead
    // Without conditions there is no date to read, so the event starts now.
    OnConditionsReached();
    _packages->DownloadBanner();
}

void LastingEvent::OnConditionsReached() {
    const auto held = Shared(this);
    const bool isNew = StartDate() == 0;  // otherwise the clock was set back while it ran
    const std::optional<DateTime> date = _conditions ? _conditions->TryGetStartDate() : std::nullopt;
    // The conditions' date may lie in the past, so an event can be over at the moment it starts.
    _record->StartTime = date ? ToUnixTimestamp(*date) : LocalNowUnix();
    _record->FinishTime = EndAfter(StartDate(), Config().Meta->DurationSec);
    OnStarted();
    // With a start of 1000, a duration of 600 and the clock at 2000, the end of 1600 has passed
    // and a new event is skipped: it goes through its states, but without the launch event, the
    // start report or a promo. An event that ran before isn't marked, as the player may have seen
    // it.
    _isSkipped = isNew && IsFinishedByTime();
    SetState(LastingState::Active);
    // SetState may have run on to the removal of the event.
    if (!IsRemoved()) Awards().Cache();
}

void LastingEvent::EnterActive() {
    if (IsWon()) return SetState(LastingState::Completed);  // the game was killed between the win and the new state
    TryFireLaunched();
    TrySetBalance();
    // Installing the balance calls a hook that may change the state, and so may arming the timer,
    // hence the two checks.
    if (!IsActive()) return;
    ArmEndTimer();
    if (IsActive()) OfferItself();
}

// A player who comes back after the end still gets its popup, which needs the balance.
void LastingEvent::EnterFinished(bool isResumed) {
    TrySetBalance();
    if (State() != LastingState::Finished) return;
    _content.Load();
    OnFinishedState(isResumed);
    if (State() != LastingState::Finished) return;
    // Counted from the event's end and not from this call, so the time while the game was closed
    // counts too.
    const DateTime autoFinish = FromUnixTimestamp(EndAfter(FinishDate(), AutoFinishAfterSeconds));
    _autoFinishTimer = EventsTimerBehaviour::SetupTimer(autoFinish, this, &LastingEvent::OnAutoFinishTime);
    if (_lastingInfo.Life.OffersBannerWhenOver) RequestBanner();
}

void LastingEvent::ArmEndTimer() {
    // UpdateConfig calls this without StopWaiting, so the timer for the former end has to be
    // stopped here.
    EventsTimerBehaviour::StopTimer(_endTimer);
    if (IsRemoved()) return;
    _endTimer = EventsTimerBehaviour::SetupTimer(FromUnixTimestamp(FinishDate()), this, &LastingEvent::OnEndTime);
}

void LastingEvent::FinishEvent(bool isAutoFinishedByTime) {
    const auto held = Shared(this);
    if (!IsRemoved()) SpendCurrency();  // it may be enough for the award, and the win then ends the event itself
    if (IsRemoved()) return;
    // Entering FullyFinished runs RemoveData before this returns, so ReportFinish works on an
    // event whose data is cleared. The held pointer keeps the object itself alive.
    SetState(LastingState::FullyFinished, isAutoFinishedByTime);
    ReportFinish();
}

void LastingEvent::RemoveData() {
    // The hook runs first, while the content and the packages are still in place. Likewise the
    // content is unregistered before the packages it came from are cleared.
    OnRemoved();
    _opener->OnTerminated();
    Controller().Banners().RequestHideBanner(EventId());
    Controller().Banners().SetShown(EventId(), false);
    Controller().Screens().WithdrawWidget(*this);
    EventTerminated();
    _content.Unregister();
    _packages->Clear();
    // An event that disappeared from the configuration loses its record even if the type keeps
    // progress.
    if (!_lastingInfo.Life.KeepsProgress || State() == LastingState::DisappearedFromConfig) _record.Remove();
}

bool LastingEvent::IsFinishedByTime() const {
    // An end of 0 means that the event hasn't started. The last second already counts as over: an
    // end of 1600 is reached at 1600.
    return FinishDate() != 0 && FinishDate() <= LocalNowUnix();
}

bool LastingEvent::IsAutoFinishedByTime() const {
    // Some types last one second longer, so for them this turns true a second after the wait has
    // passed.
    const uint32_t seconds = AutoFinishAfterSeconds + (_lastingInfo.Life.OutlastsLastSecond ? 1 : 0);
    return FinishDate() != 0 && EndAfter(FinishDate(), seconds) <= LocalNowUnix();
}

// ---- Flags ----

bool* LastingEvent::FieldOf(EventFlag flag) const {
    // Three flags have a bool of their own in the record. For the others this is null, and MaskOf
    // gives their bit.
    if (flag == EventFlag::BannerShown) return &_record->IsBannerShown;
    if (flag == EventFlag::ScreenShown) return &_record->IsEventScreenShown;
    return flag == EventFlag::FinishPopupShown ? &_record->IsFinishPopupShown : nullptr;
}

uint64_t LastingEvent::MaskOf(EventFlag flag) const {
    const LastingFlagBits& bits = _lastingInfo.Bits;
    if (flag == EventFlag::PromoPopupShown) return bits.PromoPopupShown;
    if (flag == EventFlag::GradualConditionsPassed) return bits.GradualConditionsPassed;
    if (flag == EventFlag::GradualAnimationShown) return bits.GradualAnimationShown;
    return flag == EventFlag::GradualBannerAnimationShown ? bits.GradualBannerAnimationShown : 0;
}

bool LastingEvent::HasFlag(EventFlag flag) const {
    const bool* field = FieldOf(flag);
    // A flag with neither a field nor a bit has the mask 0 and so reads as not set.
    return field ? *field : (_record->Flags & MaskOf(flag)) != 0;
}

void LastingEvent::SetFlag(EventFlag flag) {
    if (bool* field = FieldOf(flag)) *field = true;
    // For a flag with a field the mask is 0, and this changes nothing. The record isn't saved
    // here; that is up to the caller.
    _record->Flags |= MaskOf(flag);
}

void LastingEvent::MarkWidgetShown() {
    if (IsWidgetShown()) return;
    SetBits(_record->Flags, _lastingInfo.Bits.WidgetShown);
    _record.Save();
}

// ---- Packages and balance ----

std::optional<MasterConfigEventPackage> LastingEvent::Package(EventPackageType type) const {
    return _packages->Current(type);
}

void LastingEvent::OnPackageArrived(EventPackageType type) {
    if ((State() == LastingState::Wait || IsActive()) && IsArrivalNews(type)) ReportState();
    // The package that just came may be the one that the launch or the banner was waiting for, so
    // both are tried again.
    TryFireLaunched();
    OfferItself();
}

void LastingEvent::TryFireLaunched() {
    // Called both on entering Active and when a package arrives, since either may come last. The
    // flag keeps it to one launch for this object.
    if (_isLaunchedFired || !IsActive() || _isSkipped) return;
    if (!_packages->IsPackageDownloaded(EventPackageType::Banner)) return;
    _isLaunchedFired = true;
    Controller().Processor().EventLaunched(Info().Id, EventId(), Segment());
}

void LastingEvent::OfferItself() {
    if (!HasStarted()) return;
    _content.Load();
    // Needs Load before it, because HasLockedPopup reads the accepted resources.
    CheckGradualConditionsFlags();
    if (!Gradual().LetsBannerShow()) return;
    RequestBanner();
    if (IsCanShowFullUi()) Controller().Screens().OfferPopups();
}

void LastingEvent::RequestBanner() {
    if (IsCanShowBanner()) Controller().Banners().RequestShowBanner(*this);
}

void LastingEvent::CheckGradualConditionsFlags() {
    if (!IsActive() || !_packages->IsAllPackagesLoaded()) return;
    Gradual().Check(Controller().Core().GradualController, Info().Id, EventId(), HasLockedPopup());
}

// The banner may come before the package that holds the popup.
bool LastingEvent::HasLockedPopup() const {
    const std::shared_ptr<LastingResourcesData>& resources = _content.GetResourcesData();
    return !resources || resources->HasGradualPopup();
}

bool LastingEvent::TrySetBalance() {
    if (_isBalanceValid) return true;
    if (!HasStarted() || !_packages->IsPackageDownloaded(EventPackageType::Levels)) return false;
    if (!InstallBalance()) {
        // The levels can't be used, so their package goes, and TrySetBalance stays false until one
        // is downloaded again.
        _packages->RemovePackage(EventPackageType::Levels);
        return false;
    }
    const auto held = Shared(this);
    // Set before the hook and the processor run, so that a nested TrySetBalance returns at once
    // and doesn't install the balance twice.
    _isBalanceValid = true;
    OnBalanceInstalled();
    Controller().Processor().EventLevelsValidated(Info().Id, EventId(), Segment());
    if (IsActive()) ReportState();
    return true;
}

void LastingEvent::ResetBalance() {
    _isBalanceValid = false;
    // Which assets the resources must hold depends on the mode, and that may change with the
    // balance.
    _content.Forget(EventPackageType::Resources);
}

void LastingEvent::UpdateVariantIndex() {
    const uint32_t variant = Controller().Core().Client->GetActiveVariant(Info().Id);
    // A won event keeps the variant it was won with.
    if (IsWon() || variant == _record->VariantIndex) return;
    _record->VariantIndex = variant;
    _record.Save();
    // With no balance in place there is nothing to replace. Otherwise it is installed anew, and
    // the resources are checked against it.
    if (!_isBalanceValid) return;
    ResetBalance();
    if (TrySetBalance()) _content.Load();
}

// ---- For the screens ----

bool LastingEvent::TryOpenScreen(CommonEventScreenOpener::Screens screens, const std::string& placement) {
    if (!MayOpenScreen()) return false;
    const auto held = Shared(this);
    // Only a tap on the banner may open a loading screen and wait for downloads. Other placements
    // open the screen just when the full interface is ready.
    if (placement == EnumName(OpenPlacement::g_event_banner_active)) return _opener->TryOpen(std::move(screens));
    return IsCanShowFullUi() && screens.OpenEventScreen(placement);
}

void LastingEvent::SetOpen(EventWindow window, bool isOpen) {
    if (isOpen) {
        _openWindows.insert(window);
    } else {
        _openWindows.erase(window);
    }
}

void LastingEvent::OnBannerShown() {
    if (IsRemoved()) return;
    KitEvent::OnBannerShown();
    // The exchange sets the flag and tells whether it was set before, so the start is reported
    // once for a record, however often the banner appears. For a skipped event the flag is saved
    // without a report.
    if (std::exchange(_record->IsBannerShown, true)) return;
    _record.Save();
    if (!_isSkipped) Report().Start();
}

bool LastingEvent::OpenPopup(EventPopup popup, Action onOpen, Action onClosed) {
    const EventWindow window = popup == EventPopup::Promo ? EventWindow::PromoPopup
                               : popup == EventPopup::Win ? EventWindow::WinPopup
                                                          : EventWindow::FinishPopup;
    // Wraps a callback so that the window is noted as open or closed before the caller's action
    // runs. The captured pointer keeps the event alive for as long as the popup holds the
    // callbacks.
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

bool LastingEvent::IsPromoDue() const {
    const PromoPopupShowMode mode = Controller().Setup().PromoPopupShowMode;
    // Read from the type's common record, so with FirstEventOnly a promo of another event also
    // rules this one out.
    const bool wasAnyShown = HasBits(Controller().Common()->Flags, LastingCommonData::PromoPopupShown);
    if (mode == PromoPopupShowMode::Disabled || (mode == PromoPopupShowMode::FirstEventOnly && wasAnyShown)) {
        return false;
    }
    // Passing the conditions isn't enough: the banner must have shown its unlocking first, or the
    // promo would get ahead of it.
    const bool looksUnlocked = Gradual().IsPassed() && HasFlag(EventFlag::GradualBannerAnimationShown);
    return IsActive() && !_isSkipped && (looksUnlocked || !Gradual().HasConditions()) &&
           !HasFlag(EventFlag::PromoPopupShown) && !HasFlag(EventFlag::ScreenShown);
}

bool LastingEvent::TryShowPromoPopupFromStartScreen(Action onDone) {
    // The flags are set when the popup opens and not when it is asked for, so a promo that
    // couldn't open stays due.
    const auto onOpen = [this] {
        SetFlag(EventFlag::PromoPopupShown);
        SaveFlags();
        SetBits(Controller().Common()->Flags, LastingCommonData::PromoPopupShown);
        Controller().Common().Save();
    };
    return IsPromoDue() && OpenPopup(EventPopup::Promo, onOpen, std::move(onDone));
}

bool LastingEvent::WantsReminders() const {
    // The state may lag behind the clock until the end timer fires, so the time is checked as
    // well.
    return IsActive() && IsCanShowFullUi() && _content.GetBannerData() && !IsFinishedByTime();
}

}  // namespace vellicor::events
