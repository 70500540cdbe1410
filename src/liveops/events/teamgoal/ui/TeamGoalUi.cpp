#include "liveops/events/teamgoal/ui/TeamGoalUi.h"

#include "liveops/events/teamgoal/TeamGoalController.h"

namespace vellicor::teamgoal {

namespace {

const events::EventUiRules& TeamGoalUiRules() {
    static const events::EventUiRules rules{.ColorPrefix = "um_team_goal_",
                                            .Sorting = {.Finish = 2, .Reward = 2, .Promo = 1, .Locked = 1},
                                            .PopsUpOnWinScreen = true,
                                            .AlertWaitsForClick = true,
                                            .GetMore = {.ScreenId = "g_get_more_moves", .Placement = "g_event_screen"},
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
    const auto& own = static_cast<const TeamGoalEvent&>(event);
    events::EventUiPaths paths;
    if (const auto& bundle = own.Bundle()) {
        paths = {.Tutorials = bundle->TutorialsPath,
                 .Rewards = bundle->RewardsPath,
                 .LoseContent = bundle->FinishContentLosePath,
                 .GetMoreContent = bundle->MoreCurrencyPopupScriptableDataPath,
                 .PromoPopup = bundle->PromoPopupScriptableDataPath,
                 .LockedPopup = bundle->GradualLaunchLockedPopupBackgroundSettingsPath,
                 .AppIcon = bundle->UseCustomPopupIconFromBundle ? bundle->AppIconScriptableDataPath : "",
                 .ProgressCard = bundle->WinScreenWidgetPath,
                 .ProgressArt = bundle->WidgetDataPath,
                 .PromoArt = bundle->PromoWidgetPath,
                 .WalletArt = bundle->WalletWidgetDataPath,
                 .AdditionalSortingIndex = bundle->AdditionalSortingIndexForPopups,
                 .EnableRewardedForWallet = bundle->EnableRewardedForWalletWidget};
    }
    if (const auto& banner = own.Banner()) {
        paths.Banner = banner->GetBannerPath();
        paths.BannerArt = banner->GetBannerDataPath();
    }
    return paths;
}

std::shared_ptr<Sprite> TeamGoalUi::DefaultAppIcon() const {
    return _teamGoal.Settings().AppIconForPopups;
}

}  // namespace vellicor::teamgoal
