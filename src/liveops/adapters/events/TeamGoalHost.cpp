/*
 * Builds the team goal's controller from its shipped settings, the network, the app controller and
 * a kit setup that includes videos, then connects it to the state of the ads.
 */
#include "liveops/adapters/events/TeamGoalHost.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "liveops/adapters/events/KitHost.h"
#include "liveops/events/teamgoal/TeamGoalController.h"
#include "net/http/ENetwork.h"

namespace vellicor::adapters {

std::shared_ptr<events::IEventTypeController> CreateTeamGoal(IContext& services) {
    using teamgoal::TeamGoalSettingsScriptable;
    const auto type = std::make_shared<teamgoal::TeamGoalController>(teamgoal::TeamGoalControllerInitializationData{
        .Settings = App().GetAssets().Get<TeamGoalSettingsScriptable>(TeamGoalSettingsScriptable::Shipped),
        .AppController = services.GetInstance<platform::IJexoAppController>(),
        .Network = services.GetInstance<net::ENetwork>(),
        .Setup = KitSetupWithVideosOf(services)});
    // Needs the finished controller, so it comes after the construction and before the caller gets
    // the type.
    FollowAdsState(*type, services);
    return type;
}

}  // namespace vellicor::adapters
