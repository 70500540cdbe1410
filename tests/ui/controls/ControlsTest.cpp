/*
 * Checks the small helpers around the controls: shortened amounts, a ticking hand, motion along
 * curves and arcs, the camera of a lasting canvas, and values and heights that depend on the
 * screen. The tests start a Player first, since it provides the app, its scenes and a clock they
 * can move by hand. They then put the helper on a node or call it directly, let time or frames
 * pass, and read the outcome from the node.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "engine/Scenes.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Canvas.h"
#include "engine/tween/Tween.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "tests/support/Fields.h"
#include "tests/support/Player.h"
#include "tests/support/Presentation.h"
#include "tests/support/Screen.h"
#include "ui/controls/AmountFormatter.h"
#include "ui/controls/DeviceSpecificValue.h"
#include "ui/controls/DynamicTimer.h"
#include "ui/controls/OneSegmentBezierTween.h"
#include "ui/controls/ResolutionDepended.h"
#include "ui/controls/SetupMainCameraToCanvas.h"

namespace vellicor::ui {
namespace {

using tests::Player;

TEST(AmountFormatterTest, ShortensCounts) {
    Player player({.Begin = [] { tests::BeginPresentation(); }});
    struct Case {
        int32_t amount;
        bool withPlus;
        const char* text;
    };
    // Shortening starts at 1000, keeps one decimal and cuts instead of rounding: 1099 gives 1K,
    // and 999'999 stays at 999.9K. Negative amounts are written out, and millions are the largest
    // unit, so two billion read 2000M.
    const Case cases[] = {{-5000, false, "-5000"},    {0, false, "0"},
                          {999, false, "999"},        {5, true, "+5"},
                          {1000, false, "1K"},        {1099, false, "1K"},
                          {1100, true, "+1.1K"},      {999'999, false, "999.9K"},
                          {2'500'000, false, "2.5M"}, {2'000'000'000, false, "2000M"}};
    controls::AmountFormatter formatter;
    for (const Case& c : cases) EXPECT_EQ(formatter.GetAmountLocalized(c.amount, c.withPlus), c.text);
    presentation::LocalizationControllerBase::Instance()->SetLanguage("de");
    // Looks just for the decimal comma, as 1234 is cut to 1,2, and leaves the German unit open.
    EXPECT_NE(formatter.GetAmountLocalized(1234, false).find("1,2"), std::string::npos);
}

struct MotionTest : testing::Test {
    // Has to come before mover, whose initializer already needs the app's scenes.
    Player player;
    Node* mover = App().GetScenes().Root()->AddChild("Mover");
};

TEST_F(MotionTest, AHandTicksByQuarters) {
    Node* clock = App().GetScenes().Root()->AddChild("Clock");
    Node* hand = clock->AddChild("Hand");
    hand->Add<Rectangle>();
    // Off until the arrow is set, so that the timer starts with its hand in place.
    clock->SetActive(false);
    auto* timer = clock->Add<DynamicTimer>();
    tests::SetField(timer, "arrow", hand->GetRectangle());
    clock->SetActive(true);
    // Rounding takes up small errors of the rotation, and the remainder makes a full turn of 360
    // read as 0.
    auto angle = [&] { return std::lround(hand->Euler().z) % 360; };
    // Moves the readings to 1.6 s, 2.6 s and so on, well away from the ticks at whole seconds.
    // Each tick takes 90 degrees off, so the hand goes clockwise.
    player.Seconds(0.6);
    EXPECT_EQ(angle(), 0);
    for (int quarter : {270, 180, 90, 0, 270}) {
        player.Seconds(1);
        EXPECT_EQ(angle(), quarter);
    }
    clock->SetActive(false);
    clock->SetActive(true);
    // Coming back on starts the hand from the top again, without waiting for a tick.
    EXPECT_EQ(angle(), 0);
}

TEST_F(MotionTest, BendsCarryOnPastTheirEnds) {
    Vec3 start{0, 0, 0}, finish{10, 0, 0};
    // The curve ends at 1.2 instead of 1, so the motion is asked for a point a fifth past the end
    // of the path.
    Curve overshoot = LinearCurve(0, 0, 1, 1.2f);
    OneSegmentBezierTween::Create(mover, true, start, finish, &overshoot, {0.5f, 1, 0}, {0.5f, 1, 0}, 1, 0.5f);
    player.Seconds(0.4);
    // The delay of 0.5 s isn't over yet.
    EXPECT_EQ(mover->WorldPosition(), start);
    player.Seconds(1.5);
    // A fifth of the end's tangent, which is three times the last control line.
    EXPECT_NEAR(mover->WorldPosition().x, 10 + 0.2 * 3 * 5, 0.001);
}

TEST_F(MotionTest, ArcsKeepTheirRadius) {
    // A half circle over the way from left to right, on the side that the sign says.
    for (float angle : {180.f, -180.f}) {
        // The ends lie 2 apart, so half a circle has radius 1 around the origin. That lets the
        // loop check the radius as the distance from zero.
        OneSegmentBezierTween::CreateArc(mover, false, {-1, 0, 0}, {1, 0, 0}, nullptr, angle, 1, 0);
        float height = 0;
        for (int i = 0; i < 10; ++i) {
            player.Seconds(0.1);
            EXPECT_NEAR(mover->WorldPosition().XY().Length(), 1, 0.03);
            // Keeps the sign of the farthest point, which tells the side: a positive angle passes
            // below, a negative one above.
            if (std::abs(mover->WorldPosition().y) > std::abs(height)) height = mover->WorldPosition().y;
        }
        EXPECT_NEAR(std::abs(height), 1, 0.05);
        EXPECT_EQ(height<0, angle> 0);
    }
    // An angle of 0 has no finite radius, so the way is a straight line: half the time gives about
    // 1.5, with x and y equal.
    OneSegmentBezierTween::CreateArc(mover, false, {0, 0, 0}, {3, 3, 3}, nullptr, 0, 1, 0);
    player.Seconds(0.5);
    EXPECT_NEAR(mover->WorldPosition().x, 1.5, 0.1);
    EXPECT_FLOAT_EQ(mover->WorldPosition().x, mover->WorldPosition().y);
}

TEST_F(MotionTest, ACanvasThatStaysIsSeenByEachScenesCamera) {
    // Lives under the persistent root, so it outlasts the scenes, but the camera it uses goes with
    // each of them and has to be found anew.
    Node* lasting = App().GetScenes().PersistentRoot()->AddChild("Canvas");
    auto* canvas = lasting->Add<Canvas>();
    lasting->Add<SetupMainCameraToCanvas>();
    App().GetScenes().SetBuilder([](const std::string& name, Node* root) { root->AddChild(name)->Add<Camera>(); });
    for (const char* scene : {"One", "Two"}) {
        App().GetScenes().Load(scene);
        player.Frames(3);
        ASSERT_TRUE(canvas->GetCamera());
        EXPECT_EQ(canvas->GetCamera()->GetNode()->Name(), scene);
    }
    // A scene loaded after the canvas is gone must still come up with its camera.
    lasting->Destroy();
    player.Frame();
    App().GetScenes().Load("Three");
    player.Frames(3);
    EXPECT_TRUE(Camera::Main());
}

struct Widths : DeviceSpecificValue<int> {
    static void Describe(auto& fields) { fields.template Class<Widths, DeviceSpecificValue<int>>(); }
    Widths() {
        int value = 0;
        // Numbers the fields in the order they are described, which saves naming them: the first
        // holds 1, the second 2. The value a test gets back thus tells which field was chosen.
        for (const Field& field : ClassOf<Widths>().fields) {
            *static_cast<int*>(field.In(static_cast<void*>(this))) = ++value;
        }
    }
};

TEST(DeviceSpecificTest, ValuesFollowTheScreen) {
    struct Case {
        const char* device;
        bool isTurned;
        int value;
    };
    // A phone keeps its value when turned, while a tablet has one for upright and another for
    // landscape, whether it was turned or started that way.
    for (const Case& c : {Case{"phone", false, 1},
                          {"phone", true, 1},
                          {"tablet", false, 2},
                          {"tablet", true, 3},
                          {"tablet-landscape", false, 3}}) {
        Player player({.Device = c.device});
        // Made before the turn, so Value has to look at the screen as it is when asked.
        Widths widths;
        if (c.isTurned) {
            Vec2 size = player.ScreenSize();
            player.Resize(static_cast<int>(size.y), static_cast<int>(size.x));
            player.Frames(2);
        }
        EXPECT_EQ(widths.Value(), c.value) << c.device << c.isTurned;
    }
}

// What should be equally high on every screen.
TEST(ResolutionDependedTest, HeightsDontGrowWithTheCanvas) {
    for (const char* device : {"phone", "phone-16-9", "tablet"}) {
        Player player({.Device = device});
        Node* screen = tests::AddScreen();
        // Lets the canvas work out its scale factor before the bar is adjusted to it.
        player.Frame();
        Node* bar = screen->AddChild("Bar");
        bar->Add<Rectangle>()->SetSizeDelta({100, 60});
        bar->Add<UiElementsResolutionDependedObject>();
        // Size times scale factor is the height in pixels. Where the canvas scales by 2, the bar
        // has to shrink to 30 units to stay at 60.
        EXPECT_NEAR(bar->GetRectangle()->Size().y * screen->Get<Canvas>()->ScaleFactor(), 60, 0.01) << device;
    }
}

}  // namespace
}  // namespace vellicor::ui
