#include "liveops/events/postcard/PostcardEvent.h"

#include "liveops/events/postcard/PostcardBalanceCheck.h"
#include "liveops/events/postcard/PostcardController.h"

namespace vellicor::postcard {

using events::OnboardingTrigger;
using events::PackageCheck;
using events::ReportKind;

namespace {

const events::StagePackageNames PostcardPackageNames{.BannerData = "PostcardEventBannerData.asset",
                                                     .BundleData = "PostcardEventBundleData.asset",
                                                     .Balance = "postcard_balance"};

// Returns the path of the promo popup's content, or nothing if the event has no such popup.
std::optional<std::string> NeedPromoPath(const PackageCheck& check, const PostcardEventBundleData& bundle) {
    using enum PostcardPromoPopupType;
    if (bundle.PromoPopupType == Default || bundle.PromoPopupType == DefaultWithCloseButton) {
        check.NeedPath(bundle.PromoContentPath, "Has no PromoContentPath");
        return bundle.PromoContentPath;
    }
    if (bundle.PromoPopupType == WithGradient || bundle.PromoPopupType == WithGradientAndCloseButton) {
        check.NeedPath(bundle.PromoWithGradientContentPath, "Has no PromoWithGradientContentPath");
        return bundle.PromoWithGradientContentPath;
    }
    return {};
}

}  // namespace

PostcardEvent::PostcardEvent(PostcardController& controller, events::MasterConfigEvent config,
                             std::shared_ptr<events::EventMeta> meta)
    : StageEvent(controller, std::move(config), std::move(meta), PostcardPackageNames),
      _data(controller, ProgressPlace()),
      _progress(std::make_unique<PostcardEventProgressController>(*this, _data->ProgressData)) {}

PostcardController& PostcardEvent::Postcards() const {
    return static_cast<PostcardController&>(Controller());
}

const PostcardSettingsScriptable& PostcardEvent::Settings() const {
    return Postcards().Settings();
}

bool PostcardEvent::IsAvatars() const {
    return Postcards().IsAvatars() && !Config().Avatars.empty() && !Progress().Balance().Avatars.empty();
}

// ---- Packages ----

events::PackageContent PostcardEvent::CheckResources(const PackageCheck& check) {
    const auto bundle = check.Load<PostcardEventBundleData>(_names.BundleData, "Has no BundleData");
    NeedCommonPaths(check, *bundle);
    check.NeedPath(bundle->WinScreenPromoWidgetScriptablePath, "Has no WinScreenPromoWidgetScriptablePath");
    std::vector<std::string> paths = {bundle->UiSceneSettingsPath,
                                      bundle->ThemesPath,
                                      bundle->SoundsPath,
                                      bundle->TutorialsPath,
                                      bundle->RewardsPath,
                                      bundle->FinishContentLosePath,
                                      bundle->PostcardsPath,
                                      bundle->EventScreenSettingsPath,
                                      bundle->WinScreenPromoWidgetScriptablePath,
                                      bundle->FinishContentWinPath};
    if (const auto promo = NeedPromoPath(check, *bundle)) paths.push_back(*promo);
    check.NeedExisting(paths);

    events::PackageContent content = LoadResources(check, bundle);
    content.CanShowLocked = !bundle->GradualLaunchLockedPopupContent.empty() &&
                            !bundle->GradualLaunchLockedPopupBackgroundSettingsPath.empty();
    return content;
}

events::StageBalance PostcardEvent::ReadBalance(const PackageCheck& check, const std::string& path) {
    events::StageBalance balance = ReadBalanceRecord<PostcardEventBalanceData>(check, path);
    NeedNoFaults(check, path, BalanceFaults(balance));
    const bool changesStages = IsActive() && _data->StagesCount != 0 && _data->StagesCount != balance.Stages.size();
    NeedNoFaults(check, path, changesStages ? "wrong-stages-count" : "");
    return balance;
}

std::optional<events::StageBalance> PostcardEvent::TryReadAndValidateBalances(uint8_t segment) {
    const PackageCheck check(*this, events::EventPackageType::Levels);
    std::optional<events::StageBalance> balance;
    check.Passes([&] { balance = ReadBalance(check, _names.GetBalancePath(segment)); });
    return balance;
}

// Only an event whose levels are bought needs the wallet and its popup.
void PostcardEvent::CheckTogether(const PackageCheck& resources, const PackageCheck&) {
    if (!WillBeThroughProgress()) return;
    const auto bundle = resources.Load<PostcardEventBundleData>(_names.BundleData, "Has no BundleData");
    NeedPaths(resources, {{bundle->WalletWidgetDataPath, "Has no WalletWidgetDataPath"},
                          {bundle->GetMorePopupDataPath, "Has no GetMorePopupDataPath"},
                          {bundle->WinScreenWidgetBasePath, "Has no WinScreenWidgetBasePath"},
                          {bundle->WinScreenWidgetContentPath, "Has no WinScreenWidgetContentPath"}});
    resources.NeedExisting({bundle->WalletWidgetDataPath, bundle->GetMorePopupDataPath, bundle->WinScreenWidgetBasePath,
                            bundle->WinScreenWidgetContentPath});
}

void PostcardEvent::OnBalanceApplying(const events::StageBalance& balance) {
    const auto count = static_cast<uint32_t>(balance.Stages.size());
    if (std::exchange(_data->StagesCount, count) != count) SaveProgress();
}

// The gate is asked before the screens are allowed, so it locks even an event that has no locked popup.
void PostcardEvent::TryLaunch() {
    events::EventLifecycle& life = Lifecycle();
    if (IsTerminated() || Timed().Ledger().Find(events::EventLedger::List::Finished, EventId())) return;
    if (!Packages().IsAllRegistered()) return life.ReportWait();
    if (life.IsFullUiAllowed()) return;

    const auto held = Shared(this);
    life.AllowBanner();
    if (life.Activate()) EventStateChanged();
    life.AnnounceLaunch();
    life.CheckGradual();
    life.AllowFullUi();
    life.ReportState();
    life.WatchCompletion();
    life.OfferBanner();
}

// ---- Keys ----

void PostcardEvent::OnLevel(const events::MainLevel& level) {
    if (level.Moment == events::LevelMoment::Started) {
        Wallet().ForgetLastIncome();
        Onboarding().On(OnboardingTrigger::StartLevel);
        return Analytics().AnyLevelStart(level);
    }
    if (const auto* payment = events::FindPayment(Progress().Balance().Payments, level.Mode, level.Difficulty)) {
        Wallet().Earn(static_cast<float>(payment->Value), level.Result.Income, level.Mode);
    }
    Onboarding().On(OnboardingTrigger::CompleteLevel);
    Analytics().AnyLevelFinish(level);
}

// ---- Reports ----

platform::EventArgs PostcardEvent::Additions(ReportKind report) const {
    platform::EventArgs args = {{"mode", std::string(Gradual().IsLocked() ? "locked" : "active")},
                                {"lo_progress_source", std::string(ProgressSource())}};
    if (report == ReportKind::Finish) std::ranges::copy(KeyTotals(), std::back_inserter(args));
    return args;
}

void PostcardEvent::ReportIncome(uint32_t value, const events::IncomeSource& source) {
    Analytics().CurrencyGot(value, source);
}

void PostcardEvent::ReportLevelStart(const events::EventPlayRequest& request) {
    platform::EventArgs args = Additions(ReportKind::Level);
    args.emplace_back("loc", Progress().GetLevelAnalyticsLoc(request.LevelId));
    Report().LevelStart(request, args);
}

void PostcardEvent::ReportLevelFinish(const events::EventPlayRequest& request, const events::EventLevelResult& result) {
    platform::EventArgs args = Additions(ReportKind::Level);
    args.emplace(args.begin(), "loc", Progress().GetLevelAnalyticsLoc(request.LevelId));
    Report().LevelFinish(request, result, args);
}

}  // namespace vellicor::postcard
