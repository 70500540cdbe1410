/*
 * Tests the small controls one at a time. A test builds a control from its template or adds the
 * bare component, drives it through its public calls, lets the player run simulated time, and
 * reads sizes, angles, colours or texts back from the nodes. Time matters only where something is
 * animated, and there the waits are a little longer than the animation, with tolerances to match.
 * The last test needs no screen, since it checks pure curve arithmetic.
 */
#include "engine/Clock.h"
#include "engine/drawing/Particles.h"
#include "engine/ui/LayoutElement.h"
#include "presentation/localization/LocalizedTmpTextField.h"
#include "tests/support/Fields.h"
#include "tests/ui/controls/KitFixture.h"
#include "ui/controls/Curves.h"
#include "ui/controls/FillBar.h"
#include "ui/controls/NestedSorting.h"
#include "ui/controls/OneSegmentBezierTween.h"
#include "ui/controls/PageDots.h"
#include "ui/controls/Rotator.h"
#include "ui/controls/RoundedProgressBar.h"
#include "ui/controls/ScreenCover.h"
#include "ui/controls/TextPill.h"

namespace vellicor::ui {
namespace {

using SmallControlsTest = KitFixture;

TEST_F(SmallControlsTest, ABarKeepsItsFillWithinItsLimits) {
    // The width is Progress / Target of 200, then held between 12 and 200 minus EndMargin: 1 of
    // 100 would be 2 and becomes 12, while 12 of 10 stops at 197. Zero progress hides the fill
    // instead of showing the minimum, and so does a target of 0.
    auto* bar = Make<FillBar>("ui/fill-bar");  // 200 wide, the fill at least 12
    bar->EndMargin = 3;
    const struct {
        int Progress, Target;
        bool IsBehind;
        float Width;  // 0: hidden
    } cases[] = {{0, 10, false, 0}, {1, 100, false, 12}, {5, 10, false, 100}, {12, 10, false, 197},
                 {1, 10, true, 0},  {6, 10, true, 100},  {3, 0, false, 0}};
    for (const auto& c : cases) {
        // One step behind, 6 of 10 is drawn as 5 of 10, which is 100 wide, and 1 of 10 counts as
        // nothing and hides the fill.
        bar->OneStepBehind = c.IsBehind;
        bar->Configure(c.Progress, c.Target);
        EXPECT_FLOAT_EQ(bar->Fill->GetNode()->Active() ? bar->Fill->Size().x : 0, c.Width) << c.Progress;
    }

    bar->FillTo(0.25f, 0.2f);
    player.Seconds(0.3);
    // The bar keeps the share and not the width it reached: a quarter was 50 of 200 and must
    // become 100 of 400 once a frame has passed.
    bar->GetRectangle()->SetWidth(400);
    player.Frames(1);
    EXPECT_FLOAT_EQ(bar->Fill->Size().x, 100);
}

TEST_F(SmallControlsTest, APillFitsItsTextItsCompanionsAndTheLanguage) {
    auto* pill = Make<TextPill>("ui/pill");
    pill->SetText("");
    EXPECT_EQ(pill->Width(), pill->MinWidth);
    pill->SetText("1234567");
    // The plain width is the yardstick for the companions below; the 20 is the padding of both
    // sides together.
    float plain = pill->Width();
    EXPECT_FLOAT_EQ(plain, pill->Label->PreferredWidth() + 20);

    auto* icon = AddPart<Image>({16, 16});
    // A companion adds its own width and its gap, 16 + 4 = 20, but only while its node is active.
    pill->Companions = {{icon->GetRectangle(), 4}};
    EXPECT_FLOAT_EQ(pill->WidthFor("1234567"), plain + 20);
    icon->GetNode()->SetActive(false);
    EXPECT_FLOAT_EQ(pill->WidthFor("1234567"), plain);

    // The limit holds for the whole pill, so the label gets 50 - 20 = 30.
    pill->MaxWidth = 50;
    pill->UpdateSize();
    EXPECT_FLOAT_EQ(pill->Label->GetRectangle()->Size().x, 30);

    // The key is set while the copy is still detached, so the text already has it when the pill
    // joins the screen. After that, a change of language alone must resize the pill.
    std::shared_ptr<Node> node = App().GetAssets().Get<Template>("ui/pill")->InstantiateDetached();
    auto* words = node->Find("Label")->Add<presentation::LocalizedTmpTextFieldV2>();
    tests::SetField(words, "key", std::string("common_next"));
    auto* worded = screen->Adopt(node)->Get<TextPill>();
    for (const char* language : {"en", "de"}) {
        Texts().SetLanguage(language);
        EXPECT_FLOAT_EQ(worded->Width(), worded->Label->PreferredWidth() + 20) << language;
    }
}

TEST_F(SmallControlsTest, AnUnfinishedRingNeverLooksClosed) {
    auto* ring = Make<ProgressRing>("ui/ring");
    const struct {
        float Progress, Fill;
        // Just below the end the fill is held at 0.975, so a gap stays visible at 0.99; only a
        // full 1 closes the ring. NaN counts as 0, and at 0 the dots are hidden too.
        bool HasDots;
    } cases[] = {{0, 0, false}, {0.25f, 0.25f, true}, {0.99f, 0.975f, true}, {1, 1, true}, {NAN, 0, false}};
    for (const auto& c : cases) {
        ring->SetProgressValue(c.Progress);
        EXPECT_FLOAT_EQ(ring->Fill->FillAmount(), c.Fill);
        EXPECT_EQ(ring->DotDynamic->GetNode()->Active(), c.HasDots);
    }

    // A quarter from the top, clockwise, is the middle of the ring's right side.
    ring->SetProgressValue(0.25f);
    Vec3 dot = ring->GetNode()->ToLocal(ring->DotDynamic->GetRectangle()->WorldBounds().Center());
    EXPECT_NEAR(dot.x, 31, 0.05);
    EXPECT_NEAR(dot.y, 0, 0.05);
}

TEST_F(SmallControlsTest, ARingMayStopOnlyItsMovingDot) {
    auto* ring = Make<ProgressRing>("ui/ring");
    // Limit now holds back the dot alone: with LimitsFill and ClosesWhenFull off, the fill reaches
    // 1 while the dot stays at 0.95. DotsAbove is -1 because the dots show only above that value,
    // and a progress of 0 has to pass it.
    ring->Limit = 0.95f;
    ring->LimitsFill = ring->ClosesWhenFull = false;
    ring->DotsAbove = -1;
    ring->SetProgressValue(0);
    EXPECT_TRUE(ring->DotDynamic->GetNode()->Active());
    ring->SetProgressValue(1);
    EXPECT_EQ(ring->Fill->FillAmount(), 1);
    Vec3 dot = ring->GetNode()->ToLocal(ring->DotDynamic->GetRectangle()->WorldBounds().Center());
    // 0.95 of 360 degrees is 342, and 18 degrees short of the top the ratio x / y is -tan(18°),
    // about -0.3249. Using the ratio keeps the check free of the ring's radius.
    EXPECT_NEAR(dot.x / dot.y, -0.3249f, 0.001f) << "18 degrees before the top";
}

TEST_F(SmallControlsTest, AResizedRingKeepsItsDotsOnItsBand) {
    auto* bar = Make<RoundedProgressBar>("ui/ring-percent");
    // The layout asks for 136, so the outer edge is 68 from the centre. At a quarter the dot must
    // sit at 62, which is 6 inside that edge; a dot that kept its distance from the template's
    // size would leave the band.
    bar->GetNode()->GetOrAdd<LayoutElement>()->SetMinWidth(136);
    bar->UpdateSize();
    bar->SetProgress(0.25f);
    player.Frame();
    EXPECT_EQ(bar->Fill->GetRectangle()->Size(), Vec2(136, 136));
    Vec3 dot = bar->GetNode()->ToLocal(bar->DotDynamic->GetRectangle()->WorldBounds().Center());
    EXPECT_NEAR(dot.x, 62, 0.05);
    EXPECT_NEAR(dot.y, 0, 0.05);
}

TEST_F(SmallControlsTest, ACountingRingIsFullWhenTheCountEnds) {
    auto* bar = Make<RoundedProgressBar>("ui/ring-percent");
    Text* label = bar->GetInChildren<Text>();
    EXPECT_EQ(label->GetText(), "0%");
    // The percentage is rounded down, so 100% can't appear before the ring is full.
    bar->SetProgress(0.999f);
    EXPECT_EQ(label->GetText(), "99%");

    auto* counter = bar->GetNode()->Add<ProgressBarAnimation>();
    tests::SetField(counter, "target", bar);
    std::vector<int> told;
    counter->OnCurrentSeconds = [&](int seconds) { told.push_back(seconds); };
    // The count runs to 4 and starts with 2 seconds already passed. After 1.05 seconds it stands
    // at 3.05, so the label says 3 and the ring is near 3 / 4.
    counter->Play(4, 2);
    player.Seconds(1.05);
    EXPECT_EQ(label->GetText(), "3");
    EXPECT_NEAR(bar->Progress(), 0.75f, 0.02f);

    counter->UpdateMaximumValue(3);  // not a larger one
    // A disabled counter stands still. Had the time run on, 3.05 + 1.5 would have passed 4 and
    // ended the count; it ends only in the same span after it is enabled again.
    counter->SetEnabled(false);
    player.Seconds(1.5);
    EXPECT_TRUE(counter->IsPlay());
    counter->SetEnabled(true);
    player.Seconds(1.5);
    // The starting second, 2, is not reported, and each later one is told once, the last included.
    EXPECT_EQ(told, (std::vector{3, 4}));
    EXPECT_EQ(bar->Progress(), 1);
    EXPECT_FALSE(counter->IsPlay());

    // A new count, and then a longer one, take the ring along.
    counter->Play(10, 0);
    // The second Play replaces the first: 1 + 1.02 of 4 is about a half, whereas the count to 10
    // would be near a tenth.
    counter->Play(4, 1);
    player.Seconds(1.02);
    EXPECT_NEAR(bar->Progress(), 0.5f, 0.02f);
    // The ring doesn't jump back to 2 / 6. It goes on from about 0.5 and spreads the rest over the
    // roughly 4 seconds left, so 2 seconds later it is at 0.75, though the label's 4 of 6 would be
    // 0.67.
    counter->UpdateMaximumValue(6);
    player.Seconds(2);
    EXPECT_EQ(label->GetText(), "4");
    EXPECT_NEAR(bar->Progress(), 0.75f, 0.02f);
}

TEST_F(SmallControlsTest, PageDotsKeepGivenColoursThroughMorePagesAndAnotherTheme) {
    auto* dots = Make<PageDots>("ui/page-dots");
    // The colours are given before Configure makes the four dots, so dots created later must take
    // them as well. Select counts from zero, which makes the third dot red.
    dots->SetColors(Red, Blue);
    dots->Configure(4);
    dots->Select(2);
    SwitchToThemeWith("text", Green);
    player.Frame();
    std::vector<Color> colors;
    for (const auto& dot : dots->GetNode()->Children()) colors.push_back(dot->Get<Graphic>()->GetColor());
    EXPECT_EQ(colors, (std::vector{Blue, Blue, Red, Blue}));
}

TEST_F(SmallControlsTest, OnlyTheSpinnerTurnsWhileTheGameIsPaused) {
    auto* rays = AddPart<Rotator>();
    rays->DegreePerSecond = 90;
    player.Seconds(0.5);
    EXPECT_NEAR(rays->GetNode()->Euler().z, 45, 2);

    // The clock's scale stops the rays at their 45 degrees, while the spinner must go on by real
    // time.
    App().GetClock().SetTimeScale(0);
    auto* spinner = AddPart<LoaderRotationAnimation>();
    player.Seconds(0.15);
    EXPECT_NEAR(rays->GetNode()->Euler().z, 45, 2);
    EXPECT_NEAR(spinner->GetNode()->Euler().z, 270, 11);
}

TEST_F(SmallControlsTest, ACoverIsGoneAfterItsFadeUnlessItStaysOrFadesAgain) {
    auto* cover = Make<ScreenCover>("ui/cover");
    Node* sheet = cover->Cover->GetNode();
    cover->SetColorSource(std::make_shared<GivenColors>(std::map<std::string, Color>{{"paper", Blue}}));
    // The fade-out starts from the completion of the fade-in. At 0.3 seconds about 0.2 of its 0.4
    // have passed, so the alpha is near a half; the tolerance leaves room for the frame in which
    // one hands over to the other.
    cover->FadeIn(0.1f, Ease::Linear)->OnComplete([&] { cover->FadeOut(0.4f, Ease::Linear); });
    player.Seconds(0.3);
    EXPECT_TRUE(sheet->Active());
    EXPECT_EQ(cover->Cover->GetColor().WithAlpha(1), Blue);
    EXPECT_NEAR(cover->Cover->Alpha(), 0.55f, 0.1f);
    player.Seconds(0.3);
    EXPECT_FALSE(sheet->Active());

    cover->StaysUp = true;
    // The second fade must cancel the first without completing it, otherwise its callback fails
    // the test. The wait of 1.1 seconds outlasts both, so a leftover fade-out would also show in
    // the alpha.
    cover->FadeOut(1, Curves::Default())->OnComplete([] { ADD_FAILURE() << "it was replaced"; });
    cover->FadeIn(0.1f, Curves::Default());
    player.Seconds(1.1);
    EXPECT_TRUE(sheet->Active());
    EXPECT_EQ(cover->Cover->Alpha(), 1);
}

TEST_F(SmallControlsTest, NestedOrdersCountFromTheWindowsAndNeverAddUp) {
    auto addCanvas = [](Node* parent, int order) {
        auto* canvas = parent->AddChild()->Add<Canvas>();
        canvas->SetOverrideSorting(true);
        canvas->SetSortingOrder(order);
        return canvas;
    };
    Canvas *window = addCanvas(screen, 0), *inner = addCanvas(window->GetNode(), 3);
    Canvas* stubborn = addCanvas(window->GetNode(), 7);
    auto* sparks = inner->GetNode()->AddChild()->Add<Particles>();
    sparks->SetSortingOrder(5);
    auto* sorting = window->GetNode()->Add<NestedSorting>();
    // This canvas has its own component, which takes the given base even when the window itself is
    // told not to sort.
    stubborn->GetNode()->Add<NestedSorting>()->CountsFrom = NestedSorting::Base::AlwaysGiven;
    auto orders = [&] {
        return std::vector{window->SortingOrder(), inner->SortingOrder(), sparks->SortingOrder(),
                           stubborn->SortingOrder()};
    };

    sorting->SetupSortingOrder(true, 100);
    // The second base replaces the first: inner becomes 200 + 3, not 303. The sparks count from
    // the window as well and not from the canvas they sit in, so they get 205 and not 208.
    sorting->SetupSortingOrder(true, 200);
    EXPECT_EQ(orders(), (std::vector{200, 203, 205, 207}));
    // With false the window and its parts return to their own orders, and only the stubborn canvas
    // uses the 50, giving 57.
    sorting->SetupSortingOrder(false, 50);
    EXPECT_EQ(orders(), (std::vector{0, 3, 5, 57}));

    // A part that comes later counts from the canvas above it, each time it is enabled.
    Canvas *host = addCanvas(screen, 300), *part = addCanvas(host->GetNode(), 2);
    // The node is switched off before the component is added, so CountsFrom is set by the time it
    // is first enabled. On the second round the part must get 402, which shows that its own 2 was
    // kept and not the earlier 302.
    part->GetNode()->SetActive(false);
    part->GetNode()->Add<NestedSorting>()->CountsFrom = NestedSorting::Base::ParentCanvas;
    for (int order : {300, 400}) {
        host->SetSortingOrder(order);
        part->GetNode()->SetActive(true);
        EXPECT_EQ(part->SortingOrder(), order + 2);
        part->GetNode()->SetActive(false);
    }
}

TEST(BezierCurveHelperTest, FollowsTheCircleOnEitherSide) {
    for (bool isRight : {false, true}) {
        auto arc = BezierCurveHelper::TryGetBezierPointsForCurveOnCircle({0, 0}, {0, 10}, 8.88f, isRight).value();
        // The middle of a cubic curve is (start + 3a + 3b + end) / 8. One end is the origin and
        // adds nothing, so three points are enough. That middle must lie on the circle, on the
        // side asked for.
        Vec2 middle = ((arc.Points[1] + arc.Points[2]) * 3 + arc.Points[0]).XY() / 8;
        EXPECT_NEAR(Distance(middle, arc.Center), 8.88f, 0.01f);
        EXPECT_EQ(middle.x > 0, isRight);
    }
    // No circle of radius 1 passes through two points 10 apart, so the radius is raised to half
    // the distance, 5. Two equal points give no direction and therefore no result.
    EXPECT_NEAR(BezierCurveHelper::TryGetBezierPointsForCurveOnCircle({0, 0}, {10, 0}, 1, false)->Radius, 5, 0.01f);
    EXPECT_FALSE(BezierCurveHelper::TryGetBezierPointsForCurveOnCircle({3, 3}, {3, 3}, 1, false));
}

}  // namespace
}  // namespace vellicor::ui
