#include "liveops/events/teamgoal/InstallTeamGoal.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "liveops/events/teamgoal/TeamGoalSettings.h"
#include "liveops/events/teamgoal/TeamGoalVideoSettings.h"

namespace vellicor::teamgoal {

void InstallTeamGoalClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<TeamGoalSettingsScriptable, TeamGoalEventBannerData, TeamGoalEventBundleData>();
    registry.Add<TeamGoalVideoSettingsScriptable>();
}

}  // namespace vellicor::teamgoal
