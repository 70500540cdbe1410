#pragma once

#include "liveops/events/kit/lasting/LastingEvent.h"
#include "liveops/events/preparation/EventPreparationAnalytics.h"
#include "liveops/events/preparation/PreparationAssets.h"
#include "liveops/events/preparation/records/PreparationRecords.h"

namespace vellicor::preparation {

class EventPreparationController;

enum class FinishEventStrategyType {
    Dummy,         // there is no balance, so closing a popup ends nothing
    ByTimeAndWin,  // the popup of a win ends the event, like that of its end
    ByTime,        // a won event stays until its time is over
};

enum class EventPreparationWinScreenWidgetState { Active, Completed, Locked, Unlocking };

// One scene to decorate. It ends at once when it leaves the configuration, and leaves no record behind.
class PreparationEvent : public events::LastingEvent {
public:
    PreparationEvent(EventPreparationController& controller, events::MasterConfigEvent config);

    EventPreparationController& Preparation() const;
    EventPersistantData& Data() const { return static_cast<EventPersistantData&>(Stored()); }
    VariantProgress& Variant() const { return Data().Variant(); }
    EventPreparationAnalytics Analytics() const { return EventPreparationAnalytics(*this); }

    // ---- Its content. These are null while the balance or the resources are not valid. ----
    const EventBalance* GetBalance() const { return IsLevelsValid() ? _balance.get() : nullptr; }
    const SegmentBalance* GetSegmentBalance() const { return IsLevelsValid() ? _segment.get() : nullptr; }
    std::shared_ptr<EventPreparationData> GetResourcesData() const;
    bool NeedCustomActionSheet() const { return HasPackagesFlag(PreparationEventPackagesFlags::NeedCustomActionSheet); }
    // Returns whether the balance names only these items. If not, it is reported, forgotten and deleted.
    bool CheckBalanceFitsField(const std::set<uint32_t>& itemAndLightingIds);

    // ---- Its progress ----
    LevelsMode Mode() const override { return Variant().LevelsMode; }
    bool IsCurrencyMode() const { return Mode() == LevelsMode::Currency; }
    bool IsWon() const override { return Data().HasFlag(PreparationEventFlags::IsWin); }
    int EventProgress() const { return std::max(Variant().EventProgress, 0); }
    uint32_t Stage() const;  // the rewards earned
    float Progress() const;  // from 0 to 1
    uint32_t AvailableLevels() const override;
    // Passing the last reward wins the event. Returns the units that were used, which the mode Currency has paid.
    uint32_t AddProgress(uint32_t units);
    void SpendCurrency() override;

    // ---- For the screens ----
    bool IsCanShowBanner() const override;
    bool CanShowWidget() const override;
    EventPreparationWinScreenWidgetState GetWidgetState() const;
    void RequestLevel(const Area& playButton) override;

    // ---- Its end ----
    FinishEventStrategyType FinishEventStrategy() const;
    bool NeedSkipFinishPopup() const { return Data().IsFinishPopupShown; }
    bool TryShowWinPopup(Action onDone) override;
    bool TryShowLosePopup(Action onDone) override;
    void OnLeftConfig() override;
    void OnAutoFinishTime() override { FinishEvent(false); }

    // ---- Levels. What counts depends on the mode. ----
    bool AcceptsLevel(const events::MainLevel& level) override;
    void OnLevel(const events::MainLevel& level) override;
    void OnEventLevelStarted(const events::EventPlayRequest& request) override;
    void OnEventLevelProgress(const events::EventPlayRequest& request, float progress) override;
    void OnEventLevelCompleted(const events::EventPlayRequest& request,
                               const events::EventLevelResult& result) override;
    void OnEventLevelLost(const events::EventPlayRequest& request, const events::EventLevelResult& result) override;
    void ClearLevelsProgress(bool onlyLevelsInProgress) override { OnEventLevelProgress({}, 0); }

    platform::EventArgs Additions(events::ReportKind report) const override;
    uint32_t ReportedStage(events::ReportKind) const override { return Stage(); }

private:
    EventPackagesPersistantData& PackagesData() const;
    bool HasPackagesFlag(PreparationEventPackagesFlags flag) const;
    bool SetPackagesFlag(PreparationEventPackagesFlags flag, bool isOn = true);  // returns whether it has changed
    void TryMigrateLevelsMode();
    bool IsArrivalNews(events::EventPackageType type) override;
    void OnResourcesAccepted() override;

    void OnStarted() override;
    bool InstallBalance() override;
    void OnBalanceInstalled() override;

    void OnEndTime() override;
    void OnFinishedState(bool isResumed) override;
    bool IsLosePopupDue() const;
    void OnFinishPopupOpened(bool hidesBanner);
    void FinishWinPopupOpened();
    void FinishWinPopupClosed();

    bool PlaysOwnLevels() const { return IsLevelsValid() && Mode() == LevelsMode::Default; }
    uint32_t GetStage(int64_t eventProgress) const;
    std::string GetLevelId(int eventProgress) const;
    void SetEventProgress(int eventProgress, float levelProgress);
    void Win();
    events::EventPlayRequest NextRequest() const;
    void OnLevelWon(const events::MainLevel& level);
    void Pay(const events::MainLevel& level);

    events::EventWallet::Account WalletAccount() override;
    void ReportIncome(uint32_t value, const events::IncomeSource& source) override;
    events::AnalyticsWord FinishedStateWord() const override { return "finished"; }
    void ReportFinish() const override { Report().Finish(IsSkipped() ? "skipped" : IsWon() ? "win" : "time"); }
    platform::EventArgs WidgetAdditions(const events::LastingWidgetReport& widget) const override;

    std::shared_ptr<EventBalance> _balance;
    std::shared_ptr<SegmentBalance> _segment;
};

}  // namespace vellicor::preparation
