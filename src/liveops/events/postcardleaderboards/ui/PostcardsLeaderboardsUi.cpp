/*
 * Opens and closes the windows of a race and loads the assets they need from the event's bundle.
 * The event screen, the leaderboard screen and the maintenance popup first gather their settings,
 * and return false without opening if a required asset is missing. PlaceOf and PlaceOfReward
 * supply the medal, place and crowns for a stage, from the stored leaderboard or, during
 * maintenance, from the backend controller's substitute.
 */
#include "liveops/events/postcardleaderboards/ui/PostcardsLeaderboardsUi.h"

#include "engine/platform/Window.h"
#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsController.h"
#include "liveops/events/postcardleaderboards/board/PostcardsLeaderboardsScreenController.h"
#include "liveops/events/postcardleaderboards/ui/PostcardsLeaderboardsEventScreenVc.h"
#include "liveops/events/postcardleaderboards/ui/PostcardsLeaderboardsMaintenancePopupVc.h"

namespace vellicor::postcardleaderboards {

namespace {

// Together with the alert's step of 2 in MakeRaceUiRules, these give the order leaderboard 1,
// alert 2, maintenance popup 3. Change one only with the others in mind.
constexpr int LeaderboardSortingStep = 1, MaintenanceSortingStep = 3;

events::EventUiRules MakeRaceUiRules() {
    events::EventUiRules rules = postcards::StageUi::CommonRules("um_ev_postcards_leaderboards_");
    rules.Sorting = {.Alert = 2, .Tutorial = 3, .Finish = 2, .Reward = 2, .GetMore = 1};
    rules.Banner.ReportsTapFirst = true;
    rules.Widgets.ReportsModifiers = true;
    return rules;
}

// Built on first use and kept until the program ends, so the reference given to the StageUi
// constructor stays valid.
const events::EventUiRules& RaceUiRules() {
    static const events::EventUiRules rules = MakeRaceUiRules();
    return rules;
}

// The caller names the asset by a pointer to the bundle's path field, which is read once the
// bundle is known to exist. Passing the address of CrownsScriptablePath, for example, loads
// whatever path that field holds. Without a bundle the result is null, so callers have to check
// it.
template <class T>
std::shared_ptr<T> RaceResource(const PostcardsLeaderboardsEvent& event,
                                std::string PostcardsLeaderboardsEventBundleData::*path) {
    const auto bundle = event.Bundle();
    return bundle ? event.Load<T>(events::EventPackageType::Resources, *bundle.*path) : nullptr;
}

}  // namespace

PostcardsLeaderboardsUi::PostcardsLeaderboardsUi(PostcardsLeaderboardsController& controller)
    : StageUi(controller, RaceUiRules()), _races(controller) {}

// ---- Assets ----

events::EventUiPaths PostcardsLeaderboardsUi::Paths(const events::KitEvent& event) const {
    events::EventUiPaths paths = StageUi::Paths(event);
    // Without a bundle the base's paths are returned unchanged. The promo card on the win screen
    // loads its art through PromoArt.
    if (const auto bundle = event.As<PostcardsLeaderboardsEvent>().Bundle())
        paths.PromoArt = bundle->PromoWidgetDataPath;
    return paths;
}

std::shared_ptr<const Crowns> PostcardsLeaderboardsUi::CrownsOf(const PostcardsLeaderboardsEvent& event) {
    return RaceResource<Crowns>(event, &PostcardsLeaderboardsEventBundleData::CrownsScriptablePath);
}

std::shared_ptr<const PostcardsLeaderboardsWidgetSettingsScriptable> PostcardsLeaderboardsUi::WidgetSettingsOf(
    const PostcardsLeaderboardsEvent& event) {
    return RaceResource<PostcardsLeaderboardsWidgetSettingsScriptable>(
        event, &PostcardsLeaderboardsEventBundleData::WidgetSettingsPath);
}

std::shared_ptr<Sprite> PostcardsLeaderboardsUi::DefaultAppIcon() const {
    return _races.Settings().AppIconForPopups;
}

// ---- The two screens ----

bool PostcardsLeaderboardsUi::MayOpen(const events::KitEvent& event) const {
    // A race in its last chance may be opened even where the base would refuse.
    return StageUi::MayOpen(event) || event.As<PostcardsLeaderboardsEvent>().Progress().IsLastChance;
}

bool PostcardsLeaderboardsUi::OpenScreen(events::KitEvent& event, const ScreenRequest& request) {
    const auto& race = event.As<PostcardsLeaderboardsEvent>();
    ui::IWindowsManager* windows = Ui().GetWindowsManager();
    std::optional<postcards::PostcardEventScreenSettings> common = ScreenSettings(event, request);
    if (!windows || !common) return false;
    // Has to be set before common is copied into the settings below; a later change wouldn't reach
    // the screen.
    common->ConfettiMaterial = _races.Settings().Leaderboards.MaterialOfParticles();
    const PostcardsLeaderboardsEventScreenSettings settings{*common, WidgetSettingsOf(race), CrownsOf(race)};
    // Both assets are tested before Open is called, so a missing one means false and no window.
    return settings.WidgetSettings && settings.CrownsScriptable &&
           windows->Open<PostcardsLeaderboardsEventScreenVc>(settings, false);
}

bool PostcardsLeaderboardsUi::OpenLeaderboardScreen(PostcardsLeaderboardsEvent& event, LeaderboardRequest request) {
    ui::IWindowsManager* windows = Ui().GetWindowsManager();
    const PostcardsLeaderboardsUiSettings settings{
        .Looks = {Shared(&event), CrownsOf(event)},
        .ScreenSettings = RaceResource<PostcardsLeaderboardsLeaderboardSettingsScriptable>(
            event, &PostcardsLeaderboardsEventBundleData::LeaderboardScreenSettingsPath),
        .Request = std::move(request),
        .Sorting = Ui().GetOverrideSettings().Plus(LeaderboardSortingStep)};
    if (!windows || !settings.Looks.CrownsScriptable || !settings.ScreenSettings) return false;
    // The asset alone isn't enough: it must also name its Content and its List.
    if (!settings.ScreenSettings->Content || !settings.ScreenSettings->List) return false;
    // Comes after all the checks, so a refused opening leaves the current event as it was.
    MakeCurrent(event);
    // The request has been moved into settings, so the popup flag must be read from there.
    return windows->Open<PostcardsLeaderboardsScreenController>(settings, settings.Request.IsPopup);
}

void PostcardsLeaderboardsUi::CloseScreen(events::EventWindow window) {
    // Each screen takes its popup with it: the maintenance popup closes before the leaderboard,
    // and the reward popup after the event screen. Any window other than Leaderboard takes the
    // second branch.
    if (window == events::EventWindow::Leaderboard) {
        Ui().CloseCommon<PostcardsLeaderboardsMaintenancePopupVc>(true);
        Ui().CloseCommon<PostcardsLeaderboardsScreenController>(true);
    } else {
        Ui().CloseCommon<PostcardsLeaderboardsEventScreenVc>(true);
        Ui().CloseCommon<events::CommonRewardPopupVc>(true);
    }
}

void PostcardsLeaderboardsUi::SetAutorotation(bool isEnabled) const {
    // With the setting off, the orientation is never touched here. With it on, false pins the
    // window to the orientation the device reports at that moment, until a call with true frees it
    // again.
    if (!_races.Settings().Leaderboards.EnabledAutorotation) return;
    App().GetWindow().SetOrientation(isEnabled ? ScreenOrientation::AutoRotation : App().Device().Orientation);
}

// ---- Popups ----

bool PostcardsLeaderboardsUi::TryOpenMaintenancePopup(PostcardsLeaderboardsEvent& event, events::PopupRequest request,
                                                      Action onButton) {
    auto settings = NewSettings<PostcardsLeaderboardsMaintenancePopupSettings>(event, "", MaintenanceSortingStep,
                                                                               std::move(request));
    settings.PopupContentTemplate =
        RaceResource<Template>(event, &PostcardsLeaderboardsEventBundleData::MaintenanceContentPath);
    settings.LocalizedTitle = event.Texts().Own("maintenance_title");
    settings.LocalizedText = event.Texts().Own("maintenance_popup_text");
    settings.LocalizedButton = event.Texts().Own("ok");
    settings.OnButtonPressed = std::move(onButton);
    // Without the content template nothing opens and the result is false. The button's action has
    // already been moved into settings by then, so it is dropped without being run.
    return settings.PopupContentTemplate &&
           Open<PostcardsLeaderboardsMaintenancePopupVc>(event, std::move(settings), true);
}

// The alert stays while the player writes to the help desk.
bool PostcardsLeaderboardsUi::ShowLeaderboardUpdateFail(PostcardsLeaderboardsEvent& event) {
    using enum events::EventsAlertPopupType;
    // Captures a shared pointer, so the event stays alive as long as the alert holds the actions
    // of its buttons.
    const Action click = [held = Shared(&event)] { held->Sounds().Click(); };
    const Action close = WhileAlive(this, [this, click] {
        click();
        if (ui::IWindowsManager* windows = Ui().GetWindowsManager()) windows->Back();
    });
    // The kind of alert depends on the connection at this moment. Button 1 clicks and goes back,
    // while button 2 just plays the click.
    return Ui().ShowAlertPopup({.Type = SubBackendController::IsInternetConnection() ? SomethingWrong : NoInternet,
                                .OnClickButton1 = close,
                                .OnClickButton2 = click,
                                .Placement = "tournaments_leaderboards",
                                .Meta = event.Report().Meta(),
                                .Segment = event.Segment(),
                                .Sorting = Ui().GetOverrideSettings().Plus(Rules().Sorting.Alert),
                                .UseBack = false});
}

// ---- Crowns ----

postcards::StagePlace PostcardsLeaderboardsUi::PlaceOf(events::StageEvent& event, uint32_t stage) const {
    auto& race = event.As<PostcardsLeaderboardsEvent>();
    PlaceAndMedal result;
    // During maintenance the stored leaderboard isn't consulted at all. Otherwise a stage with
    // nothing stored leaves the result at its defaults.
    if (_races.MaintenanceController().IsOnMaintenance()) {
        result = race.BackendController().GetPlaceAndMedalOnMaintenance(stage);
    } else if (const auto stored = race.BackendController().FindLeaderboard(stage)) {
        result = {stored->LeaderboardResponse.Leaderboard.Place, stored->LeaderboardResponse.Leaderboard.Medal};
    }
    // A place without a medal yields an empty StagePlace: a player in place 50 with no medal gets
    // neither the number nor the crowns.
    if (!IsMedal(result.Medal)) return {};
    return {static_cast<uint16_t>(result.Medal), result.Place, CrownsOf(race)};
}

postcards::StagePlace PostcardsLeaderboardsUi::PlaceOfReward(events::StageEvent& event,
                                                             const events::StepRewards& rewards) const {
    postcards::StagePlace place = PlaceOf(event, rewards.Stage);
    // The popup's own crowns replace those from PlaceOf. If the package lacks them, the ones
    // already set stay, so the asset is optional.
    const auto own = RaceResource<Crowns>(event.As<PostcardsLeaderboardsEvent>(),
                                          &PostcardsLeaderboardsEventBundleData::CrownsPopupScriptablePath);
    if (own) place.Crowns = own;
    return place;
}

}  // namespace vellicor::postcardleaderboards
