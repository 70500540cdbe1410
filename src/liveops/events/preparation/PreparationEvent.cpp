/*
 * Runs the life of a preparation event apart from its levels: it brings old records up to date,
 * installs the balance, decides what may be shown and ends the event. The answers are worked out
 * anew from the stored record, its flags and the event's state. InstallBalance picks the balance,
 * and CheckBalanceFitsField can still throw it out once the field's items are known. The end goes
 * through a popup: opening it is recorded, closing it runs the finishing step, and if no popup
 * opens that step runs at once.
 */
#include "liveops/events/preparation/PreparationEvent.h"

#include "liveops/events/core/HostServices.h"
#include "liveops/events/kit/lasting/BalanceReader.h"
#include "liveops/events/preparation/EventPreparationController.h"

namespace vellicor::preparation {

using events::EventPackageType;
using events::LastingState;

// The migrations run in the body because they need the records that the base class provides. Code
// that runs later can then count on the present form of the record.
PreparationEvent::PreparationEvent(EventPreparationController& controller, events::MasterConfigEvent config)
    : LastingEvent(controller, std::move(config)) {
    Data().MigrateLastAwardedEventProgress();
    TryMigrateLevelsMode();
}

// The cast is unchecked and holds because the constructor takes only an
// EventPreparationController.
EventPreparationController& PreparationEvent::Preparation() const {
    return static_cast<EventPreparationController&>(Controller());
}

// ---- Packages ----

EventPackagesPersistantData& PreparationEvent::PackagesData() const {
    // The cast is unchecked too, so the packages' record has to be created as an
    // EventPackagesPersistantData.
    return static_cast<EventPackagesPersistantData&>(*Packages().Record());
}

bool PreparationEvent::HasPackagesFlag(PreparationEventPackagesFlags flag) const {
    return events::HasBits(PackagesData().Flags, flag);
}

// Saves only on a change and returns whether there was one. IsArrivalNews relies on this: the
// first arrival of a package sets its flag and gives true, and a repeat gives false.
bool PreparationEvent::SetPackagesFlag(PreparationEventPackagesFlags flag, bool isOn) {
    if (HasPackagesFlag(flag) == isOn) return false;
    events::SetBits(PackagesData().Flags, flag, isOn);
    Packages().Record().Save();
    return true;
}

// Older versions kept the mode with the packages.
void PreparationEvent::TryMigrateLevelsMode() {
    using enum PreparationEventPackagesFlags;
    // The mode is saved before the flag is set. If the app stops between the two, the next start
    // copies the mode again instead of losing it.
    if (!HasPackagesFlag(IsLevelsModeMigrated) && HasPackagesFlag(IsBalanceSet)) {
        Variant().LevelsMode = PackagesData().Balance.LevelsMode;
        Variant().IsLevelsModeSet = true;
        SaveProgress();
    }
    // Set even if there was nothing to copy, so that a balance stored later is not taken for an
    // old one.
    SetPackagesFlag(IsLevelsModeMigrated);
}

bool PreparationEvent::IsArrivalNews(EventPackageType type) {
    using enum PreparationEventPackagesFlags;
    // Every type other than Banner shares the flag ResourcesLoaded.
    return SetPackagesFlag(type == EventPackageType::Banner ? BannerLoaded : ResourcesLoaded);
}

std::shared_ptr<EventPreparationData> PreparationEvent::GetResourcesData() const {
    return std::static_pointer_cast<EventPreparationData>(Content().GetResourcesData());
}

void PreparationEvent::OnResourcesAccepted() {
    // The resources must be present here, as the pointer is used untested. Both values are
    // written, so new resources can also clear the flag.
    SetPackagesFlag(PreparationEventPackagesFlags::NeedCustomActionSheet, GetResourcesData()->NeedCustomActionSheet);
}

// ---- The balance ----

void PreparationEvent::OnStarted() {
    Data().ContentSegment = static_cast<uint32_t>(Controller().Core().Client->GetSegment());
    Data().SetFlag(PreparationEventFlags::IsSegmentSet);
}

bool PreparationEvent::InstallBalance() {
    // A mode counts as stored only if the variant exists, the mode was set and its value is still
    // a known one. Otherwise the reader is told that there is none.
    const auto storedMode = [this](uint32_t balanceIndex) {
        const VariantProgress* variant = Data().FindVariant(balanceIndex);
        const bool isSet = variant && variant->IsLevelsModeSet && events::IsKnown(variant->LevelsMode);
        return isSet ? std::optional(variant->LevelsMode) : std::nullopt;
    };
    const auto read =
        events::BalanceReader(*this).ReadVariantBalance<EventBalance, SegmentBalance>(Segment(), storedMode);
    // Nothing has been changed up to here, so a failed read leaves the previous balance and record
    // as they were.
    if (!read) return false;

    // The exchange stores the new index and compares the old one in a single step: 2 in the record
    // and 3 from the reader gives true.
    const bool isOtherBalance = std::exchange(Data().BalanceIndex, read->Index) != read->Index;
    // This has to be asked before the block below sets IsLevelsModeSet, or no variant would ever
    // count as new.
    const bool isFirst = !storedMode(read->Index);
    _balance = read->Balance;
    _segment = read->Segment;
    if (isFirst) {
        Variant().LevelsMode = _balance->LevelsMode;
        Variant().IsLevelsModeSet = true;
        // The starting currency comes together with the first storing of the mode, so installing
        // the same variant again does not pay it twice while that mode stays known.
        Wallet().Add(_segment->Meta.value_or(BalanceMeta{}).CurrencyStartValue, {"initial"}, false);
    }
    if (isFirst || isOtherBalance) SaveProgress();
    // Mode() reads the variant, so this has to follow the block that fills it. For a known variant
    // the stored mode is used, even if the balance now names another.
    _segment->Prepare(Mode());
    return true;
}

bool PreparationEvent::CheckBalanceFitsField(const std::set<uint32_t>& itemAndLightingIds) {
    if (!IsLevelsValid()) return false;
    std::string error;
    if (_segment->IsDataValid(itemAndLightingIds, error)) return true;
    // The report comes first, then the balance is dropped, and then its package is deleted, as the
    // same balance could otherwise be installed again.
    Content().ReportInvalid(EventPackageType::Levels, "balance", error);
    ResetBalance();
    Packages().RemovePackage(EventPackageType::Levels);
    return false;
}

// ---- What may be shown ----

bool PreparationEvent::IsCanShowBanner() const {
    // A banner that was shown before is held to easier terms: it needs neither the full UI nor a
    // running event, while a first showing needs both.
    const bool wasShown = Data().IsBannerShown;
    if (!IsLevelsValid() || !Content().GetBannerData() || !(wasShown || IsCanShowFullUi())) return false;
    if (IsTerminated() || Data().HasFlag(PreparationEventFlags::IsBannerHidden)) return false;
    return Gradual().LetsBannerShow() && (IsRunning() || wasShown);
}

bool PreparationEvent::CanShowWidget() const {
    if (!IsCanShowFullUi() || IsFinishedByTime() || !Gradual().LetsBannerShow()) return false;
    // A won event keeps its widget though it is no longer active, until the finish popup was shown
    // or the widget was marked as completed.
    return !NeedSkipFinishPopup() && !Data().HasFlag(PreparationEventFlags::IsWidgetCompleted) &&
           (IsActive() || IsWon());
}

EventPreparationWinScreenWidgetState PreparationEvent::GetWidgetState() const {
    using enum EventPreparationWinScreenWidgetState;
    // AddProgress sets NeedWidgetAnimation outside the mode Currency, so right after the winning
    // step the widget still gets one of the states below. It becomes Completed when the flag is
    // cleared.
    if (IsWon() && !Data().HasFlag(PreparationEventVariantFlags::NeedWidgetAnimation)) return Completed;
    if (Gradual().IsLocked()) return Locked;
    return Gradual().HasConditions() && !HasFlag(events::EventFlag::GradualAnimationShown) ? Unlocking : Active;
}

// ---- The end ----

FinishEventStrategyType PreparationEvent::FinishEventStrategy() const {
    using enum FinishEventStrategyType;
    // This test also guards _balance, which is used on the next line.
    if (!IsLevelsValid()) return Dummy;
    return _balance->FinishEventMode == FinishEventMode::Default ? ByTimeAndWin : ByTime;
}

void PreparationEvent::OnLeftConfig() {
    SetState(State() == LastingState::Finished ? LastingState::FullyFinished : LastingState::DisappearedFromConfig);
}

void PreparationEvent::OnEndTime() {
    // Without the automatic finish only the state changes here. TryShowLosePopup waits for that
    // state and brings the real end.
    IsAutoFinishedByTime() ? FinishEvent(true) : SetState(LastingState::Finished);
}

void PreparationEvent::OnFinishedState(bool isResumed) {
    if (!isResumed) Controller().Screens().OfferPopups();
}

void PreparationEvent::OnFinishPopupOpened(bool hidesBanner) {
    // Recorded on opening and not on closing, so the popup is known to have been shown even if the
    // app stops while it is open.
    SetFlag(events::EventFlag::FinishPopupShown);
    if (hidesBanner) Data().SetFlag(PreparationEventFlags::IsBannerHidden);
    SaveProgress();
}

void PreparationEvent::FinishWinPopupOpened() {
    // The banner goes only if this popup ends the event. In the strategy ByTime a won event stays,
    // and so may its banner.
    OnFinishPopupOpened(FinishEventStrategy() == FinishEventStrategyType::ByTimeAndWin);
}

void PreparationEvent::FinishWinPopupClosed() {
    if (FinishEventStrategy() == FinishEventStrategyType::ByTimeAndWin) FinishEvent(false);
}

// True means that the popup is open and onDone will follow when it closes. On false onDone is not
// called, so the caller has to go on by itself.
bool PreparationEvent::TryShowWinPopup(Action onDone) {
    if (!IsWon()) return false;
    const auto onClosed = [this, onDone = std::move(onDone)] {
        // The event is finished before onDone runs, so the caller continues from the new state.
        FinishWinPopupClosed();
        Call(onDone);
    };
    if (!NeedSkipFinishPopup() && OpenPopup(
                                      events::EventPopup::Win, [this] { FinishWinPopupOpened(); }, onClosed)) {
        return true;
    }
    FinishWinPopupClosed();  // it was seen, or it can't be shown
    return false;
}

bool PreparationEvent::IsLosePopupDue() const {
    // A player who met neither the banner, the screen nor the widget is not told of a loss. The
    // event then ends silently in TryShowLosePopup.
    const bool wasSeen = Data().IsBannerShown || Data().IsEventScreenShown || IsWidgetShown();
    return wasSeen && !NeedSkipFinishPopup() && IsFinishedByTime() && !IsAutoFinishedByTime();
}

bool PreparationEvent::TryShowLosePopup(Action onDone) {
    // The result means the same as in TryShowWinPopup. In the state Finished the event ends either
    // way, on closing the popup or at once.
    if (State() != LastingState::Finished) return false;
    const auto onClosed = [this, onDone = std::move(onDone)] {
        FinishEvent(false);
        Call(onDone);
    };
    if (IsLosePopupDue() && OpenPopup(
                                events::EventPopup::Lose, [this] { OnFinishPopupOpened(true); }, onClosed)) {
        return true;
    }
    FinishEvent(false);
    return false;
}

// ---- Reports ----

events::EventWallet::Account PreparationEvent::WalletAccount() {
    // The account is taken from the current variant, so each variant keeps its own currency and
    // totals. The spent total is handed over as a pointer into the record.
    VariantProgress& variant = Variant();
    return {variant.Currency, variant.CurrencyEarnedTotal, &variant.CurrencySpentTotal};
}

void PreparationEvent::ReportIncome(uint32_t value, const events::IncomeSource& source) {
    Analytics().CurrencyGot(value, source);
}

platform::EventArgs PreparationEvent::Additions(events::ReportKind report) const {
    return report == events::ReportKind::Finish ? Analytics().GetFinishEventAdditions() : Analytics().GetAdditions();
}

platform::EventArgs PreparationEvent::WidgetAdditions(const events::LastingWidgetReport& widget) const {
    return Analytics().GetWidgetAdditions(widget);
}

}  // namespace vellicor::preparation
