/*
 * Plays a finger, a wheel and a scroll bar against scroll views in a running interface and checks
 * where the content ends up. AddView builds a view whose content hangs from the top left corner,
 * so content that is scrolled onward has a negative x or a positive y. Pull presses and moves but
 * does not release, so a test can look at the view in the middle of a drag; LetGo then ends it at
 * the place Pull stored. Positions given as fractions run from 0 at the left and the bottom to 1
 * at the right and the top.
 */
#include <cmath>

#include "engine/ui/Button.h"
#include "engine/ui/Fitters.h"
#include "engine/ui/LineLayout.h"
#include "engine/ui/ScrollBar.h"
#include "engine/ui/ScrollView.h"
#include "tests/engine/ui/InterfaceFixture.h"
#include "tests/support/Fields.h"

namespace vellicor::engine {
namespace {

struct ScrollViewTest : InterfaceTest {
    // A view of 200 by 200 onto content that hangs from its top left corner.
    ScrollView* AddView(Node* parent, Vec2 content, bool horizontal, bool vertical, Vec2 size = {200, 200}) {
        auto* view = AddTarget(parent, {}, size)->Add<ScrollView>();
        auto* rectangle = view->GetNode()->AddChild("content")->Add<Rectangle>();
        // Anchor and pivot share the corner, so an anchored position of zero means that the
        // content's top left corner lies on the view's.
        rectangle->SetAnchors({0, 1}, {0, 1});
        rectangle->SetPivot({0, 1});
        rectangle->SetSizeDelta(content);
        view->SetContent(rectangle);
        view->SetDirections(horizontal, vertical);
        return view;
    }
    Vec2 ContentOf(const ScrollView* view) const { return view->Content()->AnchoredPosition(); }
    // Presses in the middle and moves by canvas units, a frame a step.
    void Pull(const ScrollView* view, std::initializer_list<Vec2> places) {
        Vec2 middle = PixelOf(view->GetNode());
        Press(middle);
        // Each place is an offset from the middle, not from the place before it, and the scale
        // factor turns canvas units into pixels.
        for (Vec2 place : places) Move(middle + place * canvas->ScaleFactor());
        // Kept for LetGo, which must release where the last move ended. The list needs at least
        // one place.
        finger = middle + *(places.end() - 1) * canvas->ScaleFactor();
    }
    void LetGo() { Release(finger); }

