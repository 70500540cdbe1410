/*
 * Runs one leaderboard event from the check of its packages to the payment of keys for levels. The
 * checks accept resources and a balance that fit the configuration; TryLaunch() then opens the
 * event in two steps, first the banner and later the full UI. While it runs, OnLevel() turns the
 * moments of a main level into payments, onboarding steps and reports. Progress, wallet and
 * backend do the work behind this, on the record held in _data. Dates are judged by the server's
 * clock, so the server time is requested at initialization.
 */
#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsEvent.h"

#include "engine/Log.h"
#include "liveops/events/kit/EventBannersProvider.h"
#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsController.h"
#include "liveops/events/postcardleaderboards/backend/PostcardsLeaderboardsStartConditionDate.h"
#include "liveops/events/postcardleaderboards/records/PostcardsLeaderboardsBalance.h"

namespace vellicor::postcardleaderboards {

using events::OnboardingTrigger;
using events::PackageCheck;
using events::StageLevelResult;

namespace {

// The last two entries are fault messages, not paths.
const events::StagePackageNames LeaderboardsPackageNames{
    .BannerData = "PostcardsLeaderboardsEventBannerData.asset",
    .BundleData = "PostcardsLeaderboardsEventBundleData.asset",
    .Balance = PostcardsLeaderboardsEventBalanceData::DefaultBalancePath,
    .NoTextsPath = "bannerDataLocalizationsPath is null or empty",
    .NoThemesPath = "bannerDataThemesPath is null or empty"};

}  // namespace

// The progress controller is given a part of the record inside _data, so _data has to be declared
// ahead of _progress in the class.
PostcardsLeaderboardsEvent::PostcardsLeaderboardsEvent(PostcardsLeaderboardsController& controller,
                                                       events::MasterConfigEvent config,
                                                       std::shared_ptr<events::EventMeta> meta)
    : StageEvent(controller, std::move(config), std::move(meta), LeaderboardsPackageNames),
      _data(controller, ProgressPlace()),
      _progress(std::make_unique<PostcardsLeaderboardsEventProgressController>(*this, _data->ProgressData)),
      _backend(std::make_shared<PostcardsLeaderboardsEventBackendController>(*this)) {}

PostcardsLeaderboardsController& PostcardsLeaderboardsEvent::Type() const {
    // The constructor accepts no other kind of controller, which is what makes this unchecked cast
    // valid.
    return static_cast<PostcardsLeaderboardsController&>(Controller());
}

const PostcardsLeaderboardsSettingsScriptable& PostcardsLeaderboardsEvent::Settings() const {
    return Type().Settings();
}

// ---- Packages ----

events::PackageContent PostcardsLeaderboardsEvent::CheckResources(const PackageCheck& check) {
    const auto bundle = check.Load<PostcardsLeaderboardsEventBundleData>(_names.BundleData, "Has no BundleData");
    NeedCommonPaths(check, *bundle);
    // These two paths are required of this type in addition to the common ones, and each has its
    // own message for when it is missing.
    NeedPaths(check, {{bundle->WidgetSettingsPath, "Has no WidgetSettings path"},
                      {bundle->LeaderboardScreenSettingsPath, "Has no LeaderboardScreenSettings path"}});
    check.NeedExisting({bundle->UiSceneSettingsPath, bundle->ThemesPath, bundle->SoundsPath, bundle->TutorialsPath,
                        bundle->RewardsPath, bundle->FinishContentLosePath, bundle->FinishContentWinPath,
                        bundle->PostcardsPath, bundle->EventScreenSettingsPath, bundle->WidgetSettingsPath,
                        bundle->LeaderboardScreenSettingsPath});
    return LoadResources(check, bundle);
}

// A balance that doesn't fit the configuration's awards is refused without a report, and no other is tried.
events::PackageContent PostcardsLeaderboardsEvent::CheckLevels(const PackageCheck& check) {
    events::PackageContent content = StageEvent::CheckLevels(check);
    // Compares with the count that ReadBalance() left behind, so the base check has to run first.
    // A configuration with 5 awards refuses a balance with 4, as it would one with 6.
    if (_awardsOfCheckedBalance != Config().Awards.size()) throw PackageCheck::Rejected();
    return content;
}

events::StageBalance PostcardsLeaderboardsEvent::ReadBalance(const PackageCheck& check, const std::string& path) {
    events::StageBalance balance = ReadBalanceRecord<PostcardsLeaderboardsEventBalanceData>(check, path, std::nullopt);
    NeedNoFaults(check, path, BalanceFaults(balance));
    // Noted only after the fault check has passed, for CheckLevels() to compare with the
    // configuration.
    _awardsOfCheckedBalance = balance.Awards.size();
    return balance;
}

// Only an event whose levels are bought needs the wallet, its popup and their tutorial.
void PostcardsLeaderboardsEvent::CheckTogether(const PackageCheck& resources, const PackageCheck&) {
    if (!WillBeThroughProgress()) return;
    // Whether levels are bought is not known to CheckResources(), which therefore doesn't ask for
    // these paths. The bundle is loaded again here to look at them.
    const auto bundle = resources.Load<PostcardsLeaderboardsEventBundleData>(_names.BundleData, "Has no BundleData");
    NeedPaths(resources, {{bundle->WalletWidgetDataPath, "Has no WalletWidgetDataPath"},
                          {bundle->GetMorePopupDataPath, "Has no GetMorePopupDataPath"},
                          {bundle->TutorialsPathThroughProgress, "Has no TutorialsPathThroughProgress"}});
    resources.NeedExisting(
        {bundle->WalletWidgetDataPath, bundle->GetMorePopupDataPath, bundle->TutorialsPathThroughProgress});
}

// ---- Its life ----

void PostcardsLeaderboardsEvent::Initialize() {
    // Holds a reference to the event itself, so that it outlives these calls even if one of them
    // makes its owner drop it.
    const auto held = Shared(this);
    StageEvent::Initialize();
    // The date conditions from MakeConditions() depend on this time, so an event with a start date
    // can't rely on them until the server has answered.
    Type().BackendController().ServerTime().DoTimeStampRequest();
}

// All players of a race start together, so its dates go by the server's clock.
events::StartConditionList PostcardsLeaderboardsEvent::MakeConditions() const {
    using enum events::EventConditionType;
    // Splits the configured conditions in two: dates get this type's own class with the server's
    // clock, and the rest are collected for the shared factory and appended after them.
    events::StartConditionList conditions;
    events::EventConditions others;
    for (const auto& [key, value] : Config().Meta->StartConditions) {
        const auto kind = static_cast<events::EventConditionType>(key);
        if (kind == DateLocal || kind == DateUtc) {
            conditions.push_back(std::make_shared<PostcardsLeaderboardsStartConditionDate>(
                Type().BackendController().ServerTime(), value, kind == DateLocal));
        } else {
            others[key] = value;
        }
    }
    std::ranges::copy(Type().Core().StartConditions->GetConditions(others, true), std::back_inserter(conditions));
    return conditions;
}

// The event starts as soon as its banner can show. Only its texts may still be missing then.
void PostcardsLeaderboardsEvent::TryLaunch() {
    // May be called again as packages arrive. With the texts still missing, the first pass shows
    // the banner and reports the wait; a later pass, with everything registered, shows the banner
    // again and opens the full UI. If nothing is missing at first, one pass does both and shows
    // the banner once.
    events::EventLifecycle& life = Lifecycle();
    if (IsTerminated() || !Packages().IsRegistered(events::EventPackageType::Banner)) return;
    if (!Packages().IsAllCrossValid()) return;
    const auto held = Shared(this);
    // Read before AllowBanner() changes the answer, because the second half needs to know whether
    // the banner was shown in an earlier pass.
    const bool hadBanner = life.IsBannerAllowed();
    if (!hadBanner) {
        life.AllowBanner();
        if (life.Activate()) EventStateChanged();
        ShowBanner();
    }
    // Checked anew, since activating the event or showing its banner may have ended it. Once the
    // full UI is open, further calls stop here.
    if (IsTerminated() || life.IsFullUiAllowed()) return;
    if (!Packages().IsAllRegistered()) return life.ReportWait();

    if (hadBanner) ShowBanner();
    life.AllowFullUi();
    life.ReportState();
    _backend->RequestTournamentInfoOnEventLaunch();
    life.WatchCompletion();
    // The event may turn out to be over, or be terminated, during the calls above, so both are
    // asked last.
    if (IsFinished() && !IsTerminated()) Controller().Screens().OfferPopups();
}

void PostcardsLeaderboardsEvent::ShowBanner() {
    Lifecycle().AnnounceLaunch();
    Controller().Banners().RequestShowBanner(*this);
}

void PostcardsLeaderboardsEvent::OnBannerShown() {
    // Cleared before the base class handles the banner, so that its code already sees the new
    // value.
    if (IsFinished()) Progress().IsLastChance = false;
    StageEvent::OnBannerShown();
}

// ---- Keys ----

events::EventLevelMode PostcardsLeaderboardsEvent::AnyLevelMode() const {
    return IsEventUniversal() ? events::EventLevelMode::Universal : events::EventLevelMode::Any;
}

void PostcardsLeaderboardsEvent::OnLevel(const events::MainLevel& level) {
    using enum events::LevelMoment;
    if (level.Moment == Started) {
        Onboarding().On(OnboardingTrigger::StartLevel);
        Analytics().AnyLevelStart(level);
    } else if (level.Moment == Won) {
        // The payment comes before the onboarding step and the level report, so its income is
        // handled ahead of both.
        PayFor(level, StageLevelResult::Win);
        Onboarding().On(OnboardingTrigger::CompleteLevel);
        Analytics().AnyLevelFinish(level);
    } else if (level.Moment == Lost) {
        // A draw counts as lost but is looked up as a tie, so the balance can pay a different
        // amount for it. The report is that of a lost level either way.
        PayFor(level, level.Result.IsDraw ? StageLevelResult::Tie : StageLevelResult::Lose);
        Analytics().AnyLevelLose(level);
    } else {
        // The remaining moments pay nothing. The last income is cleared, and the wallet is told
        // what a win would bring, if the balance has a payment for one.
        Wallet().ForgetLastIncome();
        const auto* atStake = PaymentFor(level, StageLevelResult::Win);
        if (atStake) Wallet().Estimate(static_cast<float>(atStake->Value), level.Result.Income);
    }
}

const events::StagePayment* PostcardsLeaderboardsEvent::PaymentFor(const events::MainLevel& level,
                                                                   StageLevelResult result) const {
    return events::FindPayment(Progress().Balance().Payments, level.Mode, level.Difficulty, result);
}

// Clears the last income even when nothing is paid, so that an earlier level's keys aren't taken
// for this one's.
void PostcardsLeaderboardsEvent::PayFor(const events::MainLevel& level, StageLevelResult result) {
    Wallet().ForgetLastIncome();
    const events::StagePayment* payment = PaymentFor(level, result);
    if (!payment) return;
    // ReportIncome() has no parameter for the level's result, so it is passed through this field
    // while the wallet earns. It must be reset afterwards, or later income from another source
    // would be reported with this result.
    _resultBeingPaid = result;
    Contain([&] { Wallet().Earn(static_cast<float>(payment->Value), level.Result.Income, level.Mode); });
    _resultBeingPaid = StageLevelResult::None;
}

void PostcardsLeaderboardsEvent::ReportIncome(uint32_t value, const events::IncomeSource& source) {
    Analytics().CurrencyGot(value, source, _resultBeingPaid);
}

}  // namespace vellicor::postcardleaderboards
