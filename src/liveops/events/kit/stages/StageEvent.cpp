/*
 * Gives stage events their shared behaviour: checking packages, applying the balance, starting
 * levels and showing the rewards of a step. The package checks return actions that store the
 * banner, bundle or balance later, so a package that is only being checked replaces nothing in
 * use. Level results are reported first and then passed to the progress. It holds a finished step
 * as unwatched until ShowStepRewardsPopup takes it, and GetNextLevels offers nothing while such a
 * step has an award.
 */
#include "liveops/events/kit/stages/StageEvent.h"

#include <fmt/format.h>

#include "engine/assets/Template.h"
#include "liveops/events/core/IntegrationInterfaces.h"
#include "liveops/events/kit/EventLevelsProvider.h"
#include "liveops/events/kit/TimedController.h"

namespace vellicor::events {

StageEvent::StageEvent(TimedController& controller, MasterConfigEvent config, std::shared_ptr<EventMeta> meta,
                       const StagePackageNames& names)
    : TimedEvent(controller, std::move(config), std::move(meta)), _names(names) {}

std::shared_ptr<Sprite> StageEvent::GetCustomAward(uint32_t stage) const {
    using Postcards = PostcardEventPostcardSpritesScriptable;
    const auto postcards = _bundle ? Load<Postcards>(EventPackageType::Resources, _bundle->PostcardsPath) : nullptr;
    if (!postcards) return nullptr;
    // Compared as 64-bit numbers: Quality is signed and the stage is not, so a stage of 4294967295
    // would otherwise match a quality of -1.
    const auto found = std::ranges::find(postcards->AwardsSprites, int64_t{stage}, &Postcards::QualityAward::Quality);
    return found == postcards->AwardsSprites.end() ? nullptr : found->Sprite;
}

uint32_t StageEvent::GetAvatarId(uint32_t value) const {
    const auto found = std::ranges::find(Config().Avatars, value, &MasterConfigEventAvatar::Value);
    // An id of 0 means that no avatar has this value; among duplicates the first one counts.
    return found == Config().Avatars.end() ? 0 : found->AvatarId;
}

EventWallet::Account StageEvent::WalletAccount() {
    return {Progress().Data().Currency, Progress().Data().CurrencyEarnedTotal};
}

// ---- Reports ----

platform::EventArgs StageEvent::KeyTotals() const {
    if (!IsThroughProgress()) return {};
    return {{"currency_earned_total", Wallet().EarnedTotal()},
            {"currency_left_total", Wallet().Balance()},
            {"currency_spent_total", Wallet().SpentTotal()}};
}

platform::EventArgs StageEvent::WidgetAdditions(const AnalyticsWord& type, int position, int amount,
                                                const char* boosters) const {
    platform::EventArgs args = {
        {"position", std::to_string(position)},
        {"progress", IsComplete() ? Progress().LevelsTotal() : Progress().CurrentLevelIndexGlobal()},
        {"segment_id", Segment()},
        {"stage", Progress().CurrentStageIndex()},
        {"state", EnumName(Meta().GeneralState)},
        {"type", type.Text},
        {"lo_progress_source", std::string(ProgressSource())}};
    // A negative amount means there is no value to send, while 0 is sent. Likewise null boosters
    // are left out, but an empty text is sent.
    if (amount >= 0) args.emplace_back("value", amount);
    if (boosters) args.emplace_back("boosters", std::string(boosters));
    if (IsThroughProgress()) args.emplace_back("currency_count", Wallet().Balance());
    return args;
}

// ---- Packages ----

PackageContent StageEvent::CheckBanner(const PackageCheck& check) {
    auto banner = check.Load<StageBannerData>(_names.BannerData, "Has no BannerData");
    // The path is tested apart from the asset, so the message tells a missing path from a path
    // that leads nowhere.
    check.NeedPath(banner->GetBannerPath(), "Has no BannerView path");
    check.Load<Template>(banner->GetBannerPath(), "Has no BannerView");
    // The banner is loaded now but becomes the event's own only when Keep runs.
    PackageContent content{.Keep = [this, banner] { _banner = banner; }};
    check.NeedPath(banner->LocalizationsPath, _names.NoTextsPath);
    content.Texts = check.LoadTexts(banner->LocalizationsPath);
    check.NeedPath(banner->ThemesPath, _names.NoThemesPath);
    content.Themes = check.LoadThemes(banner->ThemesPath);
    return content;
}

void StageEvent::NeedPaths(const PackageCheck& check, std::initializer_list<NeededPath> paths) {
    for (const NeededPath& needed : paths) check.NeedPath(needed.Path, needed.Message);
}

// Paths that only some events need, such as those of the wallet widget or the "get more" popup,
// aren't demanded here.
void StageEvent::NeedCommonPaths(const PackageCheck& check, const StageBundleData& bundle) {
    NeedPaths(check, {{bundle.UiSceneSettingsPath, "Has no UiSceneSettingsPath"},
                      {bundle.ThemesPath, "Has no ThemesPath"},
                      {bundle.SoundsPath, "Has no SoundsPath"},
                      {bundle.TutorialsPath, "Has no TutorialsPath"},
                      {bundle.EventScreenSettingsPath, "Has no EventScreenPath"},
                      {bundle.RewardsPath, "Has no RewardsPath"},
                      {bundle.FinishContentLosePath, "Has no FinishContentLosePath"},
                      {bundle.FinishContentWinPath, "Has no FinishContentWinPath"},
                      {bundle.PostcardsPath, "Has no postcards path"}});
}

PackageContent StageEvent::LoadResources(const PackageCheck& check, const std::shared_ptr<StageBundleData>& bundle) {
    PackageContent content{.Keep = [this, bundle] { _bundle = bundle; }};
    // Only windows, themes and sounds are loaded with the package. Other assets remain paths in
    // the bundle until needed, as the postcards do in GetCustomAward.
    content.Windows = check.LoadWindows(bundle->UiSceneSettingsPath);
    content.Themes = check.LoadThemes(bundle->ThemesPath);
    content.Sounds = check.LoadSounds(bundle->SoundsPath);
    return content;
}

void StageEvent::NeedNoFaults(const PackageCheck& check, const std::string& path, const std::string& faults) {
    // No faults means the check passes; otherwise the message joins the place and the reason, as
    // in "path: stages. error: awards-list-is-null-or-empty".
    check.Need(faults.empty(), fmt::format("path: {}. error: {}", path, faults));
}

PackageContent StageEvent::CheckBalance(const PackageCheck& check, uint8_t segment) {
    // The balance is read during the check and travels inside the action, so applying it later
    // needs no package.
    return {.ApplyBalance = [this, balance = ReadBalance(check, _names.GetBalancePath(segment))](bool isFirst) {
        // Once the banner has been shown, a balance no longer counts as the first, which keeps the
        // player from getting the initial keys again.
        SetBalance(balance, isFirst && !HasFlag(EventFlag::BannerShown));
    }};
}

void StageEvent::SetBalance(const StageBalance& balance, bool isFirst) {
    OnBalanceApplying(balance);
    // Only the first balance sets the mode. A later one can change the numbers of an event in
    // progress, but not how it is played.
    if (isFirst) Data().LevelsMode = balance.Meta.LevelsMode;
    Progress().ApplyBalance(balance);
    if (!isFirst) return;
    if (IsThroughProgress() && balance.Meta.InitialKeysValue > 0) {
        Wallet().AddInitial(balance.Meta.InitialKeysValue, {"initial"});
    }
    SaveProgress();
}

bool StageEvent::WillBeThroughProgress() const {
    // An active event goes by its stored mode; before that the mode is still open, and the balance
    // tells what it will be.
    return IsActive() ? IsThroughProgress() : Progress().Balance().Meta.LevelsMode == ThroughProgressMode;
}

void StageEvent::OnUnregistered() {
    _banner.reset();
    // Without the bundle, GetCustomAward returns null instead of loading from an unregistered
    // package.
    _bundle.reset();
}

// ---- Levels of its own ----

void StageEvent::RequestStartLevel(uint32_t globalIndex, uint32_t stageIndex, uint32_t localIndex,
                                   const Area& playButton) {
    EventPlayRequest request = Progress().GetPlayRequest(globalIndex, stageIndex, localIndex);
    request.PlayButton = playButton;
    Controller().Levels().RequestLevel(*this, std::move(request));
}

NextLevels StageEvent::GetNextLevels(uint32_t limit) {
    using enum NextLevelRequestStatus;
    if (IsFinished()) return {EventFinished};
    // The player has to see the award before going on, so no levels are handed out even if some
    // are left.
    if (Progress().Unwatched().Award) return {StageComplete};
    std::vector<EventPlayRequest> levels = Progress().GetNextLevels(limit);
    for (EventPlayRequest& level : levels) {
        // The progress supplies the levels, and the event adds its own identity, which the reports
        // rely on.
        level.EventType = Info().Id;
        level.EventId = EventId();
        level.EventAnalyticsId = Report().Meta().AnalyticsId;
        level.Segment = Segment();
    }
    // No levels left is answered as a complete stage, not as an error.
    return {levels.empty() ? StageComplete : Success, levels};
}

void StageEvent::OnEventLevelStarted(const EventPlayRequest& request) {
    ReportLevelStart(request);
    Onboarding().On(OnboardingTrigger::StartLevel);
}

void StageEvent::OnEventLevelProgress(const EventPlayRequest& request, float progress) {
    Progress().LevelProgressChanged(request, progress);
}

void StageEvent::OnEventLevelCompleted(const EventPlayRequest& request, const EventLevelResult& result) {
    // Reported before the progress moves on, so whatever the report reads from it still describes
    // the moment of play.
    ReportLevelFinish(request, result);
    Onboarding().On(OnboardingTrigger::CompleteLevel);
    Progress().LevelCompleted(request, {.TimeSec = result.TimeSec});
}

void StageEvent::OnEventLevelLost(const EventPlayRequest& request, const EventLevelResult& result) {
    Report().LevelLose(request, result);
    Progress().LevelFailed(request);
}

// ---- The rewards of a step ----

void StageEvent::ShowStepRewardsPopup(Action onClosed) {
    // A copy, because ApplyWatchedStep below may clear the step while the popups still need it.
    const UnwatchedStep step = Progress().Unwatched();
    const uint32_t stagesDone = IsComplete() ? Progress().StageCount() : Progress().CurrentStageIndex();
    // The stage just finished is the one before the current: with current stage 2 it is 1, and
    // with all 5 stages complete it is 4. The lower limit of 1 keeps stage 0 from wrapping below
    // zero.
    StepRewards shown{.AwardId = step.Award, .Stage = std::max(stagesDone, 1u) - 1, .Rewards = step.Rewards};
    // Removes rewards from what is shown only; the step itself keeps them.
    std::erase_if(shown.Rewards, [this](const EventsReward& reward) {
        return !Controller().Core().Rewards->CanShowReward(reward.RewardType);
    });
    // Done before a popup opens, so the step counts as watched whether or not the popup can be
    // shown or is ever closed.
    Progress().ApplyWatchedStep();

    const Action goOn = [self = Shared(this), avatarId = step.Avatar, onClosed = std::move(onClosed)] {
        self->ShowAvatarThenClose(avatarId, onClosed);
    };
    auto* screens = dynamic_cast<IStageScreens*>(&Controller().Screens());
    const bool hasPopup = screens && (shown.AwardId || !shown.Rewards.empty());
    // An open popup runs goOn when it closes. With nothing to show, no stage screens or a failed
    // opening it runs at once, so the avatar and onClosed still get their turn.
    if (!hasPopup || !screens->OpenStepRewardPopup(*this, shown, {.Placement = "ge_screen", .OnClosed = goOn})) goOn();
}

void StageEvent::ShowAvatarThenClose(std::optional<uint32_t> avatarId, Action onClosed) {
    const Action close = [self = Shared(this), onClosed = std::move(onClosed)] {
        // Completion is announced after the last popup, so it can't cut in on the rewards.
        if (self->IsComplete()) self->Progress().CompleteCall();
        Call(onClosed);
    };
    // Without an avatar id the screens stay null, and the test below stops before it reads the id.
    auto* screens = avatarId && IsAvatars() ? dynamic_cast<IStageScreens*>(&Controller().Screens()) : nullptr;
    if (!screens || !screens->OpenAvatarRewardPopup(*this, *avatarId, {.Placement = "ge_screen", .OnClosed = close})) {
        close();
    }
}

}  // namespace vellicor::events
