// What the packages of a WorldMapEvent must hold.

#include <fmt/format.h>

#include "liveops/events/ui/popups/CommonPopupContent.h"
#include "liveops/events/ui/popups/CommonSliderPages.h"
#include "liveops/events/worldmap/WorldMapController.h"
#include "liveops/events/worldmap/screen/WorldMapEventScreenView.h"
#include "liveops/events/worldmap/store/WorldMapNeedMoreTicketsView.h"
#include "liveops/events/worldmap/ui/WorldMapEventUiBanner.h"
#include "liveops/events/worldmap/ui/WorldMapWinScreenWidgetContent.h"
#include "presentation/localization/LocalizationTextFiles.h"
#include "ui/cards/collect/JexoRewardBadgeBehaviour.h"
#include "ui/cards/wallets/JexoWalletChipsBehaviour.h"

namespace vellicor::worldmap {

using events::PackageCheck;
using events::PackageContent;

namespace {

// Gives an unset path and a failed load different messages: for "Banner" they are "Banner path is
// empty" and "Has no Banner". Callers use the result without a null test, so they rely on the
// check to stop at a failed load.
template <class T>
std::shared_ptr<T> LoadNamed(const PackageCheck& check, const std::string& path, const std::string& name) {
    check.NeedPath(path, name + " path is empty");
    return check.Load<T>(path, "Has no " + name);
}

// Loading the template is not enough, its root must also carry the view. Both failures give the
// same message.
template <class View>
void NeedTemplateOf(const PackageCheck& check, const std::string& path, const std::string& name) {
    check.Need(ui::FindOnRoot(LoadNamed<Template>(check, path, name).get(), ClassOf<View>()), "Has no " + name);
}

// Looks up the portrait view for the kind of device the game runs on, tablet or phone, so the same
// package is checked against different views on different devices.
template <class View>
void NeedWindow(const PackageCheck& check, const ui::UiSceneSettingsBase& windows) {
    const auto view = windows.GetView(ClassOf<View>(), ScreenUtils::IsTablet(), ui::JexoScreenOrientation::Portrait);
    check.Need(view != nullptr, fmt::format("SceneSettings have no {}", ClassOf<View>().name));
}

void NeedWallet(const PackageCheck& check, const std::string& path) {
    const auto wallet = LoadNamed<WorldMapWinScreenWalletData>(check, path, "WalletData");
    // The icon is tested first, then the two prefabs by the behaviour on their roots. One message
    // covers all three, so it doesn't tell which is missing.
    const bool isWhole =
        wallet->CurrencyIcon &&
        ui::FindOnRoot(wallet->WalletChipsPrefab.get(), ClassOf<ui::cards::JexoWalletChipsBehaviour>()) &&
        ui::FindOnRoot(wallet->RewardBadgePrefab.get(), ClassOf<ui::cards::JexoRewardBadgeBehaviour>());
    check.Need(isWhole, "WalletData has no icon, chip or badge");
}

// Checks the contents that popups take from the bundle. The promo popup's path is not among them,
// since it may be empty.
void NeedPopupContents(const PackageCheck& check, const WorldMapEventBundleData& bundle) {
    using namespace events;
    const auto tutorials = LoadNamed<CommonTutorialSliderPagesScriptable>(check, bundle.TutorialsPath, "Tutorials");
    check.Need(!tutorials->TutorialPages.empty(), "Tutorials have no pages");
    const auto rewards = LoadNamed<EventRewardsSliderPagesScriptable>(check, bundle.RewardsPath, "Rewards");
    check.Need(rewards->AwardPageSolo != nullptr, "Rewards have no award page");
    NeedTemplateOf<CommonPopupContentBase>(check, bundle.FinishContentLosePath, "FinishContentLose");
}

}  // namespace

// The event itself isn't changed while the package is checked. The banner is handed over inside
// Keep, so a package that fails leaves the present one in place.
PackageContent WorldMapEvent::CheckBanner(const PackageCheck& check) {
    const auto banner = LoadNamed<WorldMapEventBannerData>(check, WorldMapEventBannerData::AssetName, "BannerData");
    NeedTemplateOf<WorldMapEventUiBanner>(check, banner->GetBannerPath(), "Banner");
    return {.Texts = LoadNamed<presentation::LocalizationTextFiles>(check, banner->LocalizationsPath, "Localization"),
            .Keep = [this, banner] { _banner = banner; }};
}

PackageContent WorldMapEvent::CheckResources(const PackageCheck& check) {
    const auto bundle = LoadNamed<WorldMapEventBundleData>(check, WorldMapEventBundleData::AssetName, "BundleData");
    // The bundle waits in Keep like the banner, and the lambda's copy of the pointer holds it
    // until then.
    PackageContent content{.Keep = [this, bundle] { _bundle = bundle; }};
    content.Windows = LoadNamed<ui::UiSceneSettingsBase>(check, bundle->UiSceneSettingsPath, "SceneSettings");
    NeedWindow<WorldMapEventScreenView>(check, *content.Windows);
    NeedWindow<WorldMapNeedMoreTicketsView>(check, *content.Windows);
    // An empty path is allowed here and means an event without sounds. A path that is set has to
    // load.
    if (!bundle->SoundsPath.empty()) content.Sounds = check.LoadSounds(bundle->SoundsPath);
    NeedWallet(check, bundle->WalletDataPath);
    NeedPopupContents(check, *bundle);
    NeedTemplateOf<WorldMapWinScreenWidgetContent>(check, bundle->WinScreenWidgetPath, "WinScreenWidget");
    return content;
}

PackageContent WorldMapEvent::CheckLevels(const PackageCheck& check) {
    // The segment is selected before anything is checked, so it stays selected even if the catalog
    // turns out to be missing.
    SelectSegment();
    check.Need(check.Bytes("catalog").has_value(), "has no catalog resource");
    return TimedEvent::CheckLevels(check);
}

PackageContent WorldMapEvent::CheckBalance(const PackageCheck& check, uint8_t segment) {
    // Segment 2 is read from "segment2".
    const std::string path = fmt::format("segment{}", segment);
    // The placeholders in these messages are not filled here. They are passed on as they stand,
    // for the path and the error.
    const auto balance = check.ReadRecord<WorldMapBalanceData>(
        path,
        {"balance bytes are empty. path: {0}", "cant deserialize. path: {0} e: {1}", events::ExceptionReason::no_data});
    std::string fault = balance->Fault();
    // The statuses are kept by position, so once the event has started and its record has points,
    // the size of the map may not change. A record of 8 points refuses a balance of 9. Before
    // that, another size is still accepted.
    const bool isMapFixed = HasStarted() && !_data->Points.empty();
    // A fault of the balance itself is reported first, and the sizes are compared only if it has
    // none.
    if (fault.empty() && isMapFixed && _data->Points.size() != balance->Points.size()) fault = "wrong-points-count";
    check.Need(fault.empty(), fmt::format("path: {}. error: {}", path, fault));
    return {.ApplyBalance = [this, balance](bool) { _progress.ApplyBalance(balance); }};
}

// A new event gets its balance while it is still idle, so whichever package launches it has to ask for waiting packs.
void WorldMapEvent::OnRegistered(events::EventPackageType) {
    WorldMapTicketsStore::AskForPaidPacks(*this);
}

// Drops the assets and the balance but not the record. The statuses and tickets stay, while the
// progress answers as for an event without a map: every point is locked and the count of points is
// 0.
void WorldMapEvent::OnUnregistered() {
    _banner.reset();
    _bundle.reset();
    _progress.ForgetBalance();
}

}  // namespace vellicor::worldmap
