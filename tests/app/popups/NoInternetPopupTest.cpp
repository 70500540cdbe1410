/*
 * Runs the game in a simulated player and opens the no internet popup over the gallery and over
 * the board. The tests drive it by taps, Back and passing seconds, then look at the window stack,
 * at nodes found by name and, for the board, at a pixel of the picture. What is drawn or gone is
 * checked after a second of play, while the screen id is checked at once.
 */
#include <gtest/gtest.h>

#include "app/navigation/ScreenManager.h"
#include "app/popups/NoInternetPopupController.h"
#include "app/popups/SomethingWrongPopup.h"
#include "core/di/ProjectContext.h"
#include "engine/drawing/Image.h"
#include "tests/support/Game.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::app {
namespace {

TEST(NoInternetPopupTest, SaysItOnEveryScreen) {
    // A null Title skips the search for the text, as in the Arabic case; the other checks still
    // run.
    const struct {
        const char *Device, *Language, *Title;
        NoInternetPopupType Type;
    } cases[] = {
        {"phone-16-9", "de", "Kein Internet", NoInternetPopupType::General},
        {"tablet-landscape", "en", "No internet", NoInternetPopupType::DC},
        {"phone", "ar", nullptr, NoInternetPopupType::General},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Device);
        tests::GamePlayer player({.Device = c.Device, .Languages = {c.Language}});
        player.WaitForScreen("game_screen");
        ProjectContext::GetInstance<ScreenManager>()->LoadGalleryScreen({}, GalleryScreenType::Main, "test");
        player.WaitForScreen("gallery_screen");
        auto windows = ProjectContext::GetInstance<ui::WindowsManager>();
        windows->Open<NoInternetPopupController>(NoInternetPopupConfig{.PopupType = c.Type}, true);
        EXPECT_EQ(ScreenManager::ActualScreenId(), "no_internet");
        player.Seconds(1);
        player.Keep(std::string("no-internet-") + c.Device);
        if (c.Title) EXPECT_TRUE(player.TryFind(c.Title));
        const float dim = player.Find("NoInternet/Dim")->Get<Image>()->Alpha();
        EXPECT_TRUE(dim > 0.3f && dim < 0.7f) << dim;  // one still sees where one is
        player.Tap("Panel/Ok");
        player.Seconds(1);
        EXPECT_FALSE(player.TryFind("NoInternet/Panel"));
    }
}

TEST(NoInternetPopupTest, ClosesItselfAndNotTheWindowThatItsActionOpens) {
    tests::GamePlayer player({.Scenario = "five-pictures"});
    player.WaitForScreen("gallery_screen");
    auto windows = ProjectContext::GetInstance<ui::WindowsManager>();
    auto onOk = [windows] { windows->Open<SomethingWrongPopupController>(true); };
    windows->Open<NoInternetPopupController>(NoInternetPopupConfig{.OnOkClick = onOk}, true);
    player.Seconds(1);
    // Back has to run OnOkClick just as Ok would, or there would be no second window to tap below.
    player.Back();
    player.Seconds(1);
    EXPECT_FALSE(player.TryFind("NoInternet/Panel"));
    // This tap needs the new window to be still there, so it fails if the popup closes whatever is
    // on top instead of itself.
    player.Tap("SomethingWrong/Panel/Ok");
    player.Seconds(1);
    EXPECT_EQ(windows->GetTop()->ScreenId(), "gallery_screen");
    EXPECT_TRUE(windows->GetTop()->IsSubscribed());
}

TEST(NoInternetPopupTest, StandsOverTheBoard) {
    tests::Player player({.Scale = 0.25f, .Begin = tests::BeginGame});
    player.Seconds(5);  // the board is there
    ASSERT_EQ(ScreenManager::ActualScreenId(), "game_screen");
    ProjectContext::GetInstance<ui::WindowsManager>()->Open<NoInternetPopupController>(NoInternetPopupConfig{}, true);
    player.Seconds(1);
    // The sample is taken at the button's height shifted by 8% of the screen's width: on a screen
    // 200 wide that is 16, and the column below is 0.09 * 200 = 18. Place and the picture count y
    // from opposite edges, hence the subtraction from Height.
    const Vec2 margin = player.Place(player.Find("NoInternet/Panel/Ok")) + Vec2{0, 0.08f * player.ScreenSize().x};
    const tests::Picture seen = player.Look();
    const auto& pixel =
        seen.At(static_cast<int>(0.09f * player.ScreenSize().x), seen.Height - static_cast<int>(margin.y));
    // The smallest channel is 255 only for pure white, so a tint or the dimmed board at that spot
    // would fail.
    EXPECT_EQ(std::min({pixel.r, pixel.g, pixel.b}), 255);  // its card
}

}  // namespace
}  // namespace vellicor::app
