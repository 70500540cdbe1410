/*
 * Starts the game and checks that it reaches the first level, also after a restart, and that
 * removed player data doesn't return. Playing builds a setup that listens to the log from before
 * the game begins. Its lambdas write to the fixture, so a player must not outlive the fixture.
 */
#include <gtest/gtest.h>

#include "app/startup/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "engine/Log.h"
#include "platform/app/IJexoAppController.h"
#include "savedata/player/PlayerData.h"
#include "tests/support/Game.h"
#include "tests/support/Player.h"

namespace vellicor::app {
namespace {

struct StartTest : ::testing::Test {
    std::string Mistakes;  // warnings and errors in the log

    tests::Player::Setup Playing(std::string device = "phone") {
        return {.Device = std::move(device), .Begin = [this] {
                    App().GetLog().Listen([this](const std::string& text, const std::string&, LogKind kind) {
                        if (kind != LogKind::Info) Mistakes += text + "\n";
                    });
                    tests::BeginGame();
                }};
    }
    static void WaitForFirstLevel(tests::Player& player) {
        player.WaitUntil("the first level", [] { return ScreenManager::ActualScreenId() == "game_screen"; });
    }
};

TEST_F(StartTest, TheGameComesOnStageOnEveryDeviceAndAgain) {
    for (const DeviceProfile& device : DeviceProfile::All()) {
        tests::Player player(Playing(device.Name));
        player.WaitFor("Vellicor");
        WaitForFirstLevel(player);
        player.Restart();
        player.WaitFor("Vellicor");
        WaitForFirstLevel(player);
        // Mistakes gathers over the whole loop, so the first device named in a failure is the one
        // to look at.
        EXPECT_EQ(Mistakes, "") << device.Name;
    }
}

TEST_F(StartTest, RemovedUserDataIsGoneForGood) {
    using savedata::PlayerData;
    tests::Player player(Playing());
    WaitForFirstLevel(player);
    ProjectContext::GetInstance<PlayerData>()->SetIsSoundDisabled(true);
    player.Restart();
    WaitForFirstLevel(player);
    // Shows that the setting does survive a restart; without this the last check would prove
    // nothing.
    EXPECT_TRUE(ProjectContext::GetInstance<PlayerData>()->IsSoundDisabled());
    int removed = 0;
    ProjectContext::GetInstance<platform::IJexoAppController>()->RemoveUserData([&] { ++removed; });
    EXPECT_EQ(removed, 1);
    // This write comes after the removal and must not bring the old setting back with it.
    ProjectContext::GetInstance<PlayerData>()->SetLevelsAttempts(1);  // writes the record anew
    player.Restart();
    WaitForFirstLevel(player);
    EXPECT_FALSE(ProjectContext::GetInstance<PlayerData>()->IsSoundDisabled());
}

TEST_F(StartTest, UserDataThatIsRemovedWhileTheGameStartsIsGoneToo) {
    using savedata::PlayerData;
    tests::Player player(Playing());
    WaitForFirstLevel(player);
    ProjectContext::GetInstance<PlayerData>()->SetIsSoundDisabled(true);
    player.Restart();
    player.Frames(2);
    // Two frames in, the player data isn't there yet, so the request below comes before there is
    // anything to remove it from.
    ASSERT_FALSE(ProjectContext::GetInstance<PlayerData>());
    int removed = 0;
    ProjectContext::GetInstance<platform::IJexoAppController>()->RemoveUserData([&] { ++removed; });
    // An early request is kept, not dropped: its callback comes once, by the time the first level
    // stands.
    EXPECT_EQ(removed, 0);
    WaitForFirstLevel(player);
    EXPECT_EQ(removed, 1);
    EXPECT_FALSE(ProjectContext::GetInstance<PlayerData>()->IsSoundDisabled());
    EXPECT_EQ(Mistakes, "");
}

}  // namespace
}  // namespace vellicor::app
