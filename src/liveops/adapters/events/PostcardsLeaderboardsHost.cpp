/*
 * Builds the controller of the postcard leaderboards from the shipped settings and the services it
 * needs: the common kit setup, the network and the app controller.
 */
#include "liveops/adapters/events/PostcardsLeaderboardsHost.h"

#include "liveops/adapters/events/KitHost.h"
#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsController.h"
#include "net/http/ENetwork.h"

namespace vellicor::adapters {

std::shared_ptr<events::IEventTypeController> CreatePostcardsLeaderboards(IContext& services) {
    using Settings = postcardleaderboards::PostcardsLeaderboardsSettingsScriptable;
    // Takes the plain kit setup, without videos, and so needs no FollowAdsState call, unlike the
    // host of the team goal.
    return std::make_shared<postcardleaderboards::PostcardsLeaderboardsController>(
        postcardleaderboards::PostcardsLeaderboardsControllerInitializationData{
            .Settings = App().GetAssets().Get<Settings>(Settings::Shipped),
            .Setup = KitSetupOf(services),
            .Network = services.GetInstance<net::ENetwork>(),
            .AppController = services.GetInstance<platform::IJexoAppController>()});
}

}  // namespace vellicor::adapters
