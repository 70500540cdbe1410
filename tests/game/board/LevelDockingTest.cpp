/*
 * Measures how the picture of a level takes the place that a rectangle gives it, at once or after
 * a short way. The docking tests start on a made-up board, hand a rectangle to the level, let the
 * player run time on and compare the world bounds of the wall with those of the rectangle. The
 * counter `arrivals` shows that the way ends once, also when something cuts it short. The last
 * test watches the whole field shrink as it hides.
 */
#include <gtest/gtest.h>

#include "engine/drawing/SpriteRenderer.h"
#include "game/board/GameField.h"
#include "game/board/LevelPlay.h"
#include "tests/support/BoardScene.h"
#include "tests/support/Player.h"

namespace vellicor::game {
namespace {

using tests::BoardScene;

struct LevelDockingTest : ::testing::Test {
    tests::Player player{{.Begin = [] { BoardScene::ShowMadeUp(1, 200); }}};
    BoardScene& scene = BoardScene::Current();
    LevelPlay& level = scene.GetLevel();
    Rectangle* place = nullptr;  // higher than wide
    int arrivals = 0;

    void SetUp() override {
        place = scene.GetNode()->AddChild("Place")->Add<Rectangle>();
        place->SetSizeDelta({100, 150});
        place->SetAnchoredPosition({50, 80});
    }
    void Attach(bool scaleFromZero = false) {
        level.AttachLevelToRectTransform(place, scaleFromZero, [this] { ++arrivals; });
    }
    Area Picture() const {
        return level.LevelTransform()->Find("Background/Wall")->Get<SpriteRenderer>()->WorldBounds();
    }
    // The picture is square, so the shorter side of the place decides its size: in a place of 100
    // by 150 it is as wide as the place and leaves room above and below.
    void ExpectThatItFits(const Rectangle& where) const {
        const Area picture = Picture(), target = where.WorldBounds();
        EXPECT_LT(Distance(picture.Center(), target.Center()), 1e-3f);
        EXPECT_NEAR(picture.width, std::min(target.width, target.height), 1e-3f);
        EXPECT_NEAR(picture.height, picture.width, 1e-3f);
    }
};

TEST_F(LevelDockingTest, ThePictureFitsItsPlaceAtOnce) {
    ExpectThatItFits(*scene.GameFieldRect());
    place->SetPivot({0, 1});
    level.InstantAttachToRectTransform(place);
    ExpectThatItFits(*place);
}

TEST_F(LevelDockingTest, ItMovesToAnotherPlaceAndStaysThere) {
    for (bool scaleFromZero : {false, true}) {
        SCOPED_TRACE(scaleFromZero);
        arrivals = 0;
        level.InstantAttachToRectTransform(scene.GameFieldRect());
        Attach(scaleFromZero);
        // The way takes more than 0.4 and at most 0.8 seconds. In between the picture must not
        // have its final size yet, whether it grows from zero or not.
        player.Seconds(0.4);
        EXPECT_EQ(arrivals, 0);
        EXPECT_GT(std::abs(Picture().width - place->WorldBounds().width), 0.01f);
        player.Seconds(0.4);
        EXPECT_EQ(arrivals, 1);
        ExpectThatItFits(*place);

        const Vec2 before = Picture().Center();
        place->SetAnchoredPosition(place->AnchoredPosition() + Vec2{-20, 30});
        // The skipped frame leaves the picture exactly where it was although its place has moved;
        // the frame after that catches up.
        level.SkipOneFrame();
        player.Frame();
        EXPECT_EQ(Picture().Center(), before);
        player.Frame();
        ExpectThatItFits(*place);
    }
}

TEST_F(LevelDockingTest, ATurnedScreenEndsTheWayThere) {
    Attach();
    player.Seconds(0.2);
    place->SetSizeDelta({60, 60});
    // The update doesn't call back itself; the callback comes with the next frame.
    // InstantAttachToRectTransform, in contrast, has called back by the time it returns.
    level.ForceUpdateOfAttachedLevel();
    EXPECT_EQ(arrivals, 0);
    player.Frame();
    EXPECT_EQ(arrivals, 1);
    ExpectThatItFits(*place);
    player.Seconds(1);
    EXPECT_EQ(arrivals, 1);
    ExpectThatItFits(*place);
}

TEST_F(LevelDockingTest, APlaceThatIsTakenAtOnceEndsTheWayToAnother) {
    Attach();
    player.Seconds(0.2);
    place->SetSizeDelta({60, 60});
    level.InstantAttachToRectTransform(place);
    EXPECT_EQ(arrivals, 1);
    ExpectThatItFits(*place);
    player.Seconds(1);
    EXPECT_EQ(arrivals, 1);
    ExpectThatItFits(*place);
}

TEST_F(LevelDockingTest, TheBoardShrinksAway) {
    int hidden = 0;
    GameField& field = *scene.GetGameField();
    field.StartHideAnimation([&] { ++hidden; });
    player.Seconds(0.9);
    EXPECT_EQ(hidden, 0);
    player.Seconds(0.3);
    EXPECT_EQ(hidden, 1);
    EXPECT_EQ(field.GetNode()->Scale(), Vec3(0.7f, 0.7f, 0.7f));
}

}  // namespace
}  // namespace vellicor::game
