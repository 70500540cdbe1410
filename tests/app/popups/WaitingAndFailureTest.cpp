/*
 * Checks the popups that make a player wait or tell of a failure, over a gallery that has already
 * appeared. One fixture holds the running game, its window manager and two counters that the
 * windows' callbacks raise. The tests open and close windows, let seconds pass, and compare the
 * counters and the top window. That way a callback that is lost or runs twice shows up, and so
 * does a window closed by mistake.
 */
#include <gtest/gtest.h>

#include "app/loading/LoadingWindow.h"
#include "app/popups/LocalLoadingWindow.h"
#include "app/popups/NoInternetPopupController.h"
#include "app/popups/SomethingWrongPopup.h"
#include "core/di/ProjectContext.h"
#include "retention/extra_pieces/ui/EventEndPopups.h"
#include "retention/streak/AffirmationGreetingPopup.h"
#include "tests/support/BrokenWindow.h"
#include "tests/support/Game.h"
#include "ui/windows/core/WindowsManager.h"
#include "ui/windows/popups/JexoPopupController.h"

namespace vellicor::app {
namespace {

// The player is made together with the fixture, but the window manager is fetched in SetUp, once
// the gallery is there.
struct MenuPopupsTest : testing::Test {
    tests::GamePlayer player{{.Scenario = "five-pictures"}};
    Ref<ui::WindowsManager> windows;
    int shown = 0, closed = 0;

    void SetUp() override {
        player.WaitForScreen("gallery_screen");
        player.Seconds(1);
        windows = ProjectContext::GetInstance<ui::WindowsManager>();
    }
    // Raises shown when the loader has appeared and closed when it goes. Without seconds it has no
    // time limit and stays until something closes it.
    void OpenLoader(std::optional<float> seconds) {
        windows->Open<LocalLoadingWindowController>(
            LocalLoadingWindowSettings{[this] { ++shown; }, [this] { ++closed; }, seconds}, true);
    }
};

TEST_F(MenuPopupsTest, SomethingWrongReplacesTheLoadingWindowAndLeadsToTheTickets) {
    auto loading = ProjectContext::GetInstance<LoadingWindow>();
    // Shown by hand, so that opening the popup has a loading window to take away.
    loading->Show();
    windows->Open<SomethingWrongPopupController>(true);
    player.Seconds(1);
    EXPECT_FALSE(loading->IsShow());
    player.Tap("Contact us");
    player.Seconds(1);
    EXPECT_FALSE(windows->IsOpened<SomethingWrongPopupController>());
    EXPECT_TRUE(player.TryFind("Your requests"));
}

TEST_F(MenuPopupsTest, TheLoaderStaysUntilItIsClosedOrItsTimeIsUp) {
    OpenLoader(std::nullopt);
    player.Seconds(3);
    EXPECT_EQ(std::pair(shown, closed), std::pair(1, 0));
    windows->Back();
    player.Seconds(0.5);
    EXPECT_EQ(closed, 1);

    OpenLoader(1);
    // The limit of 1 s starts after the fade, so at 1.3 s the loader is still open, and at 1.3 +
    // 0.5 = 1.8 s it is gone.
    player.Seconds(1.3);  // the time counts from the end of its fade
    EXPECT_TRUE(windows->IsOpened<LocalLoadingWindowController>());
    player.Seconds(0.5);
    // The counters go on from the first loader, hence 2 and 2 rather than 1 and 1.
    EXPECT_EQ(std::pair(shown, closed), std::pair(2, 2));
    EXPECT_EQ(windows->GetTop()->ScreenId(), "gallery_screen");
}

TEST_F(MenuPopupsTest, ALoaderThatIsClosedEarlyClosesNothingElseLater) {
    for (double seconds : {0.1, 0.6}) {  // while it appears, and while its time runs
        SCOPED_TRACE(seconds);
        shown = closed = 0;
        OpenLoader(1);
        player.Seconds(seconds);
        windows->GetController<LocalLoadingWindowController>()->Close();
        player.Seconds(0.3);
        windows->Open<SomethingWrongPopupController>(true);
        // Two seconds outlast the loader's limit of one, so a timer left running would close the
        // popup that is now on top.
        player.Seconds(2);
        // Closed at 0.1 s, the loader hasn't finished appearing: its shown callback doesn't run,
        // not even later, but the closed one does. Closed at 0.6 s, it has run both once.
        EXPECT_EQ(std::pair(shown, closed), std::pair(seconds > 0.4 ? 1 : 0, 1));
        EXPECT_FALSE(player.TryFind("Loader/Dim"));
        ASSERT_EQ(windows->GetTop()->ScreenId(), "something_wrong_popup");
        // Takes the popup away, so that the next round starts from the gallery again.
        player.Back();
        player.Seconds(1);
    }
}

// Whoever waits for the button of a window that can't be shown goes on as if the player had pressed it.
TEST_F(MenuPopupsTest, ABrokenWindowAnswersAsIfItHadBeenClosed) {
    using namespace retention;
    // The same action is the answer of all four windows, so closed counts answers whichever window
    // gives them.
    const Action answer = [this] { ++closed; };
    const std::pair<const char*, Action> windowsThatBreak[] = {
        {"message",
         [&] {
             // Breaking comes before opening, here and in the other cases, so the window meets the
             // fault when it is opened.
             tests::BreakWindow<ui::JexoPopupView>(*windows, "button1");
             auto data = std::make_shared<ui::JexoPopupData>("common_ok", std::nullopt, "test",
                                                             ui::JexoPopupButtonData{"common_ok", answer});
             windows->Open<ui::JexoPopupController>(data, true);
         }},
        {"no internet",
         [&] {
             tests::BreakWindow<NoInternetPopupView>(*windows, "okButton");
             windows->Open<NoInternetPopupController>(NoInternetPopupConfig{.OnOkClick = answer}, true);
         }},
        {"greeting",
         [&] {
             tests::BreakWindow<AffirmationGreetingPopupView>(*windows, "closeButton");
             windows->Open<AffirmationGreetingPopupController>(AffirmationGreetingPopupSettings{"hello", answer}, true);
         }},
        {"time is up",
         [&] {
             tests::BreakWindow<TimeIsUpPopupView>(*windows, "okButton");
             windows->Open<TimeIsUpPopupController>(EventEndPopupSettings{answer}, true);
         }},
    };
    for (const auto& [name, open] : windowsThatBreak) {
        SCOPED_TRACE(name);
        closed = 0;
        open();
        player.Seconds(2);
        // Exactly one: without an answer the waiting code would be stuck, and with two it would go
        // on twice.
        EXPECT_EQ(closed, 1);
        EXPECT_EQ(windows->GetTop()->ScreenId(), "gallery_screen");
        EXPECT_TRUE(windows->GetTop()->IsSubscribed());
    }
}

}  // namespace
}  // namespace vellicor::app
