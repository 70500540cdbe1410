/*
 * Checks curves and eases by the numbers they give back. A curve is made from control points, from
 * a spring, from single keys or from text, then called with a time and compared with a written
 * value. The eases go through Progress, which turns a progress of 0 to 1 into an eased one. Each
 * test builds its own curves, so the tests don't depend on their order.
 */
#include <gtest/gtest.h>

#include "engine/tween/Curve.h"
#include "engine/tween/Ease.h"

namespace vellicor::engine {
namespace {

TEST(CurveTest, EasesLikeItsControlPoints) {
    // The last row can be followed by hand: points (0, 2) and (1, 0) put time 0.5 at the middle of
    // the curve, where the value is 3/8 * 2 + 3/8 * 0 + 1/8 = 0.875.
    const struct {
        float x1, y1, x2, y2, At, Value;
    } cases[] = {
        {0.25f, 0.1f, 0.25f, 1, 0.5f, 0.8024f},
        {0.25f, 0.1f, 0.25f, 1, 0.25f, 0.4085f},
        {0.25f, 0.1f, 0.25f, 1, 0, 0},
        {0.25f, 0.1f, 0.25f, 1, 1, 1},
        {0, 0, 1, 1, 0.3f, 0.3f},
        {0, 0, 0.58f, 1, 0.5f, 0.5518f},
        {0.42f, 0, 1, 1, 0.5f, 0.4482f},
        {0.4f, 2.5f, 0.53f, 0.74f, 0.5f, 1.3194f},
        {1.5f, 0, 0.5f, 1, 0, 0},
        {0, 2, 1, 0, 0.5f, 0.875f},
    };
    for (const auto& c : cases) {
        EXPECT_NEAR(CreateCurve(c.x1, c.y1, c.x2, c.y2)(c.At), c.Value, 1e-4)
            << c.x1 << " " << c.y1 << " " << c.x2 << " " << c.y2 << " at " << c.At;
    }
}

TEST(CurveTest, SpringsThroughItsKeys) {
    Curve curve = CreateSpringCurve(381.47f, 20.17f, 120, 2);
    ASSERT_EQ(curve.Keys().size(), 120u);
    // 120 keys over 0 to 1 lie 1/119 apart, so these three times fall on keys 1, 6 and 12
    // themselves.
    EXPECT_NEAR(curve(1 / 119.0f), 0.047849, 1e-5);
    EXPECT_NEAR(curve(6 / 119.0f), 0.825198, 1e-5);
    EXPECT_NEAR(curve(12 / 119.0f), 1.145437, 1e-5);
    EXPECT_NEAR(curve(1), 1, 1e-5);
    // Smooth between them: as many keys again change it little.
    Curve fine = CreateSpringCurve(381.47f, 20.17f, 600, 2);
    for (float t = 0.01f; t < 1; t += 0.0137f) EXPECT_NEAR(curve(t), fine(t), 0.003) << t;
}

TEST(CurveTest, WrapsBeyondItsKeys) {
    const struct {
        CurveWrap Wrap;
        float Before, After;  // at -0.25 and at 2.25 of a curve over 0..1
    } cases[] = {{CurveWrap::Clamp, 0, 1}, {CurveWrap::Repeat, 0.75f, 0.25f}, {CurveWrap::PingPong, 0.25f, 0.25f}};
    for (const auto& c : cases) {
        Curve curve = LinearCurve(0, 0, 1, 1);
        curve.Before = curve.After = c.Wrap;
        EXPECT_FLOAT_EQ(curve(-0.25f), c.Before);
        EXPECT_FLOAT_EQ(curve(2.25f), c.After);
        // The end still belongs to the curve: Repeat must not turn 1 into 0.
        EXPECT_FLOAT_EQ(curve(1), 1);
    }
}

TEST(CurveTest, TakesKeysInAnyOrderAndSmoothsThem) {
    Curve curve;
    curve.AddKey(1, 1);
    curve.AddKey(0, 0);
    EXPECT_EQ(curve.AddKey(0.5f, 1), 1);
    // A second key at the same time is refused with -1 and the first one stays, so the value at
    // 0.5 is 1, not 7.
    EXPECT_EQ(curve.AddKey(0.5f, 7), -1);
    EXPECT_FLOAT_EQ(curve.Keys()[1].InTangent, 1);  // between the slopes 2 and 0
    EXPECT_FLOAT_EQ(curve.Keys()[0].OutTangent, 2);
    EXPECT_FLOAT_EQ(curve(0.5f), 1);
}

TEST(CurveTest, IsWrittenAsText) {
    for (const char* text : {"0.25 0.1 0.25 1", "0 0; 0.3 1.2; 1 1", "Repeat PingPong; 0 0 0 0; 1 1 2 2 0.3 -1"}) {
        Curve curve, again;
        ASSERT_TRUE(TextForm<Curve>::Parse(text, curve)) << text;
        ASSERT_TRUE(TextForm<Curve>::Parse(TextForm<Curve>::Print(curve), again)) << text;
        EXPECT_EQ(curve, again) << text;
        EXPECT_EQ(curve(1), 1) << text;
    }
    // Refused are a key without its value, an unknown wrap and a word where numbers belong. Keys
    // whose times go back are refused too, though AddKey sorts them.
    for (const char* text : {"0 0; 1", "1 1; 0 0", "Never Repeat; 0 0", "a"}) {
        Curve curve;
        EXPECT_FALSE(TextForm<Curve>::Parse(text, curve)) << text;
    }
}

TEST(EaseTest, RunsFromStartToEnd) {
    for (int number = 1; number <= 31; ++number) {
        auto ease = static_cast<Ease>(number);
        EXPECT_NEAR(Progress(ease, 0), 0, 1e-3) << EnumName(ease);
        // The start may miss 0 by 1e-3, but the end has to be 1 up to the last bits of a double.
        EXPECT_DOUBLE_EQ(Progress(ease, 1), 1) << EnumName(ease);
    }
}

TEST(EaseTest, HasTheShapesOfTheirNames) {
    const struct {
        Ease What;
        double At, Value, Strength = DefaultOvershoot, Period = 0;
    } cases[] = {
        {Ease::Unset, 0.5, 0.75},
        {Ease::InOutSine, 0.25, 0.1464},
        {Ease::InQuad, 0.5, 0.25},
        {Ease::OutQuart, 0.5, 0.9375},
        {Ease::InOutCubic, 0.25, 0.0625},
        {Ease::OutExpo, 0.5, 0.96875},
        {Ease::OutCirc, 0.5, 0.8660},
        {Ease::OutBack, 0.5, 1.0877},
        {Ease::OutBack, 0.5, 1.125, 2},
        {Ease::OutBounce, 0.5454, 0.75},
        {Ease::OutElastic, 0.3, 1 - 0.125, 1, -0.3},  // 1 - 2^(-10t) cos(2 pi t / 0.3)
        {Ease::OutElastic, 0.15, 1 + 0.35355, 1, -0.3},
    };
    for (const auto& c : cases) {
        // With strength 2, OutBack at 0.5 is 1 + 3 * (-0.5)^3 + 2 * (-0.5)^2 = 1.125.
        EXPECT_NEAR(Progress(c.What, c.At, c.Strength, c.Period), c.Value, 1e-4) << EnumName(c.What);
    }
}

}  // namespace
}  // namespace vellicor::engine
