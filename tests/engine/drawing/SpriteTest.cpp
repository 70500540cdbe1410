/*
 * Draws two overlapping squares and reads single pixels to check that the sorting order decides
 * which is in front, and the sibling order where sorting orders are equal.
 */
#include "tests/engine/drawing/DrawingScene.h"

namespace vellicor::engine {
namespace {

using SpriteTest = DrawingScene;

TEST_F(SpriteTest, StandsWhereItsNodeStandsAndKeepsTheOrder) {
    SpriteRenderer* below = AddSprite(OneColor(Red, 40, 40), {0, 0});
    SpriteRenderer* above = AddSprite(OneColor(Blue, 40, 40), {1, 1});
    tests::Picture picture = Shot();
    EXPECT_TRUE(Shows(picture, 135, 115, Red));
    EXPECT_TRUE(Shows(picture, 155, 95, Blue));
    EXPECT_TRUE(Shows(picture, 10, 10, White));

    below->SetSortingOrder(1);
    EXPECT_TRUE(Shows(Shot(), 155, 95, Red));
    EXPECT_GT(below->Depth(), above->Depth());
    above->SetSortingOrder(1);
    EXPECT_TRUE(Shows(Shot(), 155, 95, Blue));
    // Both have order 1 now, so the later sibling wins.
    below->GetNode()->SetAsLastSibling();
    EXPECT_TRUE(Shows(Shot(), 155, 95, Red));
}

}  // namespace
}  // namespace vellicor::engine
