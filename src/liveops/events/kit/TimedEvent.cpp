/*
 * Drives a timed event from its configuration and a shared meta record that holds its dates,
 * state, flags and segment. Initialize prepares the duration, packages and awards before it starts
 * the lifecycle, and UpdateConfig repeats part of that for a later configuration. SaveFlags hands
 * the meta record to the controller's ledger. The package checks choose which segment's balance to
 * use, and the screen and popup methods turn state and flags into a decision, then report opening
 * and closing back to the lifecycle.
 */
#include "liveops/events/kit/TimedEvent.h"

#include "liveops/events/kit/TimedController.h"

namespace vellicor::events {

// The helpers receive an event that is still under construction, so their constructors must not
// rely on hooks that a derived type overrides. _opener copies _packages, which is why _packages
// has to stay declared before it in the class.
TimedEvent::TimedEvent(TimedController& controller, MasterConfigEvent config, std::shared_ptr<EventMeta> meta)
    : KitEvent(controller, std::move(config)),
      _timedInfo(controller.TimedInfo()),
      _meta(std::move(meta)),
      _packages(std::make_shared<EventPackages>(*this)),
      _lifecycle(std::make_shared<EventLifecycle>(*this)),
      _opener(std::make_shared<CommonEventScreenOpener>(this, _packages, _timedInfo.Lifecycle.OpenerChecksDiskSpace)) {}

TimedController& TimedEvent::Timed() const {
    // The cast holds because the constructor accepts nothing but a TimedController and passes that
    // same object to KitEvent.
    return static_cast<TimedController&>(Controller());
}

void TimedEvent::Initialize() {
    TakeConfiguredDuration();
    _packages->Select();
    // Saves the whole meta record, so the duration taken above is stored along with the flags.
    SaveFlags();
    Awards().Cache();
    _packages->StartDownload();
    _lifecycle->Start();
}

void TimedEvent::UpdateConfig(const MasterConfigEvent& config) {
    // An event that is over keeps the configuration it ended with, and an equal configuration
    // causes no work.
    if (IsTerminated() || IsFinished() || IsEquals(Config(), config)) return;
    SetConfig(config);
    // Must follow SetConfig, since TakeConfiguredDuration reads Config(). The short circuit leaves
    // the duration of a started event alone, so its finish date doesn't move under the player.
    const bool hasNewDuration = !HasStarted() && TakeConfiguredDuration();
    if (hasNewDuration) SaveFlags();
    Awards().Cache();
    _packages->PrepareUpdates();
    _lifecycle->OnConfigChanged(hasNewDuration);
}

// Returns true if the duration changed. With 3600 stored and 7200 configured, it stores 7200 and
// returns true; a second call returns false. Once a balance has fixed the duration, the configured
// one is ignored.
bool TimedEvent::TakeConfiguredDuration() {
    if (_timedInfo.Lifecycle.DurationFixedByBalance && HasFlag(EventFlag::BalanceApplied)) return false;
    return std::exchange(_meta->Duration, Config().Meta->DurationSec) != Config().Meta->DurationSec;
}

uint8_t TimedEvent::SelectSegment() {
    if (!HasFlag(EventFlag::SegmentSelected)) {
        _meta->Segment = Controller().SelectSegment();
        // The flag is set before the hook runs, so a hook that calls SelectSegment again gets the
        // stored answer instead of a second selection.
        SetFlag(EventFlag::SegmentSelected);
        SaveFlags();
        OnSegmentSelected();
    }
    return _meta->Segment;
}

// Without gradual rules the lifecycle decides alone; with them, both must agree.
bool TimedEvent::IsCanShowBanner() const {
    return _lifecycle->IsBannerAllowed() && (!Info().Gradual || Gradual().LetsBannerShow());
}

void TimedEvent::SaveFlags() {
    Timed().Ledger().Save(*_meta);
}

std::optional<MasterConfigEventPackage> TimedEvent::Package(EventPackageType type) const {
    return GetPackage(_meta->Packages().Current, type);
}

StartConditionList TimedEvent::MakeConditions() const {
    return Controller().Core().StartConditions->GetConditions(Config().Meta->StartConditions,
                                                              Info().Gradual.has_value());
}

// A level that was begun in time may be finished late, so the first one after the timeout still counts.
bool TimedEvent::AcceptsLevel(const MainLevel& level) {
    if (IsActive()) return !Gradual().IsLocked();
    // Applies to an event that ended by timeout, and just for the level moments that the type
    // lists in AfterTimeout. The flag is spent and saved before the level is accepted, so a second
    // late level is refused.
    const bool isLastChance = _meta->FinishReason == FinishReason::Timeout && !HasFlag(EventFlag::LastChanceUsed) &&
                              std::ranges::count(Info().Levels.AfterTimeout, level.Moment) > 0;
    if (!isLastChance) return false;
    SetFlag(EventFlag::LastChanceUsed);
    SaveFlags();
    return true;
}

// ---- Packages ----

PackageContent TimedEvent::CheckLocalization(const PackageCheck& check) {
    const PackageRules& rules = _timedInfo.Packages;
    PackageContent content;
    content.Texts = check.LoadTexts(rules.LocalizationAsset);
    if (!rules.SwapAsset.empty()) {
        content.Swaps = check.Load<LocalizationKeysSwapDictionary>(rules.SwapAsset, "Has no swap dict");
    }
    return content;
}

PackageContent TimedEvent::CheckLevels(const PackageCheck& check) {
    PackageContent content;
    auto checkSegment = [&](uint8_t segment) {
        content = CheckBalance(check, segment);
        content.Segment = segment;
    };
    const uint8_t own = SelectSegment();
    const uint8_t fallback = _timedInfo.Packages.FallbackSegment.value_or(own);
    // The last attempt runs outside Passes, so its failure reaches the caller instead of being
    // turned into false.
    if (own == fallback || !check.Passes([&] { checkSegment(own); })) checkSegment(fallback);
    return content;
}

// ---- The screen ----

bool TimedEvent::Fails(OpenCheck check) const {
    // clang-format off
    switch (check) {
        case OpenCheck::Terminated:        return IsTerminated();
        case OpenCheck::NotActive:         return !IsActive();
        case OpenCheck::NotLaunched:       return !IsCanShowFullUi();
        case OpenCheck::NotPlayable:       return !IsPlayable();
        case OpenCheck::ConditionsPending: return !HasFlag(EventFlag::ConditionsPassed);
        case OpenCheck::FinishPopupShown:  return HasFlag(EventFlag::FinishPopupShown);
        case OpenCheck::SeenFinished:      return HasFlag(EventFlag::BannerShownAfterFinish);
    }
    // clang-format on
    return false;
}

std::string TimedEvent::ReasonNotToOpen() const {
    // Indexed by the numeric value of OpenCheck, so the texts must stay in the order of that enum.
    static constexpr const char* Reasons[] = {"After event was terminated",
                                              "Event State is not active",
                                              "IsCanShowFullUi false",
                                              "Event is not playable",
                                              "Before start conditions passed",
                                              "After finish popup shown",
                                              "After visit main screen on finish event"};
    // The type's own list decides which checks apply, and its order decides which reason is given
    // when several fail.
    for (OpenCheck check : _timedInfo.Lifecycle.OpenChecks) {
        if (Fails(check)) return Reasons[static_cast<size_t>(check)];
    }
    return {};
}

bool TimedEvent::TryOpenScreen(CommonEventScreenOpener::Screens screens, const std::string& placement) {
    return MayOpenScreen() && _opener->TryOpen(std::move(screens), placement);
}

// ---- Popups ----

bool TimedEvent::IsPromoDue() const {
    const PromoPopupShowMode mode = Controller().Setup().PromoPopupShowMode;
    // A zero flag means that the type has no promo popup. It must be caught here, because
    // HasCommonFlag(0) is true for whatever flags are set.
    if (_timedInfo.PromoShownFlag == 0 || mode == PromoPopupShowMode::Disabled) return false;
    // The common flag belongs to the type, so in this mode one event's promo popup also rules out
    // those of later events.
    if (mode == PromoPopupShowMode::FirstEventOnly && Timed().HasCommonFlag(_timedInfo.PromoShownFlag)) return false;
    // A gradual event with conditions waits until they are passed and the banner animation for
    // that has been shown.
    if (Gradual().HasConditions() && !(Gradual().IsPassed() && HasFlag(EventFlag::GradualBannerAnimationShown))) {
        return false;
    }
    return IsActive() && IsCanShowFullUi() && !IsTerminated() && !HasFlag(EventFlag::PromoPopupShown) &&
           !HasFlag(EventFlag::ScreenShown);
}

bool TimedEvent::TryShowPromoPopupFromStartScreen(Action onDone) {
    // When the popup isn't due, onDone is dropped without being called, so the caller has to go on
    // by itself after false.
    if (!IsPromoDue()) return false;
    // The callbacks hold a shared pointer, which keeps the event alive while its popup may still
    // call them.
    auto onOpen = [self = Shared(this)] {
        self->SetOpen(EventWindow::PromoPopup, true);
        self->SetFlag(EventFlag::PromoPopupShown);
        self->Timed().SetCommonFlag(self->_timedInfo.PromoShownFlag);
    };
    auto onClosed = [self = Shared(this), onDone = std::move(onDone)] {
        self->SetOpen(EventWindow::PromoPopup, false);
        Call(onDone);
    };
    return Controller().Screens().OpenPopup(*this, EventPopup::Promo, {"g_startscreen", onOpen, onClosed});
}

bool TimedEvent::IsFinishPopupDue() const {
    return IsFinished() && IsCanShowFullUi() && !IsTerminated() && !HasFlag(EventFlag::FinishPopupShown);
}

bool TimedEvent::TryShowFinishPopupFromStartScreen(Action onDone) {
    // A finished event that ended for a reason other than Complete gets the Lose popup.
    const EventPopup popup = IsWon() ? EventPopup::Win : EventPopup::Lose;
    return IsFinishPopupDue() && OpenFinishPopup(popup, OpenPlacement::g_startscreen, std::move(onDone));
}

bool TimedEvent::TryShowFinishPopupFromWinScreen(Action onDone) {
    return IsFinishPopupDue() && IsWon() &&
           OpenFinishPopup(EventPopup::Win, OpenPlacement::g_event_winscreen, std::move(onDone));
}

// Skips IsFinishPopupDue, so it can open the popup even when FinishPopupShown is already set.
bool TimedEvent::ShowRewardsPopup(Action onDone) {
    return OpenFinishPopup(EventPopup::Win, OpenPlacement::ge_screen, std::move(onDone));
}

bool TimedEvent::OpenFinishPopup(EventPopup popup, OpenPlacement placement, Action onDone) {
    auto onOpen = [self = Shared(this), placement] {
        // A popup over the event's screen goes away with that screen.
        self->SetOpen(EventWindow::FinishPopup, placement != OpenPlacement::ge_screen);
        self->Lifecycle().OnFinishPopupOpen();
    };
    auto onClosed = [self = Shared(this), placement, onDone = std::move(onDone)] {
        // The lifecycle learns whether the popup was closed on the start screen, and does so
        // before onDone lets the caller continue.
        self->Lifecycle().OnFinishPopupClosed(placement == OpenPlacement::g_startscreen);
        Call(onDone);
    };
    return Controller().Screens().OpenPopup(*this, popup, {EnumName(placement), onOpen, onClosed});
}

}  // namespace vellicor::events
