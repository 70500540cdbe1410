/*
 * Checks the number helpers at the values where they change their answer: halves, tolerances,
 * edges of areas, full turns and the bounds of random ranges. The tests need no application and
 * work on plain values.
 */
#include <gtest/gtest.h>

#include "engine/Math.h"
#include "engine/Random.h"

namespace vellicor::engine {
namespace {

TEST(MathTest, RoundsHalvesToTheEvenNeighbour) {
    // Halves go to the even side, so 0.5 gives 0 while 1.5 and 2.5 both give 2; 2.51 is past the
    // half and gives 3.
    for (auto [number, expected] : {std::pair{0.5f, 0}, {1.5f, 2}, {2.5f, 2}, {-0.5f, 0}, {-1.5f, -2}, {2.51f, 3}}) {
        EXPECT_EQ(RoundToInt(number), expected) << number;
    }
}

TEST(MathTest, TellsEqualFromNearlyEqual) {
    // The tolerance grows with the numbers: at 1000 a difference of about 0.0009 passes and 0.002
    // doesn't.
    EXPECT_TRUE(Approximately(1000, 1000.0009f));
    EXPECT_FALSE(Approximately(1000, 1000.002f));
    EXPECT_TRUE(Approximately(0, 0));
    EXPECT_FALSE(Approximately(0, 1e-20f));  // near 0 everything counts
    EXPECT_TRUE(Approximately(Vec3(1, 2, 3), Vec3(1.000009f, 2, 3)));
    EXPECT_FALSE(Approximately(Vec3(1, 2, 3), Vec3(1.00002f, 2, 3)));
    EXPECT_FALSE(Approximately(White, White.WithAlpha(0.9999f)));
}

TEST(MathTest, AnAreaHasItsLeftAndBottomEdges) {
    // Corner (1, 2) with size 3 by 4, so x runs from 1 to below 4 and y from 2 to below 6.
    Area area{1, 2, 3, 4};
    EXPECT_TRUE(area.Contains({1, 2}));
    EXPECT_TRUE(area.Contains({3.99f, 5.99f}));
    EXPECT_FALSE(area.Contains({4, 3}));
    EXPECT_FALSE(area.Contains({2, 6}));
}

TEST(MathTest, AnglesReadBackWithinATurn) {
    // Angles read back from 0 up to a full turn, so -90 becomes 270 and 450 becomes 90.
    for (auto [set, read] : {std::pair{-90.0f, 270.0f}, {450.0f, 90.0f}, {360.0f, 0.0f}, {-0.001f, 359.999f}}) {
        EXPECT_NEAR(Quat::AroundZ(set).Euler().z, read, 0.01f) << set;
    }
    Vec3 mixed = Quat::FromEuler({20, 40, 300}).Euler();
    EXPECT_NEAR(mixed.x, 20, 0.01f);
    EXPECT_NEAR(mixed.y, 40, 0.01f);
    EXPECT_NEAR(mixed.z, 300, 0.01f);
}

TEST(MathTest, ChanceStaysWithinItsRangeAndRepeats) {
    Random random(7), same(7);
    int seen[3] = {};
    for (int i = 0; i < 300; ++i) {
        int number = random.Range(4, 7);
        ASSERT_TRUE(number >= 4 && number < 7);
        ++seen[number - 4];
        EXPECT_EQ(number, same.Range(4, 7));
        float real = random.Range(-1.0f, 1.0f);
        EXPECT_TRUE(real >= -1 && real <= 1);
        // Matches the float drawn from random above; without it the two generators would fall out
        // of step.
        same.Value();
    }
    // 100 of each number are expected in 300 draws, so 60 leaves room for chance while still
    // noticing a lopsided range.
    for (int count : seen) EXPECT_GT(count, 60);
    // An empty range gives back its lower bound.
    EXPECT_EQ(random.Range(5, 5), 5);
}

}  // namespace
}  // namespace vellicor::engine
