/*
 * Opens the world map's screens and popups on top of the kit's common event interface. Paths
 * supplies the resource paths from the event's bundle, and the rules table supplies text keys and
 * switches. A request for the map goes through OpenEventScreen to the base, and OpenScreen builds
 * the window's data. Faults in the content are reported through ReportUiFault before the call
 * gives up.
 */
#include "liveops/events/worldmap/ui/WorldMapUi.h"

#include <fmt/format.h>

#include "liveops/events/worldmap/WorldMapController.h"
#include "liveops/events/worldmap/screen/WorldMapEventScreenController.h"

namespace vellicor::worldmap {

namespace {

// The table is built on the first call and lives until the program ends, so the returned reference
// stays valid for every holder.
const events::EventUiRules& WorldMapUiRules() {
    static const events::EventUiRules rules{.Texts = {.Ok = "complete_popup_button",
                                                      .Next = "/win_screen_continue",
                                                      .Play = "promo_popup_button",
                                                      .PromoText = "promo_popup_description",
                                                      .RewardTitle = "complete_popup_title_1",
                                                      .LoseText = "complete_popup_description_2",
                                                      .LoseTimer = "/collections_end_nexttime_text1",
                                                      .TutorialOk = "tutorial_popup_button",
                                                      .RewardNext = "/gamescreen_congratulation1",
                                                      .RewardOk = "/gamescreen_congratulation1",
                                                      .LoseTitle = "complete_popup_title_2"},
                                            .Sorting = {.AlertsTakeAddition = false},
                                            .AlertWaitsForClick = true,
                                            .Banner = {.ReportsTapFirst = true},
                                            .Widgets = {.ToEvent = "widget_button"}};
    return rules;
}

// The subject is joined with the event's id, so that faults of different events stay apart: event
// 7 with the subject "screen" gives "ev_7_screen".
void ReportUiFault(const events::KitEvent& event, const events::AnalyticsWord& reason, const char* subject,
                   const std::string& message) {
    event.Info().ReportFailure("ui", reason, fmt::format("ev_{}_{}", event.EventId(), subject), message);
}

}  // namespace

WorldMapUi::WorldMapUi(WorldMapController& controller)
    : EventTypeUi(controller, WorldMapUiRules()), _worldMap(controller) {}

// Without a bundle the paths keep their defaults, and OpenPromoPopup relies on that: an empty
// promo path means there is no popup to open. The banner's path comes from the event's banner and
// is set with or without a bundle.
events::EventUiPaths WorldMapUi::Paths(const events::KitEvent& event) const {
    const auto& own = event.As<WorldMapEvent>();
    events::EventUiPaths paths;
    if (const auto& bundle = own.Bundle()) {
        paths = {.Tutorials = bundle->TutorialsPath,
                 .Rewards = bundle->RewardsPath,
                 .LoseContent = bundle->FinishContentLosePath,
                 .PromoPopup = bundle->PromoPopupScriptableDataPath,
                 .ProgressCard = bundle->WinScreenWidgetPath,
                 .WalletArt = bundle->WalletDataPath,
                 .AdditionalSortingIndex = bundle->AdditionalSortingIndexForPopups};
    }
    if (own.Banner()) paths.Banner = own.Banner()->GetBannerPath();
    return paths;
}

std::shared_ptr<Sprite> WorldMapUi::DefaultAppIcon() const {
    return _worldMap.Settings().AppIconForPopups;
}

// ---- The map and the store ----

bool WorldMapUi::OpenEventScreen(uint32_t eventId, const std::string& placement, bool isBackToWinScreen) {
    // OpenScreen has no parameter for this flag, so it travels in a member during the base call.
    // It is cleared straight afterwards, or a later opening from elsewhere would also count as
    // coming from the win screen.
    _isBackToWinScreen = isBackToWinScreen;
    const bool isOpened = EventTypeUi::OpenEventScreen(eventId, placement, isBackToWinScreen);
    _isBackToWinScreen = false;
    return isOpened;
}

bool WorldMapUi::OpenScreen(events::KitEvent& event, const ScreenRequest& request) {
    auto& own = event.As<WorldMapEvent>();
    // The map can't be built without a balance, so the fault is reported, the player gets an alert
    // in place of the screen, and the caller is told that nothing opened.
    if (!own.Balance()) {
        ReportUiFault(event, LogicErrorReason, "screen", "full ui without balance");
        ShowAlert(event, {.Type = events::EventsAlertPopupType::SomethingWrong, .Placement = request.Placement});
        return false;
    }
    // Either source is enough to mark the win screen as the origin: the request itself, or the
    // flag that OpenEventScreen sets around its call.
    const WorldMapEventScreenData data{.Ev = Shared(&own),
                                       .Placement = request.Placement,
                                       .IsFromWinScreen = request.IsFromWinScreen || _isBackToWinScreen,
                                       .Sorting = Ui().GetOverrideSettings()};
    ui::IWindowsManager* windows = Ui().GetWindowsManager();
    return windows && windows->Open<WorldMapEventScreenController>(data, false);
}

void WorldMapUi::CloseScreen(events::EventWindow) {
    // The ticket store is closed before the map's screen. The window argument is not looked at, so
    // any value closes both.
    _worldMap.Store().Close();
    Ui().CloseCommon<WorldMapEventScreenController>(true);
}

// The event in the data must be set, because it is dereferenced as soon as there is a windows
// manager. The sorting is written into this function's own copy, which replaces whatever the
// caller put there. The cast also gives null if the opened window is of another class.
WorldMapNeedMoreTicketsController* WorldMapUi::OpenTicketsStore(WorldMapNeedMoreTicketsData data) {
    ui::IWindowsManager* windows = Ui().GetWindowsManager();
    if (!windows) return nullptr;
    MakeCurrent(*data.Ev);
    data.Sorting = SortingOfPopups(*data.Ev);
    return dynamic_cast<WorldMapNeedMoreTicketsController*>(
        windows->Open<WorldMapNeedMoreTicketsController>(std::move(data), true));
}

// ---- Popups ----

// Unlike other types, the world map reports where its reward popup was opened.
bool WorldMapUi::OpenPopup(events::KitEvent& event, events::EventPopup popup, events::PopupRequest request) {
    // Only the win popup is handled here, with the reward pages built for the event. The request
    // is moved on in either branch, so it must not be used after these calls.
    if (popup != events::EventPopup::Win) return EventTypeUi::OpenPopup(event, popup, std::move(request));
    return OpenRewardPopup(event, RewardPages(event), std::move(request));
}

bool WorldMapUi::OpenPromoPopup(events::KitEvent& event, events::PopupRequest request, bool animated) {
    // No path means the event simply has no promo, so this ends quietly. A path whose art or
    // content is missing is a fault of the data and is reported below.
    if (Paths(event).PromoPopup.empty()) return false;
    const auto art = Resource<events::EventPopupScriptableData>(event, &events::EventUiPaths::PromoPopup);
    if (!art || !art->Content) {
        ReportUiFault(event, events::ExceptionReason::no_data, "promo", "no promo content");
        return false;
    }
    events::CommonPromoPopupSettings settings = PromoSettings(event, std::move(request));
    settings.LocalizedTitle = event.Texts().Own("promo_popup_title");
    settings.PopupContentTemplate = art->Content;
    settings.NeedCloseButton = true;
    // The placement is copied out of the settings while the lambda is made, because the settings
    // are moved away in the last line. The onboarding hears of the click before the map is opened,
    // and the shared pointer keeps the event in memory as long as the popup holds the callback.
    settings.OnPlayPressed = WhileAlive(this, [this, held = Shared(&event), placement = settings.ScreenId] {
        held->Onboarding().On(events::OnboardingTrigger::PromoPopupClick);
        TryOpenEventScreen(*held, placement);
    });
    return Open<events::CommonPromoPopupVc>(event, std::move(settings), animated);
}

// The mask takes the unlocked count first and the total second: with 3 of 10 points unlocked it
// receives 3, then 10. A change of this order would swap the numbers in the text.
std::string WorldMapUi::LoseText(events::KitEvent& event) const {
    auto& own = event.As<WorldMapEvent>();
    return own.FormatMask(Rules().Texts.LoseText, own.Progress().UnlockedCount(), own.Progress().PointsCount(),
                          "lose_text");
}

}  // namespace vellicor::worldmap
