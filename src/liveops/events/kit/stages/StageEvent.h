#pragma once

#include "liveops/events/kit/TimedEvent.h"
#include "liveops/events/kit/stages/StageAssets.h"
#include "liveops/events/kit/stages/StageProgress.h"

namespace vellicor::events {

class StageEvent;

enum class NextLevelRequestStatus { Success, StageComplete, EventFinished };
struct NextLevels {
    NextLevelRequestStatus Status = NextLevelRequestStatus::EventFinished;
    std::vector<EventPlayRequest> Levels;
};

// What the reward popup shows after a step.
struct StepRewards {
    std::optional<uint32_t> AwardId;
    uint32_t Stage = 0;                 // the last one that was completed, whose picture is the award
    std::vector<EventsReward> Rewards;  // those that the game can show
};

// What a stage type asks of its screens besides IEventScreens. The type's screens implement both.
class IStageScreens {
public:
    virtual ~IStageScreens() = default;

    // These return false if the popup didn't open, and call no callback then.
    virtual bool OpenStepRewardPopup(StageEvent& event, const StepRewards& rewards, PopupRequest request) = 0;
    virtual bool OpenAvatarRewardPopup(StageEvent& event, uint32_t avatarId, PopupRequest request) { return false; }
};

// The names of a stage type's package entries.
struct StagePackageNames {
    std::string BannerData, BundleData;
    std::string Balance;  // of segment 0; the others end in their number
    // What to report if the banner data names no texts, and no themes.
    std::string NoTextsPath = "Has no Localization", NoThemesPath = "Has no Themes";

    std::string GetBalancePath(uint8_t segment) const {
        return segment == 0 ? Balance : Balance + "_" + std::to_string(segment);
    }
};

// An event of stages, each of them a postcard whose cells are levels. Its keys are in the Wallet, and the player's way
// is in the Progress. A type adds its records, the rules of its packages, its income and its reports.
class StageEvent : public TimedEvent {
public:
    // The names must outlive the event.
    StageEvent(TimedController& controller, MasterConfigEvent config, std::shared_ptr<EventMeta> meta,
               const StagePackageNames& names);

    virtual StageEventData& Data() const = 0;
    virtual StageProgress& Progress() const = 0;
    virtual const StageSettings& Settings() const = 0;

    // These two are null until their package is registered, and again once the event has retired.
    const std::shared_ptr<StageBannerData>& Banner() const { return _banner; }
    const std::shared_ptr<StageBundleData>& StageBundle() const { return _bundle; }
    std::shared_ptr<Sprite> GetCustomAward(uint32_t stage) const;  // the stage's picture, or null

    bool IsThroughProgress() const { return Data().LevelsMode == ThroughProgressMode; }
    bool IsEventUniversal() const { return Progress().Balance().Meta.IsUniversal; }
    bool IsLevelPreview() const { return Progress().Balance().Meta.IsPreview && !IsThroughProgress(); }
    virtual bool IsAvatars() const { return false; }
    uint32_t GetAvatarId(uint32_t value) const;  // 0 if the configuration has none with this value

    // ---- For the screens ----
    using KitEvent::RequestStartLevel;
    void RequestStartLevel(uint32_t globalIndex, uint32_t stageIndex, uint32_t localIndex, const Area& playButton = {});
    void RequestStartAnyLevel(const Area& playButton = {}) { RequestStartLevel(playButton); }
    bool TryPurchaseLevel(uint32_t stageIndex, uint32_t localIndex, uint32_t& price, bool saveAndSend = true) {
        return Progress().TryPurchase(stageIndex, localIndex, price, saveAndSend);
    }
    // Marks the last step as watched, and shows what it has brought. The callback is always called: when the popups
    // have closed, or at once if none opens.
    void ShowStepRewardsPopup(Action onClosed);
    NextLevels GetNextLevels(uint32_t limit);

    bool IsComplete() const final { return Progress().IsComplete(); }
    bool HasProgress() const override { return Progress().CurrentLevelIndexGlobal() > 0; }
    uint32_t RewardedAmount() const final { return Progress().Balance().Meta.KeysPerRewarded; }
    bool AcceptsLevel(const MainLevel& level) override {
        return IsThroughProgress() && TimedEvent::AcceptsLevel(level);
    }
    uint32_t ReportedStage(ReportKind) const override { return Progress().CurrentStageIndex() + 1; }
    const char* ProgressSource() const { return IsThroughProgress() ? "cross_levels" : "unique_levels"; }
    platform::EventArgs KeyTotals() const;  // for the report of the finish; empty if the levels are played
    // For the reports of widgets. A negative amount and null boosters are left out.
    platform::EventArgs WidgetAdditions(const AnalyticsWord& type, int position, int amount,
                                        const char* boosters) const;

protected:
    // A path of the bundle data, and what to report if it is empty.
    struct NeededPath {
        const std::string& Path;
        const char* Message;
    };

    // ---- Hooks ----
    // Reads a balance with ReadBalanceRecord, and rejects it if it breaks a rule of the type.
    virtual StageBalance ReadBalance(const PackageCheck& check, const std::string& path) = 0;
    virtual void OnBalanceApplying(const StageBalance& balance) {}  // what it changes in the record is saved
    virtual void ReportLevelStart(const EventPlayRequest& request) { Report().LevelStart(request); }
    virtual void ReportLevelFinish(const EventPlayRequest& request, const EventLevelResult& result) {
        Report().LevelFinish(request, result);
    }

    // ---- Steps for a type's checks ----
    template <class Record>
    static StageBalance ReadBalanceRecord(const PackageCheck& check, const std::string& path,
                                          std::optional<ExceptionReason> unreadable = ExceptionReason::parse_error) {
        const PackageCheck::RecordMessages messages{.Missing = "balance bytes are null. path: {0}",
                                                    .Unreadable = "cant deserialize. path: {0} e: {1}",
                                                    .UnreadableReason = unreadable};
        return check.ReadRecord<Record>(path, messages)->ToBalance();
    }
    static void NeedNoFaults(const PackageCheck& check, const std::string& path, const std::string& faults);
    static void NeedPaths(const PackageCheck& check, std::initializer_list<NeededPath> paths);  // not empty
    static void NeedCommonPaths(const PackageCheck& check, const StageBundleData& bundle);
    // Loads what the kit registers of a resources package whose paths have passed.
    PackageContent LoadResources(const PackageCheck& check, const std::shared_ptr<StageBundleData>& bundle);
    bool WillBeThroughProgress() const;  // for the cross check

    const StagePackageNames& _names;

private:
    PackageContent CheckBanner(const PackageCheck& check) final;
    PackageContent CheckBalance(const PackageCheck& check, uint8_t segment) final;
    void SetBalance(const StageBalance& balance, bool isFirst);
    void OnUnregistered() override;

    void OnEventLevelStarted(const EventPlayRequest& request) final;
    void OnEventLevelProgress(const EventPlayRequest& request, float progress) final;
    void OnEventLevelCompleted(const EventPlayRequest& request, const EventLevelResult& result) final;
    void OnEventLevelLost(const EventPlayRequest& request, const EventLevelResult& result) override;
    void ClearLevelsProgress(bool) final { Progress().ClearLevelsProgress(); }

    uint32_t& OnboardingValue() final { return Data().Onboarding; }
    EventWallet::Account WalletAccount() final;

    void ShowAvatarThenClose(std::optional<uint32_t> avatarId, Action onClosed);

    std::shared_ptr<StageBannerData> _banner;
    std::shared_ptr<StageBundleData> _bundle;
};

}  // namespace vellicor::events
