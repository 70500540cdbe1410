/*
 * Checks the packages of a team goal event before it uses them, and turns the animal's clips into
 * files. The checks for resources and balance gather what they need and return it with a callback
 * that stores it, so a package that fails halfway leaves the event as it was. Once the resources
 * are registered, the clips are written, and GetClipFile writes them again if they are no longer
 * valid. Unregistering drops the banner and the bundle, after which the clip settings cannot be
 * loaded.
 */
#include <fmt/format.h>

#include "liveops/events/teamgoal/TeamGoalEvent.h"
#include "liveops/events/teamgoal/TeamGoalVideoFiles.h"
#include "liveops/events/teamgoal/TeamGoalVideoSettings.h"
#include "liveops/events/teamgoal/records/TeamGoalRecords.h"
#include "liveops/events/teamgoal/records/TeamGoalValidationHelper.h"

// What the packages of a team goal event must hold, and the files that its animal's clips become.
namespace vellicor::teamgoal {

using events::EventPackageType;
using events::PackageCheck;
using events::PackageContent;

namespace {

constexpr const char* UnreadableRecord = "cant deserialize.path:{0},error:{1}";

// Reads a record and passes it to the validator for its type. A fault rejects the package with a
// message that holds the path and the name of the fault. The kind only serves the message about
// missing bytes.
template <class Record>
std::shared_ptr<Record> ReadValidRecord(const PackageCheck& check, const std::string& path, const std::string& kind,
                                        ValidationFailReason (*validate)(const Record*)) {
    auto record = check.ReadRecord<Record>(path, {kind + " bytes are null. path: {0}", UnreadableRecord});
    const ValidationFailReason fault = validate(record.get());
    check.Need(fault == ValidationFailReason::None, fmt::format("path:{}.error:{}", path, EnumName(fault)));
    return record;
}

}  // namespace

PackageContent TeamGoalEvent::CheckBanner(const PackageCheck& check) {
    return TeamGoalEventBannerData::Check(check, _banner);
}

PackageContent TeamGoalEvent::CheckResources(const PackageCheck& check) {
    // The bundle is used right away, so this relies on Load to reject a package that lacks it.
    auto bundle = check.Load<TeamGoalEventBundleData>(TeamGoalEventBundleData::AssetName, "Has no BundleData");
    // Hands the path back once it is checked, so that the check can wrap the argument of a load.
    // The calls further down drop the result and want only the check.
    const auto needed = [&](const std::string& path, const std::string& name) {
        check.NeedPath(path, "Has no " + name);
        return path;
    };
    PackageContent found;
    found.Windows = check.LoadWindows(needed(bundle->UiSceneSettingsPath, "UiSceneSettingsPath"));
    found.Themes = check.LoadThemes(needed(bundle->ThemesPath, "ThemesPath"));
    found.Sounds = check.LoadSounds(needed(bundle->SoundsPath, "SoundsPath"));
    // From here on the assets are not loaded, only their paths are checked. A missing path is thus
    // found when the package arrives and not when a player opens the part that needs it.
    needed(bundle->TutorialsPath, "TutorialsPath");
    needed(bundle->RewardsPath, "RewardsPath");
    needed(bundle->EventScreenScriptableDataPath, "EventScreenScriptableDataPath");
    needed(bundle->AnimalVideoScriptableDataPath, "AnimalVideoScriptableDataPath");
    needed(bundle->WinScreenWidgetPath, "WinScreenWidgetPath");
    needed(bundle->WidgetDataPath, "WidgetDataPath");
    needed(bundle->WalletWidgetDataPath, "WalletWidgetDataPath");
    needed(bundle->WalletWidgetPath, "WalletWidgetPath");
    needed(bundle->PromoWidgetPath, "PromoWidgetPath");
    needed(bundle->FinishContentLosePath, "FinishContentLosePath");
    needed(bundle->MoreCurrencyPopupScriptableDataPath, "MoreCurrencyPopupContentPath");
    needed(bundle->AppIconScriptableDataPath, "AppIconScriptableDataPath");
    // These two paths are optional. If either is empty, the package still passes, but the locked
    // popup cannot be shown.
    found.CanShowLocked = !bundle->GradualLaunchLockedPopupContent.empty() &&
                          !bundle->GradualLaunchLockedPopupBackgroundSettingsPath.empty();
    // The lambda shares ownership of the bundle, so it lives on after this method returns. The
    // member is replaced only when Keep is called.
    found.Keep = [this, bundle] { _bundle = bundle; };
    return found;
}

PackageContent TeamGoalEvent::CheckBalance(const PackageCheck& check, uint8_t segment) {
    using namespace TeamGoalValidationHelper;
    const auto description = check.ReadRecord<TeamGoalEventArchiveDescriptionDataModel>(
        DescriptionPath, {"descr bytes are null. path: {0}", UnreadableRecord});
    // An empty list is rejected with a reason and a message. A list that merely lacks this segment
    // is rejected below without either.
    if (description->Items.empty()) {
        check.Reject(events::ExceptionReason::parse_error, fmt::format("sequence is invalid.path:{}", DescriptionPath));
    }
    // If a segment is listed twice, the first entry is used. The iterator points into the
    // description, which stays alive until the method returns.
    const auto item = std::ranges::find(description->Items, segment, [](const auto& each) { return each.Segment; });
    if (item == description->Items.end()) throw PackageCheck::Rejected();

    // Once a balance has been applied, the team mode is fixed. If the event began with a team and
    // a newer description says otherwise, it goes on with the team, and the bots file is still
    // required.
    const bool withTeam = HasFlag(events::EventFlag::BalanceApplied) ? WithTeam() : description->WithTeam;
    // An event without a team gets a null bots record and its file is not read, so that file may
    // be absent.
    const TeamGoalEventProgressController::Balances balances{
        ReadValidRecord(check, SequencePath(item->Sequence), "balance", ValidateSequence),
        ReadValidRecord(check, PaymentsPath(item->Payments), "payments", ValidatePayments),
        withTeam ? ReadValidRecord(check, BotsPath(item->Bot), "balance", ValidateBots) : nullptr};
    // The balances are captured by value and share ownership of the records, so they outlive this
    // method. The event itself must still exist when the callback runs.
    return {.ApplyBalance = [this, balances, withTeam](bool isFirst) {
        MetaData().WithTeam = withTeam;
        _progress.ApplyBalances(balances, isFirst);
    }};
}

void TeamGoalEvent::OnRegistered(EventPackageType type) {
    if (type != EventPackageType::Resources) return;
    // The settings are reached through _bundle, so Keep must have stored it by now; without it no
    // clips are written here.
    if (const auto video = GetAnimalVideoSettings()) SaveClips(*video);
}

void TeamGoalEvent::OnUnregistered() {
    // The team-mates are stopped before the data is let go. Others who share the banner or bundle
    // keep their own references.
    _bots.Stop();
    _banner.reset();
    _bundle.reset();
}

// ---- The animal's clips ----

std::shared_ptr<TeamGoalVideoSettingsScriptable> TeamGoalEvent::GetAnimalVideoSettings() const {
    if (!_bundle) return nullptr;
    return Load<TeamGoalVideoSettingsScriptable>(EventPackageType::Resources, _bundle->AnimalVideoScriptableDataPath);
}

// The path is returned even if the clips could not be written, so the caller has to handle a file
// that is not there.
std::string TeamGoalEvent::GetClipFile(const TeamGoalVideoSettingsScriptable& video, size_t stage, size_t index) const {
    const TeamGoalVideoFiles files(EventId(), video);
    // A terminated event writes nothing, so a screen that outlasts it does not bring its deleted
    // clips back. The error text is dropped here, because SaveClips reports its own.
    if (std::string error; !IsTerminated() && !files.IsFilesValid(error)) SaveClips(video);
    return files.GetVideoFilePath(stage, index);
}

void TeamGoalEvent::SaveClips(const TeamGoalVideoSettingsScriptable& video) const {
    std::string error;
    if (TeamGoalVideoFiles(EventId(), video).TrySaveClips(error)) return;
    // For event 12 and resources package 7 the report names "ev_12_resources_7". The resources
    // package must be known to the event, as its id is read here.
    const std::string package =
        fmt::format("ev_{}_resources_{}", EventId(), Package(EventPackageType::Resources)->PackageId);
    Info().ReportFailure("videos", events::ExceptionReason::write_exception, package, error);
}

}  // namespace vellicor::teamgoal
