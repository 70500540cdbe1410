/*
 * Declares the event that joins a book's stored record, its balance segment and its
 * ProgressController to the shared life of a lasting event. The private overrides are the base
 * class's way in: they install the balance, handle the end and make the reports. Screens use the
 * public queries, which read the record through Data(), while mode, currency and stage come from
 * the current variant in _progress. The segment is available only after InstallBalance has
 * succeeded.
 */
#pragma once

#include "liveops/events/bookstory/BookStoryAssets.h"
#include "liveops/events/bookstory/EventsBookStoryAnalytics.h"
#include "liveops/events/bookstory/ProgressController.h"
#include "liveops/events/kit/lasting/LastingEvent.h"

namespace vellicor::bookstory {

// The name is enough for the reference in the constructor. The cast in Book() needs the full
// class, which the source file includes.
class EventsBookStoryController;

// One book. Once started it runs to its end, even if it leaves the configuration, and a completed one stays to be read.
class BookStoryEvent : public events::LastingEvent {
public:
    BookStoryEvent(EventsBookStoryController& controller, events::MasterConfigEvent config);

    EventsBookStoryController& Book() const;
    // A const event still hands out a record that can be changed. A change made through it lasts
    // only if the caller also saves the progress. The cast relies on the stored record being an
    // EventProgressModel.
    EventProgressModel& Data() const { return static_cast<EventProgressModel&>(Stored()); }
    ProgressController& Progress() { return _progress; }
    const ProgressController& Progress() const { return _progress; }
    // Made anew for each call, so anything that must last belongs in the record and not in this
    // object.
    EventsBookStoryAnalytics Analytics() const { return EventsBookStoryAnalytics(*this); }

    // These are null while the balance or the resources are not valid.
    const SegmentBalance* GetSegmentBalance() const { return IsLevelsValid() ? _segment.get() : nullptr; }
    std::shared_ptr<EventsBookStoryData> GetResourcesData() const;

    // Comes from the record and not from the balance, so a balance that arrives later with another
    // mode doesn't change a book already begun.
    LevelsMode Mode() const override { return _progress.Variant().LevelsMode; }
    bool IsWon() const override { return Data().IsCompleted; }
    uint32_t AvailableLevels() const override { return _progress.AvailableLevels(); }

    void Initialize() override;
    void UpdateConfig(const events::MasterConfigEvent& config) override;
    void OnLeftConfig() override;
    // Finishes without going through FinishUnlessPopupIsOwed, so no lose popup is waited for.
    void OnAutoFinishTime() override { FinishEvent(true); }
    bool IsEndAnnounced() const override { return !_leavesUnseen; }

    // ---- For the screens ----
    bool IsCanShowBanner() const override;
    bool CanShowWidget() const override;
    // Needs less than the banner does: a running book can be opened by a link even where its
    // banner may not be shown.
    bool CanOpenByLink() const override { return IsRunning(); }
    bool CanShowFinishPopUpByTime() const;
    bool TryShowWinPopup(Action onDone) override;
    bool TryShowLosePopup(Action onDone) override;
    void MarkWinPopupShown();
    void RequestLevel(const Area& playButton) override;
    void SpendCurrency() override { _progress.SpendCurrency(); }

    // ---- Levels. What counts depends on the mode. ----
    bool AcceptsLevel(const events::MainLevel& level) override;
    void OnLevel(const events::MainLevel& level) override;
    void OnEventLevelStarted(const events::EventPlayRequest& request) override;
    void OnEventLevelProgress(const events::EventPlayRequest& request, float progress) override;
    void OnEventLevelCompleted(const events::EventPlayRequest& request,
                               const events::EventLevelResult& result) override;
    void OnEventLevelLost(const events::EventPlayRequest& request, const events::EventLevelResult& result) override;
    void ClearLevelsProgress(bool onlyLevelsInProgress) override;

    platform::EventArgs Additions(events::ReportKind report) const override;
    uint32_t ReportedStage(events::ReportKind) const override { return _progress.Variant().CurrentStage; }

private:
    bool InstallBalance() override;
    LevelsMode FirstModeOf(const EventBalance& balance, const SegmentBalance& segment) const;
    void OnBalanceInstalled() override { _progress.FixProgress(); }

    void OnEndTime() override;
    void OnFinishedState(bool isResumed) override;
    void OnRemoved() override;
    bool FinishUnlessPopupIsOwed();
    // Either the banner or the widget is enough. An unseen book gets no lose popup by time, and if
    // it leaves the configuration in the state Finished, its end isn't announced.
    bool WasSeen() const { return Data().IsBannerShown || IsWidgetShown(); }
    void SetDisappeared(bool isDisappeared);

    bool PlaysOwnLevels() const { return IsLevelsValid() && Mode() == LevelsMode::Default; }
    events::EventPlayRequest NextRequest() const;
    void OnLevelWon(const events::MainLevel& level);
    float PaymentFor(const events::MainLevel& level) const;

    events::EventWallet::Account WalletAccount() override { return {_progress.Variant().Currency, _earnedInThisRun}; }
    void ReportIncome(uint32_t value, const events::IncomeSource& source) override;
    events::AnalyticsWord FinishedStateWord() const override;
    void ReportFinish() const override;
    platform::EventArgs WidgetAdditions(const events::LastingWidgetReport& widget) const override;

    // It receives the event while that is still being built. _segment comes later in this list, so
    // the controller's constructor must not ask for the balance.
    ProgressController _progress{*this};
    // Null until the first successful InstallBalance. Outside code should use GetSegmentBalance(),
    // which also gives null when the levels are not valid.
    std::shared_ptr<SegmentBalance> _segment;
    uint32_t _earnedInThisRun = 0;  // the record keeps no total
    // Kept in memory only, so a new object starts with false.
    bool _leavesUnseen = false;     // it was lost and withdrawn before the player had seen it
};

}  // namespace vellicor::bookstory
