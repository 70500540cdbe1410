/*
 * Runs the advert services in a context of their own and checks which states the caller of a
 * rewarded advert is told. The first show ends in an error at once. The second runs after the main
 * thread is opened and the context initialized, and goes through four states in a fixed order.
 */
#include <gmock/gmock.h>

#include "app/ads/DeviceAds.h"
#include "app/ads/InstallAds.h"
#include "core/di/ProjectContext.h"
#include "engine/MainThread.h"
#include "host/DesktopHost.h"
#include "tests/support/Player.h"

namespace vellicor::app {
namespace {

using testing::ElementsAre;

TEST(DeviceAdsTest, ARewardedAdvertTellsItsStatesInTheirOrder) {
    tests::Player player;
    std::shared_ptr<host::DesktopHost> host = host::DesktopHost::Start();
    auto context = std::make_shared<ContextBase>();
    InstallAds(*context);
    ProjectContext::GetGlobalContext().RegisterContext(context);
    std::vector<RewardedState> states;
    auto ads = context->GetInstance<IAdsVellicorManager>();
    auto show = [&] {
        // Both shows write to the same list, so each starts by emptying it.
        states.clear();
        ads->ShowRewarded("game_hint",
                          [&](RewardedState state, int, const RewardedAdditionalData&) { states.push_back(state); });
    };
    show();  // the device isn't ready
    EXPECT_THAT(states, ElementsAre(RewardedState::Error));

    App().GetMainThread().Open();
    context->Initialize();
    player.Frames(3);
    show();
    player.WaitFor("Advertisement");
    player.Frames(2);
    EXPECT_TRUE(ads->IsRewardedShown());
    // More than three means that the fourth state, FinallyDone, has come.
    player.WaitUntil("the end", [&] { return states.size() > 3; });
    EXPECT_THAT(states, ElementsAre(RewardedState::ShownAd, RewardedState::CompletedAd, RewardedState::ClosedAd,
                                    RewardedState::FinallyDone));
    EXPECT_FALSE(ads->IsRewardedShown());
    ProjectContext::GetGlobalContext().UnregisterContext(context.get());
}

}  // namespace
}  // namespace vellicor::app
