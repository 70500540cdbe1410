#pragma once

#include <set>

#include "liveops/events/core/common/EventsTimerBehaviour.h"
#include "liveops/events/core/common/StartConditions.h"
#include "liveops/events/kit/KitEvent.h"
#include "liveops/events/kit/lasting/LastingContent.h"
#include "liveops/events/kit/lasting/LastingTypeInfo.h"
#include "liveops/events/kit/lasting/PackageChain.h"

namespace vellicor::events {

class BannerTapOpener;
class LastingController;

// What the analytics of a card or a wallet say, besides what the event knows itself.
struct LastingWidgetReport {
    AnalyticsWord Type;  // "progress", "promo", "currency", "dynamic_progress" or "locked"
    int Position = 0;
    int Value = -1;  // is left out if it is negative
    std::string Boosters;
};

// An event that outlasts its win, and for two days its end. It goes through the seven states of LastingState, and
// downloads its packages in a chain. It starts when its conditions hold, whether or not its packages have arrived, and
// shows itself once they have. A type derives from it, and adds its balance, its progress and the way in which it ends.
//
// Each state is saved before it is acted on, and each start of the game resumes from it. Entering one state may lead to
// the next, up to the event's removal, so whatever goes on after a call checks again.
class LastingEvent : public KitEvent {
public:
    static constexpr uint32_t AutoFinishAfterSeconds = 2 * 24 * 3600;

    LastingEvent(LastingController& controller, MasterConfigEvent config);

    LastingController& Controller() const;
    const LastingTypeInfo& LastingInfo() const { return _lastingInfo; }
    LastingProgressData& Stored() const { return *_record; }
    PackageChain& Packages() const { return *_packages; }
    LastingContent& Content() { return _content; }
    const LastingContent& Content() const { return _content; }

    // ---- Its life. EventStateChanged is raised with each new state. ----
    void Initialize() override;
    void UpdateConfig(const MasterConfigEvent& config) override;
    bool HasLockedPopup() const override;
    virtual void OnLeftConfig() = 0;  // with each configuration that lacks it
    void ForceStart();                // without waiting for its conditions
    LastingState State() const { return _record->State; }
    void SetState(LastingState state, bool isAutoFinishedByTime = false);
    void FinishEvent(bool isAutoFinishedByTime);  // for good; only the first call counts
    virtual void OnAutoFinishTime() = 0;          // two days have passed since its end
    // Whether the game hears of it when the event has fully finished.
    virtual bool IsEndAnnounced() const { return true; }

    uint32_t StartDate() const final { return _record->StartTime; }
    uint32_t FinishDate() const final { return _record->FinishTime; }
    uint32_t Segment() const final { return _record->ContentSegment; }
    bool HasStarted() const final { return State() >= LastingState::Active && !IsRemoved(); }
    bool IsActive() const final { return State() == LastingState::Active; }
    bool IsRunning() const { return IsActive() || State() == LastingState::Completed; }
    bool IsFinished() const final { return State() >= LastingState::Finished; }
    bool IsRemoved() const { return IsTerminal(State()); }
    bool IsTerminated() const final { return IsRemoved() || IsAutoFinishedByTime(); }
    bool IsSkipped() const { return _isSkipped; }  // its time was over when it started, in this run
    bool IsFinishedByTime() const;
    bool IsAutoFinishedByTime() const;  // two days after that

    bool HasFlag(EventFlag flag) const final;
    void SetFlag(EventFlag flag) final;
    void SaveFlags() final { _record.Save(); }
    void SaveProgress() final { _record.Save(); }
    ShownValues* GradualShownValues() final { return &_record->GradualLaunchShownValues; }
    bool IsWidgetShown() const { return HasBits(_record->Flags, _lastingInfo.Bits.WidgetShown); }
    void MarkWidgetShown();

    // ---- Its packages and its balance ----
    std::optional<MasterConfigEventPackage> Package(EventPackageType type) const final;
    void OnPackageArrived(EventPackageType type);  // the banner or the resources
    void OfferItself();                            // its banner and its popups, as far as it can show them by now
    bool TrySetBalance();                          // reads it unless that is done; a bad package is deleted
    void ResetBalance();
    void UpdateVariantIndex();
    bool IsLevelsValid() const final { return _isBalanceValid; }
    bool IsCanShowFullUi() const final { return _isBalanceValid && _content.GetResourcesData(); }
    virtual LevelsMode Mode() const = 0;
    virtual uint32_t AvailableLevels() const = 0;  // of its own
    virtual void OnResourcesAccepted() {}

