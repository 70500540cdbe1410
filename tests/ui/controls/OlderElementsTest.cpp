/*
 * Covers banners and the drawn colour figures. The banner tests drive a minimal banner, which
 * writes down each hook it is called on, through states, focus changes and a swap of views. The
 * figure tests build a cube, a point, a line and a tetrahedron whose corners stand for colours,
 * move a corner or let frames pass, and read the geometry and colours back. Time passes only
 * through Frame, so effects that need a frame show up only after one.
 */
#include <gtest/gtest.h>

#include "tests/engine/AppTest.h"
#include "ui/controls/colorcube/ColorFigures.h"
#include "ui/controls/elements/AbstractWidgetController.h"
#include "ui/controls/elements/BaseBanner.h"

namespace vellicor::ui {
namespace {

struct LoneBanner : elements::BaseBanner<Node> {
    static void Describe(auto& fields) { fields.template Class<LoneBanner, BaseBanner>(); }
    using BaseBanner::SetBannerState;

    std::string Heard;
    // The banner is its own view, so its fades and scaling act on the node that the tests look at.
    void OnInitialize() override { _bannerView = GetNode(); }
    void OnBecomeVisible() override { Heard += "visible "; }
    void OnSubscribe() override { Heard += "subscribed "; }
    void OnUnsubscribe() override { Heard += "unsubscribed "; }
    void OnFocused() override { Heard += "focused "; }
    // Showing goes straight to Active with an animation, and "shown " is heard only when that
    // animation ends.
    void UpdateBannerState() override {
        SetBannerState(elements::BannerState::Active, true, [this] { Heard += "shown "; });
    }
};

struct LoneBannerTest : AppTest {
    Node* node = Root()->AddChild("Banner");
    CanvasGroup* group = node->Add<CanvasGroup>();
    LoneBanner* banner = node->Add<LoneBanner>();

