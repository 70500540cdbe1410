/*
 * Holds the state of one event together: the saved record, the controller that moves it on, and
 * the entries of the banner and resources packages. Screens and reports read it through the public
 * methods, while the private overrides let the kit check packages, pass on main levels and reach
 * the saved values. A change made through Data() lasts beyond this run only once SaveProgress()
 * has written it.
 */
#pragma once

#include "liveops/events/kit/TimedEvent.h"
#include "liveops/events/watersort/WaterSortAnalytics.h"
#include "liveops/events/watersort/WaterSortEventProgressController.h"
#include "liveops/events/watersort/WaterSortSettings.h"
#include "liveops/events/watersort/WaterSortType.h"

namespace vellicor::watersort {

// Only declared here, because the controller's header includes this one. Code that needs the full
// class belongs in the .cpp file.
class WaterSortController;

// One water sort event. Its moves are in the Wallet, and its way through the levels is in the Progress.
class WaterSortEvent : public events::TimedEvent {
public:
    WaterSortEvent(WaterSortController& controller, events::MasterConfigEvent config,
                   std::shared_ptr<events::EventMeta> meta);

    WaterSortController& WaterSort() const;
    // Const applies to the event, not to the record: callers can change what they get.
    WaterSortEventDataModel& Data() const { return *_data; }
    void SaveProgress() override;
    WaterSortEventProgressController& Progress() { return _progress; }
    const WaterSortEventProgressController& Progress() const { return _progress; }
    // Made anew for each call and holds just a reference, so it must not outlive the event.
    WaterSortAnalytics Analytics() const { return WaterSortAnalytics(*this); }

    // These two are null until their package is registered, and again once the event has retired.
    const std::shared_ptr<WaterSortEventBannerData>& Banner() const { return _banner; }
    const std::shared_ptr<WaterSortEventBundleData>& Bundle() const { return _bundle; }

    // These fall back to the game's own texts.
    std::string GetStageProgressBarText(uint32_t currentStage, uint32_t goalStage);
    std::string GetWaterCanProgressBarText(uint32_t currentLevel, uint32_t goalLevel);

    // Tells of this run only: the flag starts as false and is not read from the saved record.
    bool IsComplete() const override { return _progress.IsComplete(); }
    uint32_t RewardedAmount() const override;
    // Points into the record, so what is written there is saved with the progress.
    events::ShownValues* GradualShownValues() override { return &_data->GradualLaunchShownValues; }
    platform::EventArgs Additions(events::ReportKind report) const override;
    uint32_t ReportedStage(events::ReportKind) const override { return _data->CurrentStage; }

private:
    events::PackageContent CheckBanner(const events::PackageCheck& check) override;
    events::PackageContent CheckResources(const events::PackageCheck& check) override;
    events::PackageContent CheckBalance(const events::PackageCheck& check, uint8_t segment) override;
    void OnUnregistered() override;
    // Catches up on a level that was solved, but not completed, before the game was closed.
    void OnLaunched() override { _progress.CompleteSolvedLevel(); }
    void OnLevel(const events::MainLevel& level) override;

    // A reference, so that a new onboarding value lands directly in the record.
    uint32_t& OnboardingValue() override { return _data->Onboarding; }
    events::EventWallet::Account WalletAccount() override;
    void ReportIncome(uint32_t value, const events::IncomeSource& source) override;

    std::string ProgressText(uint32_t current, uint32_t goal);

    events::EventRecordFile<WaterSortEventDataModel> _data;
    // Receives the event while it is still being built, so its constructor may store the reference
    // but not use it.
    WaterSortEventProgressController _progress{*this};
    std::shared_ptr<WaterSortEventBannerData> _banner;
    std::shared_ptr<WaterSortEventBundleData> _bundle;
};

}  // namespace vellicor::watersort
