/*
 * Adds the team goal's component classes to the application's asset registry: settings and package
 * data first, then widgets, then the parts of the event screen. It should run before the assets
 * that name these classes are loaded. A new class that an asset names needs an entry here too.
 */
#include "liveops/events/teamgoal/InstallTeamGoal.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "liveops/events/teamgoal/TeamGoalSettings.h"
#include "liveops/events/teamgoal/TeamGoalVideoSettings.h"
#include "liveops/events/teamgoal/screen/TeamGoalEventScreenLayoutController.h"
#include "liveops/events/teamgoal/screen/TeamGoalEventScreenView.h"
#include "liveops/events/teamgoal/ui/TeamGoalCardParts.h"
#include "liveops/events/teamgoal/ui/TeamGoalEventBanner.h"

namespace vellicor::teamgoal {

void InstallTeamGoalClasses() {
    // The registry belongs to the running application, so App() has to be ready by the time of
    // this call.
    ComponentRegistry& registry = App().GetAssets().Registry();
    // The classes are given as template arguments, so one that is renamed or removed stops the
    // build here instead of failing when an asset is loaded.
    registry.Add<TeamGoalSettingsScriptable, TeamGoalEventBannerData, TeamGoalEventBundleData>();
    registry.Add<TeamGoalVideoSettingsScriptable, TeamGoalEventScreenScriptableData>();
    registry.Add<TeamGoalProgressWidget, TeamGoalProgressWidgetContent>();
    registry.Add<TeamGoalEventBanner, TeamGoalWinScreenWidgetTimer, WidgetLockedTextFixer>();

    registry.Add<TeamGoalEventScreenView, TeamGoalEventScreenLayoutController, TeamGoalEventScreenCloudMoveBehaviour>();
    registry.Add<TeamGoalEventScreenFieldBehaviour, TeamGoalEventScreenCell, TeamGoalEventScreenJewel>();
    registry.Add<TeamGoalAnimalBehaviour, TeamGoalAnimalParticlesBehaviour, TeamGoalTransitionParticlesBehaviour>();
    registry.Add<TeamGoalEventScreenLeaderboardWidget, TeamGoalEventScreenLeaderboardWidgetItem>();
    registry.Add<TeamGoalEventScreenFieldMedal>();
}

}  // namespace vellicor::teamgoal
