/*
 * Checks the way from window events to the handlers of nodes, and what the game reads from Input
 * directly. The handler components below write each call into one shared story, and a test posts
 * touches, runs frames and compares what Told() returns, which also empties the story. The order
 * of entries therefore matters as much as their content. Press, Move, Release and Tap suit a
 * single touch, while tests about timing or several fingers post events themselves and choose when
 * a frame runs.
 */
#include <SDL_keycode.h>

#include "engine/Log.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/RectangleMask.h"
#include "engine/input/Input.h"
#include "engine/input/QuickClicks.h"
#include "engine/ui/Button.h"
#include "tests/engine/ui/InterfaceFixture.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::engine {
namespace {

using Story = std::vector<std::string>;
// One list for all handlers, so that calls to different nodes keep their common order. SetUp
// clears it, or entries left by one test would reach the next.
Story story;

void Tell(const Component* who, const std::string& what) {
    story.push_back(who->GetNode()->Name() + " " + what);
}

struct Presser : Component, IPointerDownHandler, IPointerUpHandler, IPointerClickHandler {
    static void Describe(auto& fields) { fields.template Class<Presser, Component>(); }
    void OnPointerDown(PointerEvent&) override { Tell(this, "down"); }
    // A cancelled touch arrives through the same method as an ordinary release, and the flag on
    // the event is what tells them apart.
    void OnPointerUp(PointerEvent& event) override { Tell(this, event.Cancelled ? "cancelled" : "up"); }
    void OnPointerClick(PointerEvent&) override { Tell(this, "click"); }
};

struct Hoverer : Component, IPointerEnterHandler, IPointerExitHandler {
    static void Describe(auto& fields) { fields.template Class<Hoverer, Component>(); }
    void OnPointerEnter(PointerEvent&) override { Tell(this, "enter"); }
    void OnPointerExit(PointerEvent&) override { Tell(this, "exit"); }
};

struct Dragger : Component, IDragHandler {
    static void Describe(auto& fields) { fields.template Class<Dragger, Component>(); }
    void OnPotentialDrag(PointerEvent&) override { Tell(this, "potential"); }
    void OnBeginDrag(PointerEvent&) override { Tell(this, "begin"); }
    // Movement is measured from the press and not from the last event: a touch that goes 50 to the
    // right and back tells "drag 50" and then "drag 0".
    void OnDrag(PointerEvent& event) override { Tell(this, "drag " + std::to_string(std::lround(event.Movement().x))); }
    void OnEndDrag(PointerEvent&) override { Tell(this, "end"); }
};

// Destroys its node between the release and the click. The click must then not be delivered, or
// the exception would be logged.
struct Suicidal : Presser {
    static void Describe(auto& fields) { fields.template Class<Suicidal, Presser>(); }
    void OnPointerUp(PointerEvent&) override { GetNode()->DestroyNow(); }
    void OnPointerClick(PointerEvent&) override { throw std::runtime_error("too late"); }
};
// Loads another scene and switches off its own node while the click is still being handed round.
struct Closing : Presser {
    static void Describe(auto& fields) { fields.template Class<Closing, Presser>(); }
    void OnPointerClick(PointerEvent& event) override {
        Presser::OnPointerClick(event);
        App().GetScenes().Load("Menu");
        GetNode()->SetActive(false);
    }
};
struct Failing : Presser {
    static void Describe(auto& fields) { fields.template Class<Failing, Presser>(); }
    void OnPointerDown(PointerEvent&) override { throw std::runtime_error("no"); }
};

struct InputTest : InterfaceTest {
    void SetUp() override {
        InterfaceTest::SetUp();
        story.clear();
    }
    Story Told() { return std::exchange(story, {}); }
    Input& In() { return app->GetInput(); }
};

TEST_F(InputTest, FollowsATouchFromPressToClick) {
    Node* button = AddTarget(Screen(), {}, {100, 50}, "button");
    button->Add<Presser>();
    button->Add<Hoverer>();
    Node* label = AddTarget(button, {}, {50, 50}, "label");
    // The label has no handlers, so the press goes to the button that encloses it.
    Press(PixelOf(label));
    EXPECT_EQ(Told(), (Story{"button enter", "button down"}));
    Move(PixelOf(button, {40, 0}));  // from the label to the bare button
    EXPECT_EQ(Told(), Story{});
    // The button reaches 50 to each side of its middle, so 40 is still on it and 60 is outside.
    Move(PixelOf(button, {60, 0}));
    EXPECT_EQ(Told(), Story{"button exit"});
    Move(PixelOf(label));
    // Having left in between does no harm: what counts is that the touch ends on the button it
    // began on. The exit follows because a lifted finger hovers over nothing.
    Release(PixelOf(label));
    EXPECT_EQ(Told(), (Story{"button enter", "button up", "button click", "button exit"}));
    Press(PixelOf(label));
    // Let go outside, the button is still told of the release but gets no click.
    Release(PixelOf(button, {60, 0}));
    EXPECT_EQ(Told(), (Story{"button enter", "button down", "button exit", "button up"}));
}

TEST_F(InputTest, TurnsAPressIntoADragOfWhatEnclosesIt) {
    Node* list = AddTarget(Screen(), {}, {300, 300}, "list");
    list->Add<Dragger>();
    Node* button = AddTarget(list, {}, {100, 50}, "button");
    button->Add<Presser>();
    Vec2 start = PixelOf(button);
    Press(start);
    // Three pixels are too few for a drag, so the list is merely told that one may follow.
    Move(start + Vec2{3, 0});
    EXPECT_EQ(Told(), (Story{"button down", "list potential"}));
    Move(start + Vec2{50, 0});
    // The button is released before the list begins to drag, and no click comes of it.
    EXPECT_EQ(Told(), (Story{"button up", "list begin", "list drag 50"}));
    Move(start);
    Release(start);
    EXPECT_EQ(Told(), (Story{"list drag 0", "list end"}));
}

TEST_F(InputTest, LetsHandlersDestroyAndDisableWhatTheyLike) {
    ExpectLogged("runtime_error: no");
    app->GetLog().SetQuiet(true);
    Node* first = AddTarget(Screen(), {}, {50, 50}, "first");
    first->Add<Suicidal>();
    Vec2 place = PixelOf(first);
    Press(place);
    Release(place);
    // The node was gone after the release, so neither "up" nor a click was told.
    EXPECT_EQ(Told(), Story{"first down"});
    Node* second = AddTarget(Screen(), {}, {50, 50}, "second");
    second->Add<Failing>();
    second->Add<Closing>();
    second->Add<Hoverer>();
    Press(place);
    Release(place);
    // Failing throws on the press, yet Closing on the same node still hears of it, hence a single
    // "down". Both tell the release and the click, even though Closing may have switched off the
    // node by then.
    EXPECT_EQ(Told(), (Story{"second enter", "second down", "second up", "second up", "second click", "second click"}));
    Frame();
    EXPECT_EQ(app->GetScenes().Name(), "Menu");
}

TEST_F(InputTest, HitsWhatIsSeenOnTop) {
    Node* below = AddTarget(Screen(), {}, {100, 100}, "below");
    Node* above = AddTarget(Screen(), {}, {100, 100}, "above");
    Vec2 middle = PixelOf(below);
    auto top = [&] {
        auto targets = In().TargetsAt(middle);
        return targets.empty() ? "" : targets[0]->Name();
    };
    // Of two equal siblings the later one is seen on top, so it is hit first.
    EXPECT_EQ(In().TargetsAt(middle), (std::vector<Node*>{above, below}));
    below->SetAsLastSibling();
    EXPECT_EQ(top(), "below");
    auto* own = above->Add<Canvas>();
    own->SetOverrideSorting(true);
    own->SetSortingOrder(3);
    EXPECT_EQ(top(), "above");
    // Each switch is set back before the next is tried, so that each one alone has to let the
    // touch through to below.
    own->SetRaycasts(false);
    EXPECT_EQ(top(), "below");
    own->SetRaycasts(true);
    auto* group = above->Add<CanvasGroup>();
    group->SetBlocksInput(false);
    EXPECT_EQ(top(), "below");
    group->SetBlocksInput(true);
    above->Get<TouchArea>()->SetRaycastTarget(false);
    EXPECT_EQ(top(), "below");
    below->SetActive(false);
    EXPECT_EQ(top(), "");
}

TEST_F(InputTest, HitsMirroredFlattenedAndTurnedTargets) {
    Node* window = AddBox(Screen(), {30, 0}, {200, 200});
    // The window is mirrored about x = 30, so a target at 50 within it is found at 30 - 50. With
    // zero in z the full matrix has no inverse, and hits must be found all the same.
    window->SetScale({-1, 1, 0});
    Node* target = AddTarget(window, {50, 0}, {40, 20}, "target");
    EXPECT_EQ(In().TargetsAt(PixelOf(Screen(), {30 - 50, 0})), std::vector<Node*>{target});
    EXPECT_TRUE(In().TargetsAt(PixelOf(Screen(), {30 + 50, 0})).empty());
    // Turned by 90 degrees, the target of 40 by 20 is 20 wide and 40 high: 15 above its middle is
    // inside, 15 beside it is not.
    target->SetEuler({0, 0, 90});
    EXPECT_EQ(In().TargetsAt(PixelOf(Screen(), {30 - 50, 15})), std::vector<Node*>{target});
    EXPECT_TRUE(In().TargetsAt(PixelOf(Screen(), {30 - 50 + 15, 0})).empty());
    target->SetScale({1, 0, 1});
    EXPECT_TRUE(In().TargetsAt(PixelOf(target)).empty());
    target->SetScale(1);
    // What a mask cuts off isn't there for touches either.
    window->Add<RectangleMask>();
    target->SetEuler({});
    // The target covers 90 to 130 in the window, whose mask ends at 100. At 99 it can still be
    // hit, at 101 it can't.
    target->SetPosition({110, 0, 0});
    EXPECT_EQ(In().TargetsAt(PixelOf(Screen(), {30 - 99, 0})), std::vector<Node*>{target});
    EXPECT_TRUE(In().TargetsAt(PixelOf(Screen(), {30 - 101, 0})).empty());
}

TEST_F(InputTest, HitsOverlayCanvasesByTheirPixels) {
    canvas->SetMode(CanvasMode::Overlay);
    Frame();
    Node* target = AddTarget(Screen(), {100, 200}, {10, 10}, "target");
    float unit = canvas->ScaleFactor();
    Vec2 screen = canvas->PixelSize();
    // An overlay has no camera to go through: the middle of the screen is the middle of the
    // canvas, and one unit takes ScaleFactor pixels.
    EXPECT_EQ(In().TargetsAt(screen / 2 + Vec2{100, 200} * unit), std::vector<Node*>{target});
    target->Add<Presser>();
    Tap(target);
    EXPECT_EQ(Told().back(), "target click");
}

TEST_F(InputTest, TakesADoubleClickOfTheMouseForOneClick) {
    constexpr int64_t Mouse = WindowEvent::MouseFinger;
    Node* button = AddTarget(Screen(), {}, {200, 100}, "button");
    button->Add<Presser>();
    const Vec2 place = PixelOf(button);
    // Clicks `count` times, and returns how many of these counted.
    auto clicks = [&](int count, int framesBetween, Vec2 step = {}, int64_t finger = Mouse) {
        // Long enough for the clicks of the last call to have no part in this one. Told() then
        // throws away what they left.
        Frames(50);
        Told();
        for (int i = 0; i < count; ++i) {
            Post(Kind::TouchDown, place + step * static_cast<float>(i), finger);
            Frame();
            Post(Kind::TouchUp, place + step * static_cast<float>(i), finger);
            Frame();
            if (i + 1 < count) Frames(framesBetween);
        }
        return std::ranges::count(Told(), "button click");
    };
    EXPECT_EQ(clicks(2, 0), 1);
    EXPECT_EQ(clicks(2, 12), 1);
    // A third quick click counts again after the second was swallowed.
    EXPECT_EQ(clicks(3, 5), 2);
    // Five clicks at a steady pace lose one and not every second one.
    EXPECT_EQ(clicks(5, 15), 4);
    // From here on nothing is dropped: the clicks are too far apart in time, then in place, then
    // come from a finger instead of the mouse, and at last the button asks for quick clicks.
    EXPECT_EQ(clicks(2, 25), 2);
    EXPECT_EQ(clicks(2, 2, {60, 0}), 2);
    EXPECT_EQ(clicks(2, 2, {}, 7), 2);
    button->Add<QuickClicks>();
    EXPECT_EQ(clicks(4, 2), 4);
}

TEST_F(InputTest, KnowsADoubleClickThoughTheFirstClickKeepsTheGameBusy) {
    constexpr int64_t Mouse = WindowEvent::MouseFinger;
    Node* opened = AddTarget(Screen(), {}, {100, 100}, "opened");
    opened->Add<Presser>();
    opened->Add<QuickClicks>();
    Node* opener = AddTarget(Screen(), {}, {100, 100}, "opener");
    auto* button = opener->Add<Button>();
    // The opener hides itself when clicked, so the second half of the double click falls on the
    // node beneath it.
    button->Clicked.AddCall(button, [&] { opener->SetActive(false); });
    const Vec2 place = PixelOf(opener);
    for (Kind kind : {Kind::TouchDown, Kind::TouchUp}) Post(kind, place, Mouse), Frame();
    EXPECT_FALSE(opener->Active());
    // The long frame stands for the work the first click caused. The next press still belongs to
    // the double click in spite of it.
    Frame(1.5);
    Post(Kind::TouchDown, place, Mouse), Frame();
    EXPECT_TRUE(In().PointerWentDown());
    // The pointer did go down, but it began no new tap. The node beneath is told of the press and
    // the release and gets no click, although it takes quick clicks.
    EXPECT_FALSE(In().TapBegan());
    Post(Kind::TouchUp, place, Mouse), Frame();
    EXPECT_EQ(Told(), (Story{"opened down", "opened up"}));
    Post(Kind::TouchDown, place, Mouse), Frame();
    EXPECT_TRUE(In().TapBegan());
}

TEST_F(InputTest, TheSecondPressOfADoubleClickMayDrag) {
    constexpr int64_t Mouse = WindowEvent::MouseFinger;
    Node* list = AddTarget(Screen(), {}, {300, 300}, "list");
    list->Add<Presser>();
    list->Add<Dragger>();
    const Vec2 place = PixelOf(list);
    for (Kind kind : {Kind::TouchDown, Kind::TouchUp, Kind::TouchDown}) Post(kind, place, Mouse), Frame();
    Told();
    Post(Kind::TouchMoved, place + Vec2{60, 0}, Mouse), Frame();
    // No "list up" comes first, as it did for the button in the list: here the pressed node is
    // itself the one that is dragged.
    EXPECT_EQ(Told(), (Story{"list begin", "list drag 60"}));
    Post(Kind::TouchUp, place + Vec2{60, 0}, Mouse), Frame();
    // A click right after a drag is a click.
    for (Kind kind : {Kind::TouchDown, Kind::TouchUp}) Post(kind, place, Mouse), Frame();
    EXPECT_EQ(Told().back(), "list click");
}

// ---- Touches as the game reads them ----

TEST_F(InputTest, TellsTheFramesInWhichThePointerGoesDownAndUp) {
    AddTarget(Screen(), {}, {100, 100})->Add<Presser>();  // which takes it
    auto state = [&] {
        return std::string(In().PointerWentDown() ? "down " : "") + (In().PointerIsDown() ? "held " : "") +
               (In().PointerWentUp() ? "up" : "");
    };
    Vec2 place = PixelOf(Screen());
    // All within one frame of the window; none of it is lost.
    Post(Kind::TouchDown, place);
    Post(Kind::TouchMoved, place + Vec2{2, 0});
    Post(Kind::TouchUp, place + Vec2{2, 0});
    Post(Kind::TouchDown, place);
    // A frame takes in events up to the point where the pointer would change twice. The first sees
    // the press, the second the move and the release, the third the new press. The position
    // therefore still lacks the move here.
    Frame();
    EXPECT_EQ(state(), "down held ");
    EXPECT_EQ(In().PointerPosition(), place);
    Frame();
    EXPECT_EQ(state(), "up");
    EXPECT_EQ(In().PointerPosition(), place + Vec2(2, 0));
    Frame();
    EXPECT_EQ(state(), "down held ");
    Frame();
    EXPECT_EQ(state(), "held ");
    Release(place);
    EXPECT_EQ(state(), "up");
    Frame();
    EXPECT_EQ(state(), "");
    EXPECT_TRUE(In().Touches().empty());
}

TEST_F(InputTest, KeepsFingersApart) {
    Vec2 a{100, 100}, b{500, 500};
    Post(Kind::TouchDown, a, 77);
    Post(Kind::TouchDown, b, 99);
    Frame();
    ASSERT_EQ(In().Touches().size(), 2u);
    // Touches are found by a small index given in order of arrival, 0 for finger 77 and 1 for
    // finger 99, and not by the finger's own number.
    EXPECT_EQ(In().FindTouch(1)->Position, b);
    Post(Kind::TouchUp, a, 77);
    Post(Kind::TouchMoved, b + Vec2{5, 0}, 99);
    Frame();
    EXPECT_EQ(In().FindTouch(0)->Phase, TouchPhase::Ended);
    EXPECT_EQ(In().FindTouch(1)->Phase, TouchPhase::Moved);
    EXPECT_EQ(In().FindTouch(1)->Delta, Vec2(5, 0));
    EXPECT_TRUE(In().PointerWentUp());
    Frame();
    // An ended touch is kept for one frame so that it can be read. The other finger keeps index 1
    // after that.
    EXPECT_EQ(In().FindTouch(0), nullptr);
    EXPECT_EQ(In().FindTouch(1)->Phase, TouchPhase::Stationary);

    In().SetMultiTouch(false);
    // Finger 99 is still down, so with multi-touch off this second finger is ignored. Its release
    // mustn't upset anything either, and once both are up a new press counts again.
    Post(Kind::TouchDown, a, 77);
    Frame();
    EXPECT_EQ(In().Touches().size(), 1u);
    Post(Kind::TouchUp, b, 99);
    Post(Kind::TouchUp, a, 77);
    Frame();
    Post(Kind::TouchDown, a, 77);
    Frame();
    EXPECT_TRUE(In().PointerWentDown());
}

TEST_F(InputTest, ReleasesEveryTouchWhenTheFocusIsLost) {
    Node* list = AddTarget(Screen(), {}, {300, 300}, "list");
    list->Add<Dragger>();
    Node* button = AddTarget(Screen(), {0, 200}, {50, 50}, "button");
    button->Add<Presser>();
    Post(Kind::TouchDown, PixelOf(list), 1);
    Frame();
    Post(Kind::TouchMoved, PixelOf(list, {60, 0}), 1);
    Frame();
    Told();
    Post(Kind::TouchDown, PixelOf(button), 2);
    app->GetWindow().Post({.What = Kind::FocusLost});
    Frame();
    // The drag ends at once, but the button's press came in this same frame and has to be told
    // first. Its cancelling waits for the next frame.
    EXPECT_EQ(Told(), (Story{"list end", "button down"}));
    EXPECT_EQ(In().FindTouch(0)->Phase, TouchPhase::Canceled);
    Frame();
    EXPECT_EQ(Told(), Story{"button cancelled"});
    // The fingers may still be on the glass and go on sending events, which must not bring the
    // cancelled touches back.
    Post(Kind::TouchMoved, PixelOf(list), 1);
    Post(Kind::TouchUp, PixelOf(button), 2);
    Frame();
    EXPECT_TRUE(In().Touches().empty());
    EXPECT_EQ(Told(), Story{});
}

TEST_F(InputTest, ReadsTheBackKeyOnce) {
    auto key = [&](Kind kind, bool repeated = false) {
        app->GetWindow().Post({.What = kind, .Key = SDLK_ESCAPE, .Repeated = repeated});
        Frame();
        return In().BackWentDown();
    };
    EXPECT_TRUE(key(Kind::KeyDown));
    EXPECT_TRUE(In().IsDown(SDLK_ESCAPE));
    // A key that is held sends repeated presses. They leave it down but don't count as going back
    // once more.
    EXPECT_FALSE(key(Kind::KeyDown, true));
    EXPECT_FALSE(key(Kind::KeyUp));
    EXPECT_FALSE(In().IsDown(SDLK_ESCAPE));
}

}  // namespace
}  // namespace vellicor::engine
