/*
 * Runs the whole game and checks what the player meets in the menu: which window gets the back
 * key, which screen counts as the current one, and how the gallery opens with or without a change
 * of scene. SetUp leads each test to the gallery first. The window manager and the loading window
 * come from ProjectContext, so the tests work on the game's own objects.
 */
#include <gtest/gtest.h>

#include "app/loading/LoadingWindow.h"
#include "app/navigation/BackKey.h"
#include "app/navigation/SceneHelper.h"
#include "app/navigation/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "savedata/sync/SyncDataPoint.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Game.h"
#include "ui/windows/core/WindowsManager.h"
#include "ui/windows/popups/JexoPopupController.h"

namespace vellicor::app {
namespace {

// The whole game, in the menu.
struct ScreensTest : ::testing::Test {
    tests::GamePlayer Player;

    void SetUp() override {
        Player.WaitForScreen("game_screen");
        ProjectContext::GetInstance<ScreenManager>()->LoadGalleryScreen({}, GalleryScreenType::Main, "game_screen");
        Player.WaitForScreen("gallery_screen");
    }
    static ui::WindowsManager& Windows() { return *ProjectContext::GetInstance<ui::WindowsManager>(); }
    static LoadingWindow& Loading() { return *ProjectContext::GetInstance<LoadingWindow>(); }
};

TEST_F(ScreensTest, TheBackKeyReachesTheWindowAfterAMoment) {
    int escapes = 0, presses = 0;
    Windows().SetOnEscape([&] { ++escapes; });
    // Counts each press, whether or not the window's own action runs; the test ends with three
    // presses and one escape.
    BackKey::OnEscape().AddCall(&Windows(), [&] { ++presses; });
    // This press comes too soon after the gallery has opened, so the window doesn't get it; the
    // one half a second later does get through.
    Player.Back();
    Player.Seconds(0.1);
    EXPECT_EQ(escapes, 0);
    Player.Seconds(0.4);
    Windows().SetOnEscape([&] { ++escapes; });  // the gallery has set its own meanwhile
    Player.Back();
    Player.Seconds(0.1);
    EXPECT_EQ(escapes, 1);
    Loading().Show();
    Windows().SetOnEscape([&] { ++escapes; });
    Player.Back();
    Player.Seconds(0.1);
    EXPECT_EQ(escapes, 1);  // the loading window has it
    EXPECT_EQ(presses, 3);
}

TEST_F(ScreensTest, TheBackKeyClosesAPopupWithoutABackAction) {
    // The button's action reports a failure, so the back key must close the popup without counting
    // as a click on it.
    auto data = std::make_shared<ui::JexoPopupData>("common_ok", std::nullopt, "note",
                                                    ui::JexoPopupButtonData{"common_ok", [] { ADD_FAILURE(); }});
    data->BackButtonClick = nullptr;
    Windows().Open<ui::JexoPopupController>(data, true);
    Player.Seconds(0.5);
    Player.Back();
    Player.Seconds(0.5);
    EXPECT_FALSE(Windows().IsOpened<ui::JexoPopupController>());
    EXPECT_NE(Windows().GetTop(), nullptr);
}

TEST_F(ScreensTest, AScreenThatClosesByItselfLeavesThePlayerOnTheOneBeneath) {
    Windows().Open<ui::JexoPopupController>(
        std::make_shared<ui::JexoPopupData>("common_ok", std::nullopt, "note",
                                            ui::JexoPopupButtonData{"common_ok", {}}),
        true);
    Player.Seconds(0.5);
    // The popup has taken over as the current screen; closing it must bring back the id of the one
    // beneath, without a new request for the gallery.
    EXPECT_NE(ScreenManager::ActualScreenId(), "gallery_screen");
    Windows().Close<ui::JexoPopupController>(true);
    Player.Seconds(0.5);
    EXPECT_EQ(ScreenManager::ActualScreenId(), "gallery_screen");
}

TEST_F(ScreensTest, TheGalleryOpensAtOnceInTheMenuElseBehindTheLoadingWindow) {
    auto screens = ProjectContext::GetInstance<ScreenManager>();
    int opened = 0;
    screens->LoadGalleryScreen([&] { ++opened; }, GalleryScreenType::LastActive, "me");
    // Already in the menu, the callback runs within the call, so no time has to pass.
    EXPECT_EQ(opened, 1);
    EXPECT_FALSE(Loading().IsShow());
    SceneHelper::LoadScene(ProjectScenes::Bootstrap);
    // The different amounts tell who was called: 1 + 10 = 11 means that only the later request was
    // answered, while 111 would mean both.
    screens->LoadGalleryScreen([&] { opened += 100; }, GalleryScreenType::Main, "me");
    screens->LoadGalleryScreen([&] { opened += 10; }, GalleryScreenType::Main, "me");  // takes its place
    EXPECT_TRUE(Loading().IsShow());
    EXPECT_EQ(SceneHelper::CurrentScene(), ProjectScenes::Menu);
    std::string synced;
    using savedata::SyncDataPoint;
    // The count stays at 1 until the gallery answers, so a handler that runs after that writes
    // "late" instead of its own word.
    SyncDataPoint::OnSyncRemoteToLocal().AddCall(&Loading(), [&] { synced += opened > 1 ? "late " : "in "; });
    SyncDataPoint::OnSyncLocalToRemote().AddCall(&Loading(), [&] { synced += opened > 1 ? "late " : "out "; });
    Player.WaitUntil("the gallery", [&] { return opened > 1; });
    EXPECT_EQ(synced, "in out ");  // before the screen opens
    EXPECT_EQ(opened, 11);
    EXPECT_FALSE(Loading().IsShow());
}

TEST_F(ScreensTest, TheGalleryOpensThoughTheProgressCannotBeSynchronised) {
    ExpectLogged("no cloud");
    // The exception must end in the log and not stop the loading, or the gallery wouldn't open and
    // the loading window would stay.
    savedata::SyncDataPoint::OnSyncRemoteToLocal().AddCall(&Loading(), [] { throw std::runtime_error("no cloud"); });
    SceneHelper::LoadScene(ProjectScenes::Bootstrap);
    bool isOpen = false;
    ProjectContext::GetInstance<ScreenManager>()->LoadGalleryScreen([&] { isOpen = true; }, GalleryScreenType::Main,
                                                                    "me");
    Player.WaitUntil("the gallery", [&] { return isOpen; });
    EXPECT_FALSE(Loading().IsShow());
}

}  // namespace
}  // namespace vellicor::app
