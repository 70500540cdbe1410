/*
 * Puts the hand on a canvas and samples its alpha, place and current clip along two loops: a drag
 * that repeats from start to target, and a tap that lasts until the hand fades or leaves. Waits
 * add up within a test, so changing one shifts the checks after it.
 */
#include <gtest/gtest.h>

#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"
#include "engine/drawing/Canvas.h"
#include "game/hints/HandAnimation.h"
#include "game/hints/InstallHints.h"
#include "tests/support/Player.h"

namespace vellicor::game {
namespace {

struct HandAnimationTest : ::testing::Test {
    tests::Player Player;
    Node* Stage = nullptr;
    HandAnimation* Hand = nullptr;

    void SetUp() override {
        InstallHintClasses();
        Stage = App().GetScenes().Root()->AddChild("Canvas");
        Stage->Add<Canvas>();
        Hand = App().GetAssets().Get<Template>("game/hints/Hand")->Instantiate(Stage)->Get<HandAnimation>();
        // Gives the new components two frames before a test uses them.
        Player.Frames(2);
    }
    float Alpha() { return Hand->Get<SkeletonGraphic>()->Alpha(); }
    bool Plays(const char* clip) { return Hand->GetInChildren<Animator>()->IsPlaying(clip); }
    Vec2 At() {
        Vec3 place = Hand->GetNode()->WorldPosition();
        return {place.x, place.y};
    }
};

TEST_F(HandAnimationTest, DragsAgainAndAgain) {
    Vec3 origin{-1, -2, 0};
    EXPECT_EQ(Alpha(), 0);
    // Both ends are passed as functions and not as points, so a new round can pick up a start that
    // has moved.
    Hand->PlayDragLoop([&] { return origin; }, [] { return Vec3(1, 2, 0); });
    Player.Seconds(0.25);
    EXPECT_EQ(At(), Vec2(-1, -2));
    EXPECT_GT(Alpha(), 0.4f);
    EXPECT_LT(Alpha(), 1);
    Player.Seconds(0.2);
    EXPECT_TRUE(Plays("3CursorPressToTheScreenV1Glow"));
    Player.Seconds(1.13);  // half of the way's time: three quarters of the way
    EXPECT_TRUE(Plays("4CursorOnTheScreenSstaticV1Glow"));
    // After 1.58 s in all: -1 + 0.75 * 2 = 0.5, and below -2 + 0.75 * 4 = 1.
    EXPECT_NEAR(At().x, 0.5, 0.05);
    EXPECT_NEAR(At().y, 1, 0.1);
    Player.Seconds(1.15);
    EXPECT_TRUE(Plays("5CursorRemovedFromTheScreenV1Glow"));
    EXPECT_EQ(At(), Vec2(1, 2));
    origin.x = -3;  // the deck was scrolled meanwhile
    Player.Seconds(0.7);
    EXPECT_EQ(Alpha(), 0);
    // The faded hand stays at the target; the new start is used only when the next round begins,
    // as the check at -3 shows.
    EXPECT_EQ(At(), Vec2(1, 2));
    Player.Seconds(0.65);
    EXPECT_EQ(At(), Vec2(-3, -2));
    EXPECT_GT(Alpha(), 0);
    Hand->Hide();
    Player.Seconds(0.5);
    EXPECT_EQ(Alpha(), 0);
    EXPECT_FALSE(Hand->IsPlaying());
}

TEST_F(HandAnimationTest, TapsUntilItFadesAway) {
    Hand->PlayTapLoop();
    Player.Seconds(3);
    EXPECT_EQ(Alpha(), 1);
    EXPECT_TRUE(Plays("2CursorDoubletap"));
    EXPECT_FALSE(Hand->IsPlaying());  // the clip goes on by itself
    Hand->FadeOutAndHide();
    Player.Seconds(0.2);
    // The fade counts as playing; between 0.2 and 0.4 s it ends and stops the clip too.
    EXPECT_TRUE(Hand->IsPlaying());
    EXPECT_GT(Alpha(), 0);
    Player.Seconds(0.2);
    EXPECT_EQ(Alpha(), 0);
    EXPECT_FALSE(Plays("2CursorDoubletap"));

    Hand->PlayTapLoop();
    Player.Seconds(0.5);
    Hand->Leave();
    // Leaving, unlike fading, no longer counts as playing, although the hand can still be seen.
    Player.Frames(2);
    EXPECT_FALSE(Hand->IsPlaying());
    EXPECT_GT(Alpha(), 0);
    Hand->PlayTapLoop();  // called back meanwhile
    Player.Seconds(0.5);
    // A new loop cancels the leaving; otherwise the alpha would have gone to 0.
    EXPECT_EQ(Alpha(), 1);
    Hand->Leave();
    Player.Seconds(0.2);
    EXPECT_EQ(Alpha(), 0);
}

}  // namespace
}  // namespace vellicor::game
