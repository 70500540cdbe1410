/*
 * Starts the whole game under hard conditions and checks that it still reaches its first screen:
 * on each device, at extreme dates, without a temporary folder, with spoiled files, and around the
 * removal of user data. A GamePlayer runs the game from its construction on; it can stop, start,
 * restart or kill it, and it collects errors in Mistakes. What has been saved is carried from run
 * to run, while services belong to one run and are fetched again from the ProjectContext after
 * each restart.
 */
#include <gmock/gmock.h>

#include "core/di/ProjectContext.h"
#include "core/web/WebRequest.h"
#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/platform/Window.h"
#include "levels/model/MainModel.h"
#include "platform/app/IJexoAppController.h"
#include "savedata/player/PlayerData.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Game.h"
#include "tests/support/Puzzler.h"
#include "tests/support/Variables.h"

namespace vellicor::start {
namespace {

using namespace app;

TEST(StartTest, TheGameComesOnStageOnEveryDeviceAndAgain) {
    for (const DeviceProfile& device : DeviceProfile::All()) {
        tests::GamePlayer player({.Device = device.Name});
        player.WaitFor("Vellicor");
        player.WaitForScreen("game_screen");
        player.Restart();
        player.WaitFor("Vellicor");
        player.WaitForScreen("game_screen");
        EXPECT_EQ(player.Mistakes, "") << device.Name;
    }
}

// A device that has lost its time may show any date.
TEST(StartTest, NoDateKeepsTheGameFromStarting) {
    // Dates at both ends: a span taken from the first or added to the last would leave the years 1
    // to 9999.
    for (const DateTime date : {DateTime(1, 1, 1), DateTime(9999, 12, 31, 23)}) {
        tests::GamePlayer player({.Date = date});
        player.WaitForScreen("game_screen");
        EXPECT_EQ(player.Mistakes, "") << date.ToText();
    }
}

// The servers' socket needs a folder for a moment.
TEST(StartTest, WithoutATemporaryFolderOnlyItsServersAreDown) {
    tests::GamePlayer player;
    // The game is already running, and the changed variables have to be there when it starts.
    player.Stop();
    // Sends one request and gives it a frame to be answered. Status 0 means that no server
    // replied; 404 comes from a server that is up but doesn't know the address.
    const auto answer = [&] {
        const auto request = std::make_shared<WebRequest>("GET", "http://catalogue.localhost/");
        request->Send();
        player.Frame();
        return request->Status();
    };
    {
        const tests::Variables noFolder({{"XDG_RUNTIME_DIR", "/missing"}, {"TMPDIR", "/missing"}});
        player.Start();
        player.WaitForScreen("game_screen");
        EXPECT_EQ(answer(), 0);
        // The pattern has to match the whole text, so a second line of mistakes would fail as
        // well.
        EXPECT_THAT(player.Mistakes, testing::MatchesRegex("The game's servers are down: [^\n]*\n"));
    }
    // The variables' scope has ended, but the game hasn't been started again: the servers must
    // come up by themselves once there is a folder.
    EXPECT_EQ(answer(), 404);
}

// A loss of power leaves files empty, and a failing disk leaves anything in them.
TEST(StartTest, WhateverItsFilesHoldTheGameStartsAndIsPlayed) {
    AllowLogged("");
    // Nothing at all, a short text that is no valid record, and 5000 bytes that can't occur in
    // UTF-8.
    for (const std::string& content : {std::string(), std::string("rubbish"), std::string(5000, '\xFF')}) {
        SCOPED_TRACE(content.size());
        tests::GamePlayer player({.Scenario = "long-played", .Scale = 0.25f});
        player.WaitForScreen("gallery_screen");
        player.Seconds(2);
        // Stopped before the files are overwritten, so that the game can't save over the spoiled
        // ones.
        player.Stop();
        for (const auto& file : std::filesystem::recursive_directory_iterator(player.DataFolder())) {
            if (file.is_regular_file()) WriteWholeFile(file.path(), BytesOf(content));
        }
        player.Start();
        // The long-played game began in the gallery; without its records it begins on the game
        // screen, like a new one.
        player.WaitForScreen("game_screen");
        tests::Puzzler(player).PlacePiece();
        // Starting is not enough: a piece placed after the damage must also be saved and survive a
        // kill.
        player.KillAndRestart();
        player.WaitForScreen("game_screen");
        const auto& level = *ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel;
        EXPECT_EQ(level.Data->IdsOfMatchedPieces().size(), 1u);
    }
}

TEST(StartTest, TheConfigurationCanKeepATabletInLandscape) {
    for (int lock : {0, 1}) {
        tests::GamePlayer player({.Device = "tablet"});
        player.GetScenario().Configuration["orientation_lock"] = lock;
        // The game is already running with the old configuration, so it takes a restart for the
        // lock to count.
        player.Restart();
        player.WaitForScreen("game_screen");
        App().GetWindow().Turn(ScreenOrientation::Portrait);
        player.Seconds(1);
        // Without the lock the tablet turns to portrait and is higher than wide; with it the width
        // stays greater.
        EXPECT_EQ(App().Device().Width > App().Device().Height, lock == 1);
    }
}

TEST(StartTest, RemovedUserDataIsGoneForGood) {
    using savedata::PlayerData;
    tests::GamePlayer player;
    player.WaitForScreen("game_screen");
    ProjectContext::GetInstance<PlayerData>()->SetIsSoundDisabled(true);
    player.Restart();
    player.WaitForScreen("game_screen");
    // Shows that the flag really is saved; otherwise its absence after the removal would prove
    // nothing.
    EXPECT_TRUE(ProjectContext::GetInstance<PlayerData>()->IsSoundDisabled());
    int removed = 0;
    auto remove = [&] {
        ProjectContext::GetInstance<platform::IJexoAppController>()->RemoveUserData([&] { ++removed; });
        // Memory must be cleared at once, even if the files can't be deleted; the callback counts
        // only successful removals.
        EXPECT_FALSE(ProjectContext::GetInstance<PlayerData>()->IsSoundDisabled());
    };
    // Something can't be deleted: nothing that was in memory comes back for that.
    const std::filesystem::path preferences = player.DataFolder() / "preferences.json";
    std::filesystem::remove(preferences);
    std::filesystem::create_directories(preferences / "in the way");
    ExpectLogged("wipe_data");
    remove();
    EXPECT_EQ(removed, 0);
    std::filesystem::remove_all(preferences);
    // The failed removal has already cleared the flag in memory, so it is set again to give the
    // second one something to remove.
    ProjectContext::GetInstance<PlayerData>()->SetIsSoundDisabled(true);
    remove();
    EXPECT_EQ(removed, 1);
    ProjectContext::GetInstance<PlayerData>()->SetLevelsAttempts(1);  // writes the record anew
    player.Restart();
    player.WaitForScreen("game_screen");
    EXPECT_FALSE(ProjectContext::GetInstance<PlayerData>()->IsSoundDisabled());
}

TEST(StartTest, UserDataThatIsRemovedWhileTheGameStartsIsGoneToo) {
    using savedata::PlayerData;
    tests::GamePlayer player;
    player.WaitForScreen("game_screen");
    ProjectContext::GetInstance<PlayerData>()->SetIsSoundDisabled(true);
    player.Restart();
    player.Frames(2);
    // The test needs this moment: the app controller is there already, but the player data is not.
    ASSERT_FALSE(ProjectContext::GetInstance<PlayerData>());
    int removed = 0;
    ProjectContext::GetInstance<platform::IJexoAppController>()->RemoveUserData([&] { ++removed; });
    // The removal has to wait until the start is further on; its callback has come by the time the
    // game screen shows.
    EXPECT_EQ(removed, 0);
    player.WaitForScreen("game_screen");
    EXPECT_EQ(removed, 1);
    EXPECT_FALSE(ProjectContext::GetInstance<PlayerData>()->IsSoundDisabled());
    EXPECT_EQ(player.Mistakes, "");
}

}  // namespace
}  // namespace vellicor::start
