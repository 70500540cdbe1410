/*
 * Checks the rules of pouring, the search for a solution and the geometry of liquid in a leaning
 * flask, all without a screen. Levels are written as text, turned into flasks by FlasksOf, changed
 * in place by the rules and compared as text again. The solver is judged by those same rules: its
 * pours must be legal when played in order. The vessel is judged by area, since a band of liquid
 * has to keep its share at whatever tilt.
 */
#include <gtest/gtest.h>

#include "engine/Random.h"
#include "liveops/events/watersort/game/TiltedVessel.h"
#include "liveops/events/watersort/game/WaterSortSolver.h"
#include "tests/liveops/events/watersort/WaterSortFlasks.h"

namespace vellicor::watersort {
namespace {

using tests::FlasksOf, tests::TextOf;

// A pour takes the run of equal colours on top, cut to the room in the target: "0111 01" has a run
// of three but room for two, so a single 1 stays behind.
TEST(WaterSortRulesTest, APourMovesAsMuchOfTheTopColourAsFits) {
    const struct {
        const char *Before, *After;  // null if the pour is refused
        bool Completes = false;
    } cases[] = {
        {"0111 -", "0 111"}, {"0111 01", "01 0111"}, {"1101 1", "110 11"}, {"11 11", "- 1111", true},
        {"01 10", nullptr},  {"01 0001", nullptr},   {"- 1", nullptr},     {"- -", nullptr},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.Before);
        auto flasks = FlasksOf(row.Before);
        ASSERT_EQ(WaterSortRules::CanMakeMove(flasks[0], flasks[1], 4), row.After != nullptr);
        if (!row.After) continue;
        WaterSortRules::MakeMove(flasks[0], flasks[1], 4);
        EXPECT_EQ(TextOf(flasks), row.After);
        EXPECT_EQ(flasks[1].IsCompleted, row.Completes);
    }
}

// CheckLevelToComplete is given no capacity, so FlasksOf must be told of one other than 4: it sets
// IsCompleted with it.
TEST(WaterSortRulesTest, ALevelIsCompleteOnlyWithFullFlasksOfOneColour) {
    EXPECT_TRUE(WaterSortRules::CheckLevelToComplete(FlasksOf("0000 - 1111")));
    EXPECT_TRUE(WaterSortRules::CheckLevelToComplete(FlasksOf("000 - 111", 3)));
    EXPECT_FALSE(WaterSortRules::CheckLevelToComplete(FlasksOf("0000 11 11")));
    EXPECT_FALSE(WaterSortRules::CheckLevelToComplete(FlasksOf("1000 - 0111")));
}

// This is stricter than CanMakeMove: in "011 011 22" one unit of the run 11 would fit, but the run
// would be split, so the level counts as stuck.
TEST(WaterSortRulesTest, OnlyAPourOfAWholeRunCountsAsAPossibleMove) {
    const std::pair<const char*, bool> cases[] = {
        {"0101 1010 -", true}, {"0111 1 000", true}, {"011 011 22", false}, {"0111 001", false}, {"0000 1111", false},
    };
    for (auto [level, isPossible] : cases) {
        EXPECT_EQ(WaterSortRules::CheckMovesPossibility(FlasksOf(level), 4), isPossible) << level;
    }
}

// Turned over, 0120 still has 0 on top and so stays as it was; 1002 becomes 2001, whose 1 fits on
// 11.
TEST(WaterSortRulesTest, AShuffleTurnsTheFirstFlaskOverThatHelps) {
    Random random(1);
    auto flasks = FlasksOf("3333 0120 1002 11");
    WaterSortRules::Shuffle(flasks, 4, random);
    EXPECT_EQ(TextOf(flasks), "3333 0120 2001 11");
}

TEST(WaterSortRulesTest, WhereTurningDoesNotHelpAShuffleReordersWithinFlasks) {
    // These flasks read the same from both ends, so turning changes nothing and the colours must
    // be reordered at random, each within its own flask.
    const auto before = FlasksOf("3333 0110 0220 11 22");
    for (uint64_t seed = 1; seed <= 20; ++seed) {
        Random random(seed);
        auto flasks = before;
        WaterSortRules::Shuffle(flasks, 4, random);
        EXPECT_TRUE(WaterSortRules::CheckMovesPossibility(flasks, 4)) << TextOf(flasks);
        for (size_t i = 0; i < flasks.size(); ++i) {
            EXPECT_TRUE(std::ranges::is_permutation(flasks[i].Colors, before[i].Colors)) << TextOf(flasks);
        }
    }
}

TEST(WaterSortRulesTest, AShuffleGivesUpOnALevelWithoutRoom) {
    Random random(1);
    auto flasks = FlasksOf("0101 1010");
    WaterSortRules::Shuffle(flasks, 4, random);
    EXPECT_FALSE(WaterSortRules::CheckMovesPossibility(flasks, 4));
}

TEST(WaterSortSolverTest, ItsPoursAreLegalAndSortTheLevel) {
    auto flasks = FlasksOf("0123 3021 1302 2130 - -");
    const auto pours = Solve(flasks, 4);
    ASSERT_TRUE(pours);
    for (auto [from, to] : *pours) {
        // Later pours build on the flasks that this one leaves, so an illegal pour ends the test.
        ASSERT_TRUE(WaterSortRules::CanMakeMove(flasks[from], flasks[to], 4)) << TextOf(flasks);
        WaterSortRules::MakeMove(flasks[from], flasks[to], 4);
    }
    EXPECT_TRUE(WaterSortRules::CheckLevelToComplete(flasks));
}

TEST(WaterSortSolverTest, ItRefusesALevelThatEndsInADeadEndOnEveryWay) {
    EXPECT_FALSE(Solve(FlasksOf("0101 1010"), 4));
    // Here an empty flask allows pours and each colour has its four units, so only following the
    // pours to their ends shows that the level cannot be sorted.
    EXPECT_FALSE(Solve(FlasksOf("1120 1202 0102 -"), 4));
}

float AreaOf(const TiltedVessel::Polygon& polygon) {
    float twice = 0;
    for (size_t i = 0; i < polygon.Count; ++i) {
        // The shoelace formula, with the modulo closing the outline. With this order of factors
        // the area is positive for points that run clockwise with y up.
        twice += Cross(polygon.Points[(i + 1) % polygon.Count], polygon.Points[i]).z;
    }
    return twice / 2;
}

TEST(TiltedVesselTest, AtAnyTiltEveryBandKeepsItsVolumeAndLiesLevel) {
    for (float tilt : {0.f, 0.01f, 4.f, -30.f, 63.f, -83.f, 90.f, -90.f, 99.f, 356.f}) {
        const TiltedVessel vessel({40, 120}, tilt);
        for (float share : {0.f, 0.2f, 0.4f, 0.6f, 0.75f}) {
            SCOPED_TRACE(testing::Message() << tilt << " degrees, from " << share);
            const float top = vessel.LevelOf(share + 0.2f);
            EXPECT_NEAR(AreaOf(vessel.Band(vessel.LevelOf(share), top, 0, 40)), 0.2f * 40 * 120, 0.5f);
            const auto [left, right] = vessel.SurfaceAt(top);
            // The surface is given in the vessel's own axes; turned by the tilt, it must be level
            // and still run from left to right.
            const Vec3 seen = Quat::AroundZ(tilt) * Vec3(right - left);
            EXPECT_NEAR(seen.y, 0, 0.01f);
            EXPECT_GT(seen.x, 20);
        }
    }
}

TEST(TiltedVesselTest, ALittleLiquidIsATriangleInTheCornerToWhichTheFlaskLeans) {
    const TiltedVessel vessel({40, 120}, 45);
    // At 45 degrees the triangle has equal legs, and 20 * 20 / 2 is the area of 200.
    const auto [left, right] = vessel.SurfaceAt(vessel.LevelOf(200.f / (40 * 120)));
    EXPECT_LT(Distance(left, {0, 20}), 0.01f);
    EXPECT_LT(Distance(right, {20, 0}), 0.01f);
}

}  // namespace
}  // namespace vellicor::watersort