    void SetUp() override {
        // The node is switched off before Initialize, so showing the banner has to switch it on.
        node->SetActive(false);
        banner->Initialize();
    }
    void Pass(double seconds) {
        // Runs whole steps of 0.1: 0.25 seconds take three frames. Rounding errors can add one
        // more, so don't let a test depend on the exact frame.
        for (; seconds > 0; seconds -= 0.1) Frame(0.1);
    }
};

TEST_F(LoneBannerTest, ShrinksIntoPlaceAndFinishesThatBeforeItFadesOut) {
    banner->Show();
    // The start of the animation is in place before any frame: enlarged, transparent and not yet
    // blocking input.
    EXPECT_FLOAT_EQ(node->Scale().x, 1.3f);
    EXPECT_EQ(group->Alpha(), 0);
    EXPECT_FALSE(group->BlocksInput());
    Pass(0.3);

    // Whatever is left of the show is brought to its end first, so "shown " is heard and the scale
    // is exactly 1 before the fade begins.
    banner->SetBannerState(elements::BannerState::Hidden, true, [&] { banner->Heard += "hidden "; });
    EXPECT_EQ(banner->Heard, "visible shown ");
    EXPECT_EQ(node->Scale().x, 1);
    Pass(1);
    // Loading after Hidden leaves the banner off and never calls back. None isn't a state that can
    // be set, so it throws.
    banner->SetBannerState(elements::BannerState::Loading, true, [] { ADD_FAILURE(); });
    EXPECT_EQ(banner->Heard, "visible shown hidden ");
    EXPECT_FALSE(node->Active());
    EXPECT_THROW(banner->SetBannerState(elements::BannerState::None, false), std::out_of_range);
}

TEST_F(LoneBannerTest, HearsOfTheFocusOnlyWhileSubscribed) {
    // A second Subscribe changes nothing: the hook is heard once, and so is the focus gained
    // later. Losing the focus isn't reported.
    banner->Subscribe();
    banner->Subscribe();
    app->FocusChanged(false);
    app->FocusChanged(true);
    banner->Unsubscribe();
    app->FocusChanged(true);
    EXPECT_EQ(banner->Heard, "subscribed focused unsubscribed ");
}

TEST_F(LoneBannerTest, SwapsViewsWhileItIsFadedOut) {
    elements::DefaultBannerAnimation animation(node, nullptr);
    Node *from = node->AddChild(), *to = node->AddChild();
    to->SetActive(false);
    // Starts at a value no group can have, so a swap that never ran can't pass for one at alpha 0.
    float alphaAtSwap = -1;
    int ends = 0;
    animation.ChangeView(
        from, to, [&] { alphaAtSwap = group->Alpha(); }, [&] { ++ends; });
    Pass(1.8);
    EXPECT_EQ(alphaAtSwap, 0);
    EXPECT_TRUE(to->ActiveSelf() && !from->ActiveSelf());
    // The views are already swapped, so the end is reported at once, without a frame. The swap
    // callback may be empty.
    animation.ChangeView(from, to, {}, [&] { ++ends; });
    EXPECT_EQ(ends, 2);
}

using ColorFiguresTest = AppTest;

TEST_F(ColorFiguresTest, TheCubesLinesTakeTheColoursOfTheirCorners) {
    DrawUtils::CreateColorCube(10, 0.1f);
    // The second cube replaces the first, so the count stays at the 12 edges of one cube.
    DrawUtils::CreateColorCube(10, 0.1f);
    ASSERT_EQ(Root()->GetAllInChildren<ColorLine>().size(), 12u);
    auto* line = Root()->Find("ColorCube/Line Point [0,0,0]-Point [1,0,0]")->Get<LineRenderer>();
    EXPECT_EQ(line->EndColor(), (Color{1, 0, 0, 1}));

    // A colour is the position divided by the edge of 10, so moving the corner up by 5 makes its
    // green 0.5. The line picks this up in the next frame.
    Root()->Find("ColorCube/Point [1,0,0]")->SetPosition({10, 5, 0});
    Frame();
    EXPECT_EQ(line->EndColor(), (Color{1, 0.5f, 0, 1}));
    EXPECT_EQ(line->StartColor(), Black);
}

TEST_F(ColorFiguresTest, APointIsADot) {
    // The colour times 10 gives the centre (5, 10), and the width of 2 is the size of the dot.
    Area dot = DrawUtils::CreatePoint(Color{0.5f, 1, 0}, 2, nullptr, 10)->Get<LineRenderer>()->Geometry().Bounds;
    EXPECT_LT(Distance(dot.Center(), {5, 10}), 0.01f);
    EXPECT_LT(Distance(dot.Size(), {2, 2}), 0.05f);

    auto* byHand = Root()->AddChild("Line")->Add<ColorLine>();
    byHand->Init(nullptr, nullptr);  // both ends lie in one place
    EXPECT_LT(Distance(byHand->Get<LineRenderer>()->Geometry().Bounds.Size(), {1, 1}), 0.05f);
}

TEST_F(ColorFiguresTest, ATetrahedronTellsOnceThatCornersHaveMoved) {
    // Three colours make no figure. Of the five below, the first four become vertices 0 to 3, and
    // vertex 3 is green times 10.
    DrawUtils::CreateTetrahedron({Black, White, Clear}, 10, 1);
    EXPECT_FALSE(Root()->Find("Tetrahedron"));
    DrawUtils::CreateTetrahedron({Black, White, {1, 0, 0}, {0, 1, 0}, Clear}, 10, 1);
    auto* figure = Root()->GetInChildren<Tetrahedron>();
    int changes = 0;
    figure->ChangeEvent.AddCall(figure, [&] { ++changes; });
    // The first frame reports the new corners. Nothing moves before the second, so it must stay
    // silent.
    Frame();
    Frame();
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(figure->GetVertex(3), Vec3(0, 10, 0));
    EXPECT_THROW(figure->GetVertex(4), std::invalid_argument);
}

}  // namespace
}  // namespace vellicor::ui
