/*
 * Declares the event as the hub of its parts: it owns the stored record and the objects that
 * handle progress, fields, team-mates and screen data, and most of these refer back to it. The kit
 * drives it through the overrides. Packages are checked and registered, the launch starts the
 * team-mates, main levels fill the Wallet, and the finish stops the team-mates. Progress,
 * onboarding and shown values live in one record, so they are saved together.
 */
#pragma once

#include "liveops/events/kit/TimedEvent.h"
#include "liveops/events/teamgoal/TeamGoalAnalytics.h"
#include "liveops/events/teamgoal/TeamGoalEventLevelsProvider.h"
#include "liveops/events/teamgoal/TeamGoalEventProgressController.h"
#include "liveops/events/teamgoal/TeamGoalEventUiDataProvider.h"
#include "liveops/events/teamgoal/TeamGoalSettings.h"
#include "liveops/events/teamgoal/TeamGoalType.h"
#include "liveops/events/teamgoal/bots/TeamGoalEventBackendController.h"
#include "liveops/events/teamgoal/bots/TeamGoalEventBotsController.h"

namespace vellicor::teamgoal {

// Declarations are enough here, as these types are used only by reference or pointer. The
// controller's header includes this one, so including it back would make a circle.
class TeamGoalController;
class TeamGoalVideoSettingsScriptable;
struct TeamGoalEventMetaDataModel;

// One team goal event. The player's moves are in the Wallet, and the game is in the Progress.
class TeamGoalEvent : public events::TimedEvent {
public:
    TeamGoalEvent(TeamGoalController& controller, events::MasterConfigEvent config,
                  std::shared_ptr<events::EventMeta> meta);

    void Initialize() override;

    TeamGoalController& TeamGoal() const;
    // A const event still gives out a record that can be changed. Whoever changes it must call
    // SaveProgress to keep the change.
    TeamGoalEventDataModel& Data() const { return *_data; }
    void SaveProgress() override;
    bool WithTeam() const;
    TeamGoalEventProgressController& Progress() { return _progress; }
    TeamGoalEventLevelsProvider& LevelsProvider() { return _levels; }
    TeamGoalEventUiDataProvider& UiDataProvider() { return _ui; }
    // Each call makes a small object that refers to this event, so use it at once and do not keep
    // it longer than the event.
    TeamGoalAnalytics Analytics() const { return TeamGoalAnalytics(*this); }

    // These three are null until their package is registered, and again once the event has retired.
    const std::shared_ptr<TeamGoalEventBannerData>& Banner() const { return _banner; }
    const std::shared_ptr<TeamGoalEventBundleData>& Bundle() const { return _bundle; }
    // Asks for the asset through the bundle on each call, so callers must be ready for null when
    // there is no bundle.
    std::shared_ptr<TeamGoalVideoSettingsScriptable> GetAnimalVideoSettings() const;

    // ---- For the screen ----
    void OnboardScreen();  // takes the onboarding's steps for the screen and for the first field
    // Returns the file of one of the animal's clips. If any file has gone, it writes them again or reports why not.
    std::string GetClipFile(const TeamGoalVideoSettingsScriptable& video, size_t stage, size_t index) const;
    std::string GetWidgetProgressText(uint32_t found, uint32_t target);
    std::string GetScreenProgressText(uint32_t amount, uint32_t from);
    std::string GetProgressWidgetStagesTranslation(uint32_t stageIndex, uint32_t stages);  // it counts from 1

    bool IsComplete() const override { return _progress.IsComplete(); }
    // No payments are known before a balance is applied, and the amount is 0 until then.
    uint32_t RewardedAmount() const override { return _progress.Payments() ? _progress.Payments()->Rewarded : 0; }
    // Points into the record, so the values already shown are saved with the progress.
    events::ShownValues* GradualShownValues() override { return &_data->GradualLaunchShownValues; }
    platform::EventArgs Additions(events::ReportKind report) const override;
    uint32_t ReportedStage(events::ReportKind) const override { return _progress.StageIndex(); }

private:
    events::PackageContent CheckBanner(const events::PackageCheck& check) override;
    events::PackageContent CheckResources(const events::PackageCheck& check) override;
    // Changes nothing by itself. The new balances and the team mode take effect only when the
    // returned ApplyBalance is called.
    events::PackageContent CheckBalance(const events::PackageCheck& check, uint8_t segment) override;
    void OnRegistered(events::EventPackageType type) override;
    void OnUnregistered() override;
    // It is const because it writes files and leaves the event's members as they are.
    void SaveClips(const TeamGoalVideoSettingsScriptable& video) const;

    void OnLaunched() override;
    void BeforeFinish(events::FinishReason reason) override;
    // Called for events without a team too, so Stop must cope with team-mates that were never
    // launched.
    void OnFinished() override { _bots.Stop(); }
    void OnLevel(const events::MainLevel& level) override;

    std::string FillText(const std::string& mask, uint32_t part, uint32_t whole);
    TeamGoalEventMetaDataModel& MetaData() const;
    // Gives the kit the stored number itself, so a step that it marks ends up in the record.
    uint32_t& OnboardingValue() override { return _data->Onboarding; }
    events::EventWallet::Account WalletAccount() override;
    void ReportIncome(uint32_t value, const events::IncomeSource& source) override;

    // Keep this above the other members. They are built in this order and destroyed in reverse, so
    // the record exists for as long as the objects that reach it through the event.
    events::EventRecordFile<TeamGoalEventDataModel> _data;
    // This and the next three members receive the event while it is still being built. Their
    // constructors may keep the reference, but must not use members declared further down.
    TeamGoalEventProgressController _progress{*this};
    TeamGoalEventLevelsProvider _levels{*this};
    TeamGoalEventBotsController _bots{*this};
    TeamGoalEventBackendController _backend{*this};
    TeamGoalEventUiDataProvider _ui;
    std::shared_ptr<TeamGoalEventBannerData> _banner;
    std::shared_ptr<TeamGoalEventBundleData> _bundle;
};

}  // namespace vellicor::teamgoal
