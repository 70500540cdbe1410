/*
 * Adds the event's settings records, package data, screens, popups, win screen widgets and
 * leaderboard views to the component registry of the running app, so that assets which name these
 * classes can be resolved to them.
 */
#include "liveops/events/postcardleaderboards/InstallPostcardsLeaderboards.h"

#include "engine/assets/ComponentRegistry.h"
#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsSettings.h"
#include "liveops/events/postcardleaderboards/board/PostcardsLeaderboardsScreenController.h"
#include "liveops/events/postcardleaderboards/ui/PostcardsLeaderboardsEventScreenVc.h"
#include "liveops/events/postcardleaderboards/ui/PostcardsLeaderboardsEventUiBanner.h"
#include "liveops/events/postcardleaderboards/ui/PostcardsLeaderboardsMaintenancePopupVc.h"
#include "liveops/events/postcardleaderboards/ui/PostcardsLeaderboardsWinScreenWidgets.h"

namespace vellicor::postcardleaderboards {

void InstallPostcardsLeaderboardsClasses() {
    // The registry belongs to the app's assets, so both must exist before this runs, and it has to
    // run before an asset that names one of these classes is loaded.
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry
        .Add<PostcardsLeaderboardsSettingsScriptable, PostcardsLeaderboardsEventBannerData,
             PostcardsLeaderboardsEventBundleData, PostcardsLeaderboardsLeaderboardSettingsScriptable,
             PostcardsLeaderboardsWidgetSettingsScriptable, PostcardsLeaderboardsWinScreenPromoWidgetScriptableData>();
    registry.Add<PostcardsLeaderboardsEventScreenVc, PostcardsLeaderboardsEventUiBanner,
                 PostcardsLeaderboardsMaintenancePopupVc>();
    registry.Add<PostcardsLeaderboardsWidget, PostcardsLeaderboardsWidgetContent,
                 PostcardsLeaderboardsWidgetFinishedStateView, PostcardsLeaderboardsWidgetGeneralStateView,
                 PostcardsLeaderboardsWidgetLeaderboardEntry>();
    // Components that templates create are not handed an event here; they reach theirs through
    // PostcardsLeaderboardsController::Instance().
    registry.Add<PostcardsLeaderboardsScreenController, PostcardsLeaderboardsScreenContent, StageLeaderboardView,
                 StageLeaderboardRow, LeaderboardPlayerEntryPopover>();
}

}  // namespace vellicor::postcardleaderboards
