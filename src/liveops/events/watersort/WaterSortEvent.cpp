/*
 * Connects one event to the kit: it checks the event's packages, turns main game levels into
 * moves, and supplies the values and texts for reports and screens. CheckResources() and
 * CheckBalance() load into local variables and return functions that store the result, so a
 * package that fails its check changes nothing here. Until a balance has been applied, main levels
 * earn nothing and the rewarded amount is 0.
 */
#include "liveops/events/watersort/WaterSortEvent.h"

#include <fmt/format.h>

#include "core/extensions/TextMask.h"
#include "liveops/events/watersort/WaterSortController.h"
#include "liveops/events/watersort/records/WaterSortValidationHelper.h"

namespace vellicor::watersort {

using events::PackageCheck;
using events::PackageContent;

// The base comes first because ProgressPlace() is asked of it to open the saved record.
WaterSortEvent::WaterSortEvent(WaterSortController& controller, events::MasterConfigEvent config,
                               std::shared_ptr<events::EventMeta> meta)
    : TimedEvent(controller, std::move(config), std::move(meta)), _data(controller, ProgressPlace()) {}

WaterSortController& WaterSortEvent::WaterSort() const {
    // The cast holds because the constructor takes nothing but a WaterSortController and passes it
    // to the base.
    return static_cast<WaterSortController&>(Controller());
}

// A screen or a video may outlast the event, and must not bring its deleted file back.
void WaterSortEvent::SaveProgress() {
    if (!IsTerminated()) _data.Save();
}

// ---- Packages ----

PackageContent WaterSortEvent::CheckBanner(const PackageCheck& check) {
    return WaterSortEventBannerData::Check(check, _banner);
}

PackageContent WaterSortEvent::CheckResources(const PackageCheck& check) {
    auto bundle = check.Load<WaterSortEventBundleData>(WaterSortEventBundleData::AssetName, "Has no BundleData");
    // The function keeps its own share of the bundle, which stays alive until it is run or thrown
    // away. A bundle without the locked popup is still valid; it only can't be shown locked.
    PackageContent content{.CanShowLocked = !bundle->GradualLaunchLockedPopupScriptable.empty(),
                           .Keep = [this, bundle] { _bundle = bundle; }};
    // Each path is checked before the load that uses it, so that a missing one is reported under
    // its own name.
    check.NeedPath(bundle->UiSceneSettingsPath, "Has no UiSceneSettingsPath");
    content.Windows = check.LoadWindows(bundle->UiSceneSettingsPath);
    check.NeedPath(bundle->ThemesPath, "Has no ThemesPath");
    content.Themes = check.LoadThemes(bundle->ThemesPath);
    check.NeedPath(bundle->SoundsPath, "Has no SoundsPath");
    content.Sounds = check.LoadSounds(bundle->SoundsPath);
    // From here on only the presence of a path is checked; nothing is loaded from it yet.
    check.NeedPath(bundle->TutorialsPath, "Has no TutorialsPath");
    check.NeedPath(bundle->RewardsPath, "Has no RewardsPath");
    check.NeedPath(bundle->EventScreenScriptableDataPath, "Has no EventScreenScriptableDataPath");
    check.NeedPath(bundle->EventScreenFlowerScriptableDataPath, "Has no EventScreenFlowerScriptableDataPath");
    check.NeedPath(bundle->WinScreenWidgetPath, "Has no WinScreenWidgetPath");
    check.NeedPath(bundle->WidgetDataPath, "Has no WidgetDataPath");
    check.NeedPath(bundle->PromoWidgetDataPath, "Has no PromoWidgetDataPath");
    check.NeedPath(bundle->WalletWidgetDataPath, "Has no WalletWidgetDataPath");
    check.NeedPath(bundle->MoreMovesPopupContentPath, "Has no MoreMovesPopupContentPath ");
    check.NeedPath(bundle->FinishContentLosePath, "Has no FinishContentLosePath");
    check.NeedPath(bundle->AppIconScriptableDataPath, "Has no AppIconScriptableDataPath");
    return content;
}

PackageContent WaterSortEvent::CheckBalance(const PackageCheck& check, uint8_t segment) {
    const std::string path = SequencePath(segment);
    auto sequence = check.ReadRecord<WaterSortSequenceDataModel>(
        path, {"balance bytes are null. path: {0}", "cant deserialize.path:{0},error:{1}"});
    // The sequence has to pass before its first entry is read below, since front() on an empty
    // list is undefined.
    ValidationFailReason fault = WaterSortValidationHelper::ValidateSequence(sequence.get());
    check.Need(fault == ValidationFailReason::None, fmt::format("path:{}.error:{}", path, EnumName(fault)));

    // Only the first level is read in advance. The later ones are validated by ReadLevel() when
    // their turn comes, and there against the palette size too.
    const std::string levelPath = LevelPath(sequence->Sequence.front().Id);
    auto level = check.ReadRecord<WaterSortLevelDataModel>(
        levelPath, {"firstLevelBytes null. path:{0}", "cant deserialize.path:{0}"});
    fault = WaterSortValidationHelper::ValidateLevel(level.get());
    check.Need(fault == ValidationFailReason::None, fmt::format("path: {}. error: {}", levelPath, EnumName(fault)));
    // The function shares ownership of the sequence, which thus outlives this check. The initial
    // moves are given only when isFirst is true.
    return {.ApplyBalance = [this, sequence](bool isFirst) { _progress.ApplyBalances(sequence, isFirst); }};
}

// Gives up the event's own share only: whoever has copied one of these pointers keeps that asset
// alive.
void WaterSortEvent::OnUnregistered() {
    _banner.reset();
    _bundle.reset();
}

// ---- Moves ----

void WaterSortEvent::OnLevel(const events::MainLevel& level) {
    // A main level can end before the balance is there; it then brings no moves.
    const WaterSortSequenceDataModel* balance = _progress.Sequence();
    if (!balance) return;
    // Only a win pays out. The type lets one other moment through, PreLose, for which the moves
    // are merely estimated.
    if (level.Moment == events::LevelMoment::Won) {
        Wallet().Earn(balance->MovesPerFinish, level.Result.Income, level.Mode);
    } else {
        Wallet().Estimate(balance->MovesPerFinish, level.Result.Income);
    }
}

uint32_t WaterSortEvent::RewardedAmount() const {
    return _progress.Sequence() ? _progress.Sequence()->MovesForRewarded : 0;
}

// The spent total runs on through the event, while CurrencySpent starts again at 0 after each
// completed level.
events::EventWallet::Account WaterSortEvent::WalletAccount() {
    return {_data->Currency, _data->CurrencyEarnedTotal, &_data->CurrencySpentTotal};
}

// ---- Reports and texts ----

void WaterSortEvent::ReportIncome(uint32_t value, const events::IncomeSource& source) {
    Analytics().CurrencyGot(value, source);
}

// The index goes up by one with each completed level, so it doubles as the number of levels
// finished: after the third level it is 3. Kinds of report other than these two get nothing extra.
platform::EventArgs WaterSortEvent::Additions(events::ReportKind report) const {
    if (report == events::ReportKind::Banner) return {{"mode", std::string(BannerMode())}};
    if (report != events::ReportKind::Finish) return {};
    return {{"currency_earned_total", _data->CurrencyEarnedTotal},
            {"currency_spent_total", _data->CurrencySpentTotal},
            {"currency_left_total", _data->Currency},
            {"levels_finished_total", _data->CurrentSequenceIndex}};
}

// Asks for the mask unfixed because both callers run Fix() over the finished text. Fixing it here
// as well would treat this part twice.
std::string WaterSortEvent::ProgressText(uint32_t current, uint32_t goal) {
    return FillMask(Texts().Own("progress_mask", {.Fix = false, .General = true}), current, goal);
}

std::string WaterSortEvent::GetStageProgressBarText(uint32_t currentStage, uint32_t goalStage) {
    return Texts().Fix(Texts().Own("stage", {.Fix = false, .General = true}) + " " +
                       ProgressText(currentStage, goalStage));
}

std::string WaterSortEvent::GetWaterCanProgressBarText(uint32_t currentLevel, uint32_t goalLevel) {
    return Texts().Fix(ProgressText(currentLevel, goalLevel));
}

}  // namespace vellicor::watersort
