/*
 * Plays a window's fades and records their start and end callbacks as one string, so that both the
 * order and the number of calls are checked.
 */
#include <gtest/gtest.h>

#include "engine/Scenes.h"
#include "screens/common/FadeAnimation.h"
#include "tests/support/Player.h"

namespace vellicor::screens {
namespace {

// Members are initialised in the order they are declared: the player has to come before the
// window, and the window before the components added to it.
struct FadeAnimationTest : ::testing::Test {
    tests::Player player;
    Node* window = App().GetScenes().Root()->AddChild();
    CanvasGroup* group = window->Add<CanvasGroup>();
    FadeAnimation* fade = window->Add<FadeAnimation>();
    std::string said;

    Action Say(const char* what) {
        return [this, what] { said += what; };
    }
};

TEST_F(FadeAnimationTest, ShowsAndHides) {
    fade->PlayShow(Say("show "), Say("shown "));
    EXPECT_EQ(said, "show ");
    EXPECT_EQ(group->Alpha(), 0);
    player.Seconds(0.4);
    EXPECT_EQ(said, "show shown ");
    EXPECT_EQ(group->Alpha(), 1);
    fade->PlayHide(Say("hide "), Say("hidden "));
    player.Seconds(0.1);
    // Unlike a show, a hide does not make its start call at once: after 0.1 seconds nothing new
    // has been said.
    EXPECT_EQ(said, "show shown ");
    player.Seconds(0.3);
    EXPECT_EQ(said, "show shown hide hidden ");
    EXPECT_EQ(group->Alpha(), 0);
}

TEST_F(FadeAnimationTest, TakesInputAtOnceIfTold) {
    fade->Initialize(true);
    fade->PlayShow(Say("show "), Say("shown "));
    player.Seconds(0.4);
    EXPECT_EQ(said, "show shown ");
}

TEST_F(FadeAnimationTest, WhoWaitsForAFadeIsAlwaysAnswered) {
    fade->PlayShow(Say("show "), Say("shown "));
    player.Frame();
    fade->PlayHide(Say("hide "), Say("hidden "));
    // Starting the hide ends the unfinished show, and its end callback runs inside PlayHide.
    EXPECT_EQ(said, "show shown ");
    player.Frame();
    // Destroying the window in the middle of the hide must still release whoever waits for it,
    // with both calls in order.
    window->Destroy();
    player.Frame();
    EXPECT_EQ(said, "show shown hide hidden ");
}

}  // namespace
}  // namespace vellicor::screens
