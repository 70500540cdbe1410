/*
 * Takes a book from its balance to its end. InstallBalance settles the segment and the mode at the
 * first successful read and stores them, and later reads go by the record. When the time is up,
 * the book either finishes at once or waits in the state Finished until the lose popup has been
 * closed or can't be opened. What has been shown and whether the book left the configuration are
 * kept in the record, because the end, the popups and the reports all depend on them.
 */
#include "liveops/events/bookstory/BookStoryEvent.h"

#include "liveops/events/bookstory/EventsBookStoryController.h"
#include "liveops/events/core/HostServices.h"
#include "liveops/events/kit/lasting/BalanceReader.h"

namespace vellicor::bookstory {

using events::EventWindow;
using events::LastingState;

BookStoryEvent::BookStoryEvent(EventsBookStoryController& controller, events::MasterConfigEvent config)
    : LastingEvent(controller, std::move(config)) {
    // This comes before InstallBalance can look for a variant, so the lookup already works on the
    // migrated record.
    Data().MigrateDefaultVariant();
}

EventsBookStoryController& BookStoryEvent::Book() const {
    // The cast holds because the constructor accepts no other kind of controller.
    return static_cast<EventsBookStoryController&>(Controller());
}

std::shared_ptr<EventsBookStoryData> BookStoryEvent::GetResourcesData() const {
    return std::static_pointer_cast<EventsBookStoryData>(Content().GetResourcesData());
}

// ---- Configurations ----

void BookStoryEvent::Initialize() {
    // A configured book is present again, so the mark of an earlier disappearance is cleared
    // before the base class goes to work.
    SetDisappeared(false);
    LastingEvent::Initialize();
}

void BookStoryEvent::UpdateConfig(const events::MasterConfigEvent& config) {
    SetDisappeared(false);
    LastingEvent::UpdateConfig(config);
}

void BookStoryEvent::OnLeftConfig() {
    SetDisappeared(true);
    // A book that hasn't started is dropped here. A running one matches neither this line nor the
    // next condition and simply goes on.
    if (!HasStarted()) return SetState(LastingState::DisappearedFromConfig);
    // Set before the state changes, so that whatever reacts to FullyFinished already gets false
    // from IsEndAnnounced().
    _leavesUnseen = State() == LastingState::Finished && !WasSeen();
    if (_leavesUnseen) SetState(LastingState::FullyFinished);
}

void BookStoryEvent::SetDisappeared(bool isDisappeared) {
    // The exchange yields the old value, so the record is saved only on a real change and not at
    // each update of the configuration.
    if (std::exchange(Data().IsDisappearedFromConfig, isDisappeared) != isDisappeared) SaveProgress();
}

// ---- The balance ----

bool BookStoryEvent::InstallBalance() {
    using enum BookStoryEventDataFlags;
    EventProgressModel& data = Data();
    // Gives nothing if the variant is absent, its flag is unset or its mode is unknown. All three
    // count as a first use below, so an unknown mode gets replaced.
    const auto storedMode = [&data](uint32_t balanceIndex) {
        const EventProgressVariantModel* variant = data.VariantProgress.Find(balanceIndex);
        const bool isSet = variant && variant->Has(IsLevelsModeSet) && events::IsKnown(variant->LevelsMode);
        return isSet ? std::optional(variant->LevelsMode) : std::nullopt;
    };
    // The segment is stored only with a balance, so that a broken package doesn't pass for an older version's record.
    const uint32_t segment =
        data.WasSegmentSet ? data.ContentSegment : Controller().Core().Client->GetSegmentationParameter(Info().Id);
    const auto read =
        events::BalanceReader(*this).ReadVariantBalance<EventBalance, SegmentBalance>(segment, storedMode);
    // Nothing has been written so far: a failed read leaves the record and the previous _segment
    // as they were.
    if (!read) return false;

    // Example: the record has index 2 and the reader gives 3, which has no stored mode. Both flags
    // become true, and a mode and a starting currency are set. If a later read gives 2 again, only
    // isOtherBalance is true, so the index is saved but no mode or currency is reset.
    const bool isOtherBalance = std::exchange(data.BalanceIndex, read->Index) != read->Index;
    const bool isFirst = !storedMode(read->Index);
    if (isFirst) {
        EventProgressVariantModel& variant = _progress.Variant();
        variant.LevelsMode = FirstModeOf(*read->Balance, *read->Segment);
        variant.Set(IsLevelsModeSet);
        // Only a first use gives the starting currency; otherwise each new read of the balance
        // would reset what the player has.
        variant.Currency = read->Segment->CurrencyStartValue();
    }
    // From now on the stored segment wins over the client's parameter, so a player who moves to
    // another segment keeps the book as it was begun.
    data.ContentSegment = segment;
    // This must stay after FirstModeOf, which takes a segment that is already set as the sign of
    // an older record. Set earlier, it would make every new book look like one.
    data.WasSegmentSet = true;
    if (isFirst || isOtherBalance) SaveProgress();
    _segment = read->Segment;
    // Mode() reads the variant, so this has to follow the choice of the mode above.
    _segment->Prepare(Mode());
    return true;
}

// A book that was begun before modes were stored goes on in the game's default mode, if its balance allows that.
LevelsMode BookStoryEvent::FirstModeOf(const EventBalance& balance, const SegmentBalance& segment) const {
    const LevelsMode fallback = Book().DefaultLevelsMode();
    std::string error;
    // A failed check here is no error: its text is dropped and the balance's own mode is used.
    const bool keepsDefault = Data().WasSegmentSet && segment.IsDataValid(std::vector{fallback}, error);
    return keepsDefault ? fallback : balance.LevelsMode;
}

// ---- The end ----

bool BookStoryEvent::FinishUnlessPopupIsOwed() {
    // The popup is owed only if all four conditions hold. Without the Resources package, for
    // instance, it isn't, and the book finishes at once. The result is true if the book was
    // finished here.
    const bool isOwed = !IsAutoFinishedByTime() && !IsSkipped() && Package(events::EventPackageType::Resources) &&
                        !Data().IsFinishPopupShown;
    if (!isOwed) FinishEvent(IsAutoFinishedByTime());
    return !isOwed;
}

void BookStoryEvent::OnEndTime() {
    if (!FinishUnlessPopupIsOwed()) SetState(LastingState::Finished);
}

void BookStoryEvent::OnFinishedState(bool) {
    // The conditions are tested again, as the popup may no longer be owed by now. The argument is
    // ignored: a resumed state is handled like a new one.
    if (!FinishUnlessPopupIsOwed()) Controller().Screens().OfferPopups();
}

void BookStoryEvent::OnRemoved() {
    bool isOnScreen = IsOpen(EventWindow::Screen);
    for (EventWindow popup : {EventWindow::WinPopup, EventWindow::FinishPopup}) {
        if (!IsOpen(popup)) continue;
        // An open popup counts as being on screen too, so closing it also leads to the start
        // screen.
        isOnScreen = true;
        Controller().Screens().Close(*this, popup);
    }
    if (isOnScreen) Controller().Screens().OpenStartScreen();
}

// ---- What may be shown ----

bool BookStoryEvent::IsCanShowBanner() const {
    return IsCanShowFullUi() && Content().GetBannerData() && !IsTerminated() && Gradual().LetsBannerShow();
}

bool BookStoryEvent::CanShowWidget() const {
    // A won book keeps its widget only while an animation is still to be played.
    const bool hasNews = !IsWon() || _progress.Variant().Has(BookStoryEventDataFlags::NeedWidgetAnimation);
    return IsCanShowBanner() && IsRunning() && hasNews;
}

bool BookStoryEvent::CanShowFinishPopUpByTime() const {
    return State() == LastingState::Finished && IsFinishedByTime() && !IsAutoFinishedByTime() && WasSeen() &&
           !Data().IsFinishPopupShown;
}

void BookStoryEvent::MarkWinPopupShown() {
    // This flag does more than stop a second popup: it also changes the word for the finished
    // state and silences the time-out report.
    Data().IsWinPopupShown = true;
    SaveProgress();
}

bool BookStoryEvent::TryShowWinPopup(Action onDone) {
    // The flag is set by the opening callback rather than here, so a popup that fails to open can
    // be tried again.
    if (!IsWon() || Data().IsWinPopupShown) return false;
    return OpenPopup(
        events::EventPopup::Win, [this] { MarkWinPopupShown(); }, std::move(onDone));
}

bool BookStoryEvent::TryShowLosePopup(Action onDone) {
    if (!CanShowFinishPopUpByTime()) return false;
    const auto onOpen = [this] {
        SetFlag(events::EventFlag::FinishPopupShown);
        SaveFlags();
    };
    // The event ends when the popup closes, not when it opens, and before onDone, so the caller
    // goes on with a book that is already finished.
    const auto onClosed = [this, onDone = std::move(onDone)] {
        FinishEvent(false);
        Call(onDone);
    };
    if (OpenPopup(events::EventPopup::Lose, onOpen, onClosed)) return true;
    FinishEvent(false);  // a missing asset must not keep the event from ending
    // On false, onDone has not been called by this method, so the caller has to carry on by
    // itself.
    return false;
}

// ---- Reports ----

platform::EventArgs BookStoryEvent::Additions(events::ReportKind report) const {
    if (report == events::ReportKind::LockedPopup) return {};
    if (report == events::ReportKind::Banner) return Analytics().GetBannerAdditions();
    if (report == events::ReportKind::Level) return Analytics().GetChapterAdditions();
    return report == events::ReportKind::Finish ? Analytics().GetFinishEventAdditions() : Analytics().GetAdditions();
}

platform::EventArgs BookStoryEvent::WidgetAdditions(const events::LastingWidgetReport& widget) const {
    return Analytics().GetWidgetAdditions(widget);
}

void BookStoryEvent::ReportIncome(uint32_t value, const events::IncomeSource& source) {
    Analytics().CurrencyGot(value, source);
}

events::AnalyticsWord BookStoryEvent::FinishedStateWord() const {
    return Data().IsWinPopupShown ? "time_out_win" : "time_out";
}

// A book whose player has seen the win was reported as finished then.
void BookStoryEvent::ReportFinish() const {
    if (!Data().IsWinPopupShown) Analytics().TimedOut();
}

}  // namespace vellicor::bookstory
