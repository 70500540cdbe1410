/*
 * Checks timers against a simulated clock and layout elements against a bare screen, without the
 * game around them. TimersTest counts the ticks of whichever timer was passed to Listen, while its
 * player moves time on, either frame by frame or during a loss of focus. VariantLayoutTest builds
 * elements under one screen node and reads their preferred sizes through Preferred, which has to
 * measure before it can read.
 */
#include <gtest/gtest.h>

#include "app/time/Timers.h"
#include "core/time/ETime.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "tests/support/Player.h"
#include "tests/support/Screen.h"
#include "variants/layout/DerivedLayoutElements.h"
#include "variants/layout/TextLayoutElements.h"

namespace vellicor::variants {
namespace {

struct TimersTest : testing::Test {
    // Three seconds before midnight, so a short wait is enough to reach a new day.
    tests::Player Clock{{.Date = {2026, 3, 14, 23, 59, 57}}};
    int Ticks = 0;

    void Listen(app::Timer& timer) {
        timer.OnTick.AddCall(&timer, [this] { ++Ticks; });
    }
    // Lets the time pass while the application has no focus; the two frames afterwards give the
    // timers a chance to notice the return.
    void ComeBackAfter(double seconds) {
        Clock.SetFocus(false);
        Clock.Skip(seconds);
        Clock.SetFocus(true);
        Clock.Frames(2);
    }
};

TEST_F(TimersTest, ASimpleTimerRepeatsUntilItIsStopped) {
    auto timer = std::make_shared<app::SimpleTimer>(0.5f);
    Listen(*timer);
    timer->Start();
    // The second start must not add a second run: 2.1 seconds at 0.5 hold four ticks, and two runs
    // would give eight. The extra 0.1 keeps the fourth tick clear of the limit.
    timer->Start();
    Clock.Seconds(2.1);
    timer->Stop();
    Clock.Seconds(1);
    EXPECT_EQ(Ticks, 4);
}

TEST_F(TimersTest, AnExactTimerTicksAtItsTimeAndAtEveryReturnAfterIt) {
    auto timer = std::make_shared<app::ExactTimeTimer>();
    Listen(*timer);
    // A target in the past does nothing by itself; the tick comes from Start, and at once.
    timer->SetTargetTime(ETime::Now().AddDays(-1));
    EXPECT_EQ(Ticks, 0);
    timer->Start();
    EXPECT_EQ(Ticks, 1);
    timer->SetTargetTime(ETime::Now() + TimeSpan::FromSeconds(2));
    Clock.Seconds(1.8);
    EXPECT_EQ(Ticks, 1);
    Clock.Seconds(3);
    // The target was passed once in these 4.8 seconds, so there is one more tick and no repeat.
    EXPECT_EQ(Ticks, 2);
    ComeBackAfter(1);
    EXPECT_EQ(Ticks, 3);
}

TEST_F(TimersTest, AMidnightTimerTicksOnceForEachNewDayThatItSees) {
    auto timer = std::make_shared<app::MidnightTimer>();
    Listen(*timer);
    timer->Start();
    Clock.Seconds(5);
    EXPECT_EQ(Ticks, 1);
    // It is now about 01:00 on the same day, so this return brings no tick.
    ComeBackAfter(3600);
    EXPECT_EQ(Ticks, 1);
    // Three midnights go by unseen, but the return counts as one new day.
    ComeBackAfter(3 * 24 * 3600);
    EXPECT_EQ(Ticks, 2);
}

struct VariantLayoutTest : testing::Test {
    tests::Player Stage;
    Node* Screen = tests::AddScreen();

    template <class T>
    T& Make() {
        Node* node = Screen->AddChild();
        node->GetOrAdd<Rectangle>();
        return *node->Add<T>();
    }
    static Vec2 Preferred(ILayoutElement& element) {
        // Width comes first, because the height of a wrapped text depends on the width it is
        // given.
        element.MeasureWidth();
        element.MeasureHeight();
        return {element.GetLayoutSize(Axis::Horizontal).Preferred, element.GetLayoutSize(Axis::Vertical).Preferred};
    }
};

TEST_F(VariantLayoutTest, SizesAreTakenFromOtherElements) {
    auto &wide = Make<LayoutElement>(), &tall = Make<LayoutElement>();
    wide.SetPreferredWidth(100);
    wide.SetPreferredHeight(10);
    tall.SetPreferredWidth(40);
    tall.SetPreferredHeight(30);
    auto& both = Make<AggregateLayoutElement>();
    both.First = &wide;
    // With one of its two sources missing the element has no size. With both it takes the larger
    // value on each axis, 100 from wide and 30 from tall.
    EXPECT_EQ(Preferred(both), Vec2{});
    both.Second = &tall;
    EXPECT_EQ(Preferred(both), (Vec2{100, 30}));
    auto& copy = Make<CopyOtherLayoutElement>();
    copy.Source = &both;
    EXPECT_EQ(Preferred(copy), (Vec2{100, 30}));
}

TEST_F(VariantLayoutTest, ATextBoxKeepsToItsLimits) {
    auto& text = Make<Text>();
    text.SetFont(App().GetAssets().Get<Font>("Quicksand-Bold"));
    text.SetFontSize(20);
    text.SetText("A sentence that is much too long for one line of such a narrow box, and for two as well");
    const Vec2 line = text.PreferredSizeWithin(100000);
    // The unbroken line must be wider than every limit below, or the text would never have to
    // wrap.
    ASSERT_GT(line.x, 320);

    auto& limited = Make<MinMaxTextLayoutElement>();
    limited.MinWidth = 50;
    limited.MaxWidth = 200;
    EXPECT_EQ(Preferred(limited), (Vec2{50, 0}));
    limited.Label = &text;
    EXPECT_EQ(Preferred(limited).x, 200);
    EXPECT_GT(Preferred(limited).y, 1.5f * line.y);
    // With horizontal overflow the height is held at 5 and the text widens to its full line, past
    // MaxWidth.
    limited.MaxHeight = 5;
    limited.Overflow = OverflowDirection::Horizontal;
    EXPECT_EQ(Preferred(limited), (Vec2{line.x, 5}));

    auto& contained = Make<ParentConstraintTextLayoutElement>();
    auto& fitted = Make<ParentConstraintTextLayout>();
    Rectangle& container = *Make<LayoutElement>().GetRectangle();
    container.SetWidth(320);
    for (ContainedTextLayoutElement* box : std::initializer_list<ContainedTextLayoutElement*>{&contained, &fitted}) {
        box->Label = &text;
        box->Container = &container;
        // Padding on both sides leaves 320 - 20 = 300 for the text.
        box->LeftPadding = box->RightPadding = 10;
    }
    Stage.Frames(2);
    EXPECT_TRUE(fitted.GetRectangle()->Size().x > 150 && fitted.GetRectangle()->Size().x <= 300);
    EXPECT_LE(Preferred(contained).x, 300);
    EXPECT_GT(Preferred(contained).y, 1.5f * line.y);
    // Here 15 - 20 is negative, and the width must stop at 0.
    container.SetWidth(15);
    EXPECT_EQ(Preferred(contained).x, 0);
}

}  // namespace
}  // namespace vellicor::variants
