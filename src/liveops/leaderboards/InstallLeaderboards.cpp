/*
 * Adds the component classes of the leaderboards to the registry of the application's assets, the
 * row and list classes first and then the layout classes. It goes through App(), so the
 * application must exist by then.
 */
#include "liveops/leaderboards/InstallLeaderboards.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "engine/ui/RecyclingList.h"
#include "liveops/leaderboards/LeaderboardPlayerEntryViewRank.h"
#include "liveops/leaderboards/LeaderboardsLayoutConfigurator.h"
#include "liveops/leaderboards/TapThroughCloser.h"

namespace vellicor::leaderboards {

void InstallLeaderboardClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<LeaderboardPlayerEntryViewRank, TapThroughCloser, NoTapThrough, ListCell>();
    registry.Add<LeaderboardsLayoutConfigurator, LeaderboardsMaintenancePanel>();
}

}  // namespace vellicor::leaderboards