    Vec2 finger;
};

// Each argument is evaluated once, into a local. Write the wanted place as Vec2(0, 50), since the
// preprocessor would split a braced pair at its comma.
#define EXPECT_PLACE(place, wanted)                   \
    do {                                              \
        Vec2 is = place, should = wanted;             \
        EXPECT_NEAR(is.x, should.x, 0.01f) << #place; \
        EXPECT_NEAR(is.y, should.y, 0.01f) << #place; \
    } while (false)

TEST_F(ScrollViewTest, FollowsTheFingerAndSpringsBack) {
    ScrollView* view = AddView(Screen(), {200, 1000}, false, true);
    std::vector<float> told;
    view->Scrolled.AddCall(view, [&](Vec2 position) { told.push_back(position.y); });
    Frame();
    // The first move only starts the drag and the second is measured from it: 60 - 10 = 50. The 30
    // to the side are ignored by a view that scrolls vertically.
    Pull(view, {{0, 10}, {30, 60}});
    EXPECT_PLACE(ContentOf(view), Vec2(0, 50));  // from where the drag began
    // Of 1000 units 200 are seen, so 800 are hidden, and 50 of them lead from 1 down to 0.9375.
    EXPECT_NEAR(view->Position().y, 1 - 50 / 800.0f, 0.001f);
    EXPECT_NEAR(told.back(), view->Position().y, 0.001f);
    LetGo();
    // The release leaves the view with the speed of the drag. Without this call the next frame
    // would carry the content on.
    view->StopMovement();
    Vec2 stopped = ContentOf(view);
    Frame();
    EXPECT_EQ(ContentOf(view), stopped);
    view->SetVerticalPosition(1);

    // From the top the finger asks for 150 units further down, where there is nothing left to
    // show.
    Pull(view, {{0, -10}, {0, -160}});
    float pulled = ContentOf(view).y;
    EXPECT_LT(pulled, -10);
    EXPECT_GT(pulled, -60);  // gives way less than the finger asks
    LetGo();
    Frames(60);
    EXPECT_PLACE(ContentOf(view), Vec2(0, 0));
    // Once the content is back in place the listeners must hear nothing more, however many frames
    // pass.
    size_t count = told.size();
    Frames(5);
    EXPECT_EQ(told.size(), count);
}

TEST_F(ScrollViewTest, GlidesOnAndSlowsDown) {
    // The content is this long so that the glide ends by slowing down and not by reaching the
    // bottom.
    ScrollView* view = AddView(Screen(), {200, 100000}, false, true);
    view->SetMovement(ScrollMovement::Clamped);
    Frame();
    view->SetVelocity({0, 1000});
    // Fifty frames of 0.02 make one second, in which the speed falls to 13.5 percent.
    for (int i = 0; i < 50; ++i) Frame(0.02);
    EXPECT_NEAR(view->Velocity().y, 135, 1);
    // After three more seconds the same decay would leave about 0.33, so an exact zero demands
    // that the view drops such a remnant.
    for (int i = 0; i < 150; ++i) Frame(0.02);
    EXPECT_EQ(view->Velocity().y, 0);
    // Fast enough to reach the top within two frames. A clamped view stops right there and loses
    // its speed, with no overshoot to spring back from.
    view->SetVelocity({0, -100000});
    Frames(2);
    EXPECT_PLACE(ContentOf(view), Vec2(0, 0));
    EXPECT_EQ(view->Velocity().y, 0);

    // A fling carries its speed, and a touch stops it.
    Pull(view, {{0, 20}, {0, 40}, {0, 60}, {0, 80}, {0, 100}, {0, 120}});
    LetGo();
    float after = ContentOf(view).y;
    Frame();
    EXPECT_GT(ContentOf(view).y, after + 5);
    Press(PixelOf(view->GetNode()));
    // Read after the press, so that only the frame under the resting finger is compared.
    after = ContentOf(view).y;
    Frame();
    EXPECT_EQ(ContentOf(view).y, after);
}

// The first move decides which view takes the drag, and the second tries to change that. In the
// first case 30 to the side beat 10 upward, so the strip keeps the drag although the finger then
// rises to 90. An even diagonal goes to the inner view.
TEST_F(ScrollViewTest, HandsADragAcrossToTheEnclosingViewForItsWholeLength) {
    struct Case {
        const char* What;
        Vec2 First, Then;
        bool MovesStrip, MovesList;
    };
    const Case cases[] = {
        {"along the strip", {-30, 10}, {-60, 90}, true, false},
        {"across it, turning later", {10, 30}, {-90, 60}, false, true},
        {"diagonally", {-30, 30}, {-60, 60}, true, false},
    };
    ScrollView* list = AddView(Screen(), {200, 1000}, false, true);
    ScrollView* strip = AddView(list->Content()->GetNode(), {1000, 100}, true, false, {200, 100});
    // Makes the strip fill the part of the list that is seen at the top, so that the press in its
    // middle lands on both.
    strip->GetRectangle()->SetInsetAndSize(Edge::Top, 0, 200);
    for (const Case& c : cases) {
        // The cases share both views, so each has to start from the left and top ends.
        list->SetPosition({0, 1});
        strip->SetPosition({0, 1});
        Frame();
        Pull(strip, {c.First, c.Then});
        EXPECT_EQ(std::abs(ContentOf(strip).x) > 1, c.MovesStrip) << c.What;
        EXPECT_EQ(std::abs(ContentOf(list).y) > 1, c.MovesList) << c.What;
        LetGo();
        // Neither view may believe that it is still being dragged, whichever of them took the
        // movement.
        EXPECT_FALSE(list->IsDragging() || strip->IsDragging()) << c.What;
    }
}

TEST_F(ScrollViewTest, ScrollsMirroredFlattenedAndScaled) {
    Node* window = AddBox(Screen(), {}, {300, 300});
    // Mirrors and halves the window. The zero depth leaves the full matrix without an inverse, yet
    // the finger still has to be carried into the view's own units.
    window->SetScale({-0.5f, 0.5f, 0});
    ScrollView* view = AddView(window, {1000, 200}, true, false);
    view->SetMovement(ScrollMovement::Clamped);
    Frame();
    Pull(view, {{10, 0}, {40, 0}});
    // 30 canvas units to the right are 30 / -0.5 = -60 in the view.
    EXPECT_PLACE(ContentOf(view), Vec2(-60, 0));
    LetGo();
    Pull(view, {{-10, 0}, {-80, 0}});
    // The way back is -70 / -0.5 = 140, which would lead from -60 to 80 and is clamped to 0.
    EXPECT_PLACE(ContentOf(view), Vec2(0, 0));
}

TEST_F(ScrollViewTest, PlacesContentByFractionsAsSoonAsItIsFilled) {
    ScrollView* view = AddView(Screen(), {200, 0}, false, true);
    view->Content()->GetNode()->Add<VerticalLayout>()->SetControl(false, false);
    view->Content()->GetNode()->Add<ContentFitter>()->SetFit(Fit::Unconstrained, Fit::Preferred);
    for (int i = 0; i < 10; ++i) AddBox(view->Content()->GetNode(), {}, {100, 60});
    // The content still has the height of zero it was made with. Setting the position must first
    // bring the layout up to date: ten boxes of 60 make 600, of which 400 are hidden.
    view->SetVerticalPosition(0);  // before any layout step
    EXPECT_PLACE(ContentOf(view), Vec2(0, 400));
    // The distance from the top is (1 - 0.25) * 400 = 300.
    view->SetVerticalPosition(0.25f);
    EXPECT_PLACE(ContentOf(view), Vec2(0, 300));
    // A fraction beyond 1 is accepted as it is, (1 - 1.25) * 400 = -100, and only the following
    // frames draw the content back.
    view->SetVerticalPosition(1.25f);
    EXPECT_PLACE(ContentOf(view), Vec2(0, -100));
    Frames(60);
    EXPECT_NEAR(view->Position().y, 1, 0.001f);
    view->Content()->GetNode()->Child(0)->GetRectangle()->SetHeight(60);
    while (view->Content()->GetNode()->ChildCount() > 1) view->Content()->GetNode()->Child(0)->DestroyNow();
    Frame();
    // One box of 60 is left in a view of 200.
    view->SetVerticalPosition(0);  // all is seen: it stays at the top
    EXPECT_PLACE(ContentOf(view), Vec2(0, 0));
    EXPECT_EQ(view->Position().y, 1);
}

TEST_F(ScrollViewTest, CancelsTheClickOfAButtonThatIsDraggedAway) {
    ScrollView* view = AddView(Screen(), {200, 1000}, false, true);
    // The button is as large as the content, so the finger never leaves it and only the drag can
    // cancel the click.
    auto* button = AddTarget(view->Content()->GetNode(), {}, {200, 1000})->Add<Button>();
    int clicks = 0;
    button->Clicked.AddCall(button, [&] { ++clicks; });
    // The finger returns to within 5 units of where it went down, but a drag that has begun does
    // not become a tap again.
    Pull(view, {{0, 30}, {0, 5}});
    EXPECT_FALSE(button->IsPressed());
    LetGo();
    EXPECT_EQ(clicks, 0);
    // Lets the content come to rest before the tap.
    Frames(100);
    Tap(view->GetNode());
    EXPECT_EQ(clicks, 1);
}

TEST_F(ScrollViewTest, TurnsWithTheWheel) {
    ScrollView* list = AddView(Screen(), {200, 1000}, false, true);
    ScrollView* strip = AddView(list->Content()->GetNode(), {1000, 200}, true, false);
    strip->GetRectangle()->SetInsetAndSize(Edge::Top, 0, 200);
    auto turn = [&](float x, float y) {
        Vec2 place = PixelOf(list->GetNode());
        app->GetWindow().Post({.What = Kind::Wheel, .X = place.x, .Y = place.y, .TurnX = x, .TurnY = y});
        Frame();
    };
    // The pointer is above the strip, which has no use for a vertical turn, so the list moves by
    // 120 a step.
    turn(0, -1);
    EXPECT_PLACE(ContentOf(list), Vec2(0, 120));
    // Five steps back would be 600, but the wheel stops at the edge. This also brings the strip
    // under the pointer again, which at 120 stood 220 below the content's top, past the strip's
    // 200.
    turn(0, 5);
    EXPECT_PLACE(ContentOf(list), Vec2(0, 0));
    turn(1, 0);
    EXPECT_PLACE(ContentOf(strip), Vec2(-120, 0));

    // A pager ignores the wheel, so a turn to the side moves the list that lies on its page.
    ScrollView* pager = AddView(Screen(), {200, 200}, true, false);
    tests::SetField(pager, "wheelSensitivity", 0.0f);
    ScrollView* page = AddView(pager->Content()->GetNode(), {200, 1000}, false, true);
    turn(1, 0);
    EXPECT_PLACE(ContentOf(page), Vec2(0, 120));
}

TEST_F(ScrollViewTest, ShowsAndObeysItsBar) {
    ScrollView* view = AddView(Screen(), {200, 400}, false, true);
    // The content moves into a node of its own, which the view can narrow to make room for the bar
    // without changing its own size.
    Node* port = AddBox(view->GetNode(), {}, {});
    port->GetRectangle()->Stretch();
    view->Content()->GetNode()->SetParent(port, false);
    view->SetViewport(port->GetRectangle());
    auto* bar = AddTarget(view->GetNode(), {}, {10, 0})->Add<ScrollBar>();
    // Anchored along the right edge from bottom to top, so the bar is 10 wide and as high as the
    // view.
    bar->GetRectangle()->SetAnchors({1, 0}, {1, 1});
    bar->GetRectangle()->SetPivot({1, 0.5f});
    auto* handle = AddBox(bar->GetNode(), {}, {})->GetRectangle();
    bar->SetHandle(handle, true);
    view->SetBars(nullptr, bar, ScrollBarMode::AutoHideAndExpand);
    Frames(2);
    // The bar's width of 10 is taken from the viewport. Half of the content is seen, so the handle
    // takes half of the 200.
    EXPECT_EQ(view->Viewport()->Size(), Vec2(190, 200));
    EXPECT_NEAR(handle->Size().y, 100, 0.01f);
    EXPECT_NEAR(bar->Value(), 1, 0.001f);
    Vec2 grip = PixelOf(handle->GetNode());
    Press(grip);
    // The handle has 200 - 100 = 100 units to travel for 200 hidden ones, so 50 down scrolls by
    // 100.
    Move(grip + Vec2{0, -50} * canvas->ScaleFactor());
    EXPECT_PLACE(ContentOf(view), Vec2(0, 100));
    Release(grip);
    // Content lower than the viewport leaves nothing to scroll, so the bar goes and its 10 units
    // return to the viewport.
    view->Content()->SetHeight(100);
    Frames(60);
    EXPECT_FALSE(bar->GetNode()->Active());
    EXPECT_EQ(view->Viewport()->Size(), Vec2(200, 200));

    // So does a bar that joins a view at rest.
    bar->GetNode()->SetActive(true);
    // Neither size nor position changes here, so handing over the bar must be enough to have it
    // hidden.
    view->SetBars(nullptr, bar, ScrollBarMode::AutoHideAndExpand);
    Frames(2);
    EXPECT_FALSE(bar->GetNode()->Active());
}

}  // namespace
}  // namespace vellicor::engine