    // ---- For the screens ----
    // A tap on the banner may lead through the loading screen or to an alert. From elsewhere, only the screen opens.
    bool TryOpenScreen(CommonEventScreenOpener::Screens screens, const std::string& placement) final;
    bool MayOpenScreen() const final { return HasStarted(); }
    void SetOpen(EventWindow window, bool isOpen) final;
    void OnBannerShown() final;
    virtual bool CanShowWidget() const = 0;
    virtual void RequestLevel(const Area& playButton) = 0;  // the next one that moves the event on
    virtual void SpendCurrency() = 0;                       // turns it into progress; the screen does so when it opens

    // These return whether a popup opened; only then is onDone called, when it has closed.
    bool TryShowPromoPopupFromStartScreen(Action onDone) final;
    virtual bool TryShowWinPopup(Action onDone) = 0;
    virtual bool TryShowLosePopup(Action onDone) = 0;  // may finish the event instead

    void ReportWidgetShow(const LastingWidgetReport& widget) const { Report().WidgetShow(WidgetAdditions(widget)); }
    void ReportWidgetAction(const AnalyticsWord& action, const LastingWidgetReport& widget) const {
        Report().WidgetAction(action, WidgetAdditions(widget));
    }

    bool WantsReminders() const final;

    // ---- For the type's own progress and reports ----
    std::string WidgetStateWord() const;
    std::string ProgressSourceWord() const;
    EventPlayRequest NewRequest(EventLevelMode mode) const;
    // Sends the start, the win or the loss of a level.
    void ReportLevel(LevelMoment moment, const EventPlayRequest& request, const EventLevelResult& result,
                     uint32_t stage, const platform::EventArgs& additions) const;
    // The same for a level of the main game, if these are reported. An end is sent only if the game has described it.
    void ReportCountedLevel(const MainLevel& level, EventPlayRequest request, uint32_t stage, bool withScore) const;

protected:
    // ---- Hooks ----
    virtual void OnStarted() {}  // its dates are set, and about to be saved
    // Reads the balance from the levels, which are on the device, and brings the stored progress into line with it.
    virtual bool InstallBalance() = 0;
    virtual void OnBalanceInstalled() = 0;  // it may complete the event
    virtual void OnEndTime() = 0;
    virtual void OnFinishedState(bool isResumed) = 0;  // the timer of the two days is armed afterwards
    virtual void OnRemoved() {}
    virtual bool IsArrivalNews(EventPackageType type) { return true; }  // then the state is reported again
    virtual AnalyticsWord FinishedStateWord() const = 0;
    virtual void ReportFinish() const = 0;
    virtual platform::EventArgs WidgetAdditions(const LastingWidgetReport& widget) const = 0;

    // ---- Helpers ----
    void ArmEndTimer();
    bool IsOpen(EventWindow window) const { return _openWindows.contains(window); }
    // Opens a popup over the start screen, and knows that it is open until it closes.
    bool OpenPopup(EventPopup popup, Action onOpen, Action onClosed);

private:
    uint32_t& OnboardingValue() final { return _record->OnboardingValue; }
    uint64_t MaskOf(EventFlag flag) const;
    bool* FieldOf(EventFlag flag) const;

    void UpdateState(bool isResumed);
    void StopWaiting();
    void WaitForConditions();
    void OnConditionsReached();
    void EnterActive();
    void EnterFinished(bool isResumed);
    void RemoveData();
    void TryFireLaunched();
    void CheckGradualConditionsFlags();
    void RequestBanner();
    bool IsPromoDue() const;
    void ReportState(bool isAutoFinishedByTime = false) const;

    const LastingTypeInfo& _lastingInfo;
    const EventRecordFile<LastingProgressData> _record;
    const std::shared_ptr<PackageChain> _packages;
    const std::shared_ptr<BannerTapOpener> _opener;
    LastingContent _content{*this};
    std::shared_ptr<CommonEventStartConditions> _conditions;
    EventsTimerBehaviour::Timer _endTimer, _autoFinishTimer;
    std::set<EventWindow> _openWindows;
    bool _isBalanceValid = false, _isSkipped = false, _isLaunchedFired = false;
};

}  // namespace vellicor::events
