/*
 * Connects the team goal to the kit's event UI by supplying its rules, its asset paths and its own
 * game screen. The base class receives the rules on construction and calls the overrides for the
 * rest. Opening a screen passes a row of checks, from window manager and bundle through skin to
 * level save, before the data for the controller is put together. The result tells the caller
 * whether a screen was really opened.
 */
#include "liveops/events/teamgoal/ui/TeamGoalUi.h"

#include "liveops/events/kit/ui/MovesEventUiPaths.h"
#include "liveops/events/teamgoal/TeamGoalController.h"
#include "liveops/events/teamgoal/screen/TeamGoalEventScreenController.h"

namespace vellicor::teamgoal {

namespace {

const events::EventUiRules& TeamGoalUiRules() {
    // Built on the first call and kept until the program ends, so references to the rules stay
    // valid for every TeamGoalUi.
    static const events::EventUiRules rules{
        .ColorPrefix = "um_team_goal_",
        .BannerSource = "GetBannerPrefab",
        .Sorting = {.Finish = 2, .Reward = 2, .Promo = 1, .Locked = 1},
        .PopsUpOnWinScreen = true,
        .AlertWaitsForClick = true,
        .GetMore = {.ScreenId = "g_get_more_moves",
                    .Placement = "g_event_screen",
                    .TitleMinHeight = 28,
                    .HeightAfterText = 156},
        .Banner = {.LocksAfterFinishPopup = false, .ReportsPendingUnlock = true, .TapSkipsUnlock = true},
        .Widgets = {.PromoTitle = "title",
                    .PromoButton = "widget_to_event",
                    .ReportsLockedPromoAsLocked = false,
                    .ReportsEmptyBoost = true}};
    return rules;
}

}  // namespace

TeamGoalUi::TeamGoalUi(TeamGoalController& controller)
    : EventTypeUi(controller, TeamGoalUiRules()), _teamGoal(controller) {}

events::EventUiPaths TeamGoalUi::Paths(const events::KitEvent& event) const {
    const auto& own = event.As<TeamGoalEvent>();
    // The paths common to events with moves come first, and the bundle then replaces the ones that
    // the team goal brings itself. Without a bundle the common paths stand as they are.
    events::EventUiPaths paths = events::MovesEventUiPaths(own);
    if (const auto& bundle = own.Bundle()) {
        paths.GetMoreContent = bundle->MoreCurrencyPopupScriptableDataPath;
        paths.LockedPopup = bundle->GradualLaunchLockedPopupBackgroundSettingsPath;
        paths.PromoArt = bundle->PromoWidgetPath;
    }
    return paths;
}

std::shared_ptr<Sprite> TeamGoalUi::DefaultAppIcon() const {
    return _teamGoal.Settings().AppIconForPopups;
}

bool TeamGoalUi::OpenScreen(events::KitEvent& event, const ScreenRequest& request) {
    auto& own = event.As<TeamGoalEvent>();
    ui::IWindowsManager* windows = Ui().GetWindowsManager();
    if (!windows || !own.Bundle()) return false;
    // The skin is loaded before the level is checked, so a missing skin returns false without an
    // alert.
    const auto skin = own.Load<TeamGoalEventScreenScriptableData>(events::EventPackageType::Resources,
                                                                  own.Bundle()->EventScreenScriptableDataPath);
    if (!skin) return false;
    // The screen needs a level to play. Without a save the player sees an alert instead, and the
    // result is still false because no screen has opened.
    if (!own.LevelsProvider().GetActualLevelSave()) {
        ShowAlert(event, {.Type = events::EventsAlertPopupType::SomethingWrong, .Placement = request.Placement});
        return false;
    }

    const events::MovesScreenData screen{.Ev = Shared(&own),
                                         .Settings = Shared(&_teamGoal.Settings()),
                                         .Skin = skin,
                                         .Placement = request.Placement,
                                         .IsFromWinScreen = request.IsFromWinScreen,
                                         .OnAnimationDone = request.OnAnimationDone,
                                         .UseRewardedModule = own.Bundle()->UseRewardedModuleAds,
                                         .Sorting = Ui().GetOverrideSettings()};
    // The skin goes along twice: inside the kit's screen data, and beside it in its own type,
    // which has the jewels and the palette. A null controller from the window manager counts as
    // not opened.
    return windows->Open<TeamGoalEventScreenController>(TeamGoalEventScreenData{screen, skin}, false) != nullptr;
}

// The window asked for makes no difference, as the same controller is closed in each case.
void TeamGoalUi::CloseScreen(events::EventWindow) {
    Ui().CloseCommon<TeamGoalEventScreenController>(true);
}

}  // namespace vellicor::teamgoal
