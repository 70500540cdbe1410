/*
 * Ties together the parts of one running race: the stored record, the progress kept over that
 * record, and the controller for the leaderboards. Other classes reach these through accessors
 * that hand out references, so the event must outlive whoever holds one. The stage event base
 * calls the overrides for package checks, launch, finish, main levels and income. Arguments for
 * reports come from an analytics object that is built on demand and keeps nothing between calls.
 */
#pragma once

#include "liveops/events/kit/stages/StageEvent.h"
#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsAnalytics.h"
#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsEventProgressController.h"
#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsSettings.h"
#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsType.h"
#include "liveops/events/postcardleaderboards/backend/PostcardsLeaderboardsEventBackendController.h"

namespace vellicor::postcardleaderboards {

// A forward declaration is enough here, because this header uses the controller by reference
// alone.
class PostcardsLeaderboardsController;

// One race over postcards.
class PostcardsLeaderboardsEvent : public events::StageEvent {
public:
    PostcardsLeaderboardsEvent(PostcardsLeaderboardsController& controller, events::MasterConfigEvent config,
                               std::shared_ptr<events::EventMeta> meta);

    PostcardsLeaderboardsController& Type() const;
    // The reference is mutable although the method is const. A change made through it stays in
    // memory until SaveProgress is called.
    PostcardsLeaderboardsEventData& Data() const final { return *_data; }
    PostcardsLeaderboardsEventProgressController& Progress() const final { return *_progress; }
    PostcardsLeaderboardsEventBackendController& BackendController() const { return *_backend; }
    const PostcardsLeaderboardsSettingsScriptable& Settings() const final;
    // Null until the package is registered, and again once the event has retired.
    std::shared_ptr<PostcardsLeaderboardsEventBundleData> Bundle() const {
        // The cast is unchecked, so the stage bundle must have been loaded as this type's bundle
        // data. A null bundle stays null through the cast, and callers have to test for it.
        return std::static_pointer_cast<PostcardsLeaderboardsEventBundleData>(StageBundle());
    }
    PostcardsLeaderboardsAnalytics Analytics() const { return PostcardsLeaderboardsAnalytics(*this); }

    void Initialize() override;
    // Writes the event's own record. The leaderboards are in a second file that the backend
    // controller saves by itself, so saving here does not cover them.
    void SaveProgress() override { _data.Save(); }
    void OnBannerShown() override;

    platform::EventArgs Additions(events::ReportKind report) const override { return Analytics().Additions(report); }
    platform::EventArgs ScreenShowAdditions() const override { return Analytics().ScreenShowAdditions(); }
    platform::EventArgs BannerClickAdditions() const override { return Analytics().GetAdditionsDict(); }

private:
    events::PackageContent CheckResources(const events::PackageCheck& check) override;
    events::PackageContent CheckLevels(const events::PackageCheck& check) override;
    events::StageBalance ReadBalance(const events::PackageCheck& check, const std::string& path) override;
    void CheckTogether(const events::PackageCheck& resources, const events::PackageCheck& levels) override;

    events::StartConditionList MakeConditions() const override;
    void TryLaunch() override;
    void ShowBanner();
    // The reason is ignored: whatever ends the event, the flag is set before the finish goes on.
    void BeforeFinish(events::FinishReason) override { Progress().IsLastChance = true; }

    events::EventLevelMode AnyLevelMode() const override;
    void OnLevel(const events::MainLevel& level) override;
    const events::StagePayment* PaymentFor(const events::MainLevel& level, events::StageLevelResult result) const;
    void PayFor(const events::MainLevel& level, events::StageLevelResult result);
    void ReportIncome(uint32_t value, const events::IncomeSource& source) override;

    // Declared ahead of the two controllers, so it is constructed first and destroyed last. The
    // progress controller keeps a reference to progress data for its whole life, so this order
    // matters.
    const events::EventRecordFile<PostcardsLeaderboardsEventData> _data;
    const std::unique_ptr<PostcardsLeaderboardsEventProgressController> _progress;
    const std::shared_ptr<PostcardsLeaderboardsEventBackendController> _backend;
    size_t _awardsOfCheckedBalance = 0;
    events::StageLevelResult _resultBeingPaid = events::StageLevelResult::None;
};

}  // namespace vellicor::postcardleaderboards
