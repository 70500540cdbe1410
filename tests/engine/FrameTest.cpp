/*
 * Pins down the order of the steps within a frame and how the main thread queue, routines, tweens
 * and drawing behave in it. Components and routines write words into one shared story, which a
 * test clears after its setup and compares after running frames. The queue does not run before a
 * first scene has loaded, so tests that need it load one. Exceptions from drawing or from queued
 * actions are logged, and the application goes on.
 */
#include <thread>

#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/Routine.h"
#include "engine/drawing/Graphic.h"
#include "engine/tween/Tween.h"
#include "tests/engine/ui/InterfaceFixture.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::engine {
namespace {

using Story = std::vector<std::string>;
// Shared by all tests of the file and never cleared on its own, so a test has to clear it before
// it counts words.
Story story;

void Tell(std::string what) {
    story.push_back(std::move(what));
}

struct Newcomer : Component {
    static void Describe(auto& fields) { fields.template Class<Newcomer, Component>(); }
    void OnStarted() override { Tell("the new one starts"); }
    void OnDestroyed() override { Tell("the new one is destroyed"); }
};

// Runs on after the late updates at its second wait, so the width it sets there is the one that
// gets drawn.
Routine Narrate(Rectangle* frame) {
    co_await NextFrame();
    Tell("routine");
    co_await EndOfFrame();
    Tell("the frame ends");
    frame->SetWidth(30);
}

// Fills its frame, and does something in every step.
struct Narrator : Graphic, IPointerDownHandler {
    static void Describe(auto& fields) { fields.template Class<Narrator, Graphic>(); }
    Rectangle* Frame() const { return GetNode()->Parent()->GetRectangle(); }
    std::string Width() const { return std::to_string(static_cast<int>(GetRectangle()->Size().x)); }

    // Equals the width the box starts with, so the late update of the setup frame leaves the size
    // as it is.
    float WantedWidth = 10;

    void OnFocus(bool focused) { Tell(focused ? "focus gained" : "focus lost"); }
    void OnPointerDown(PointerEvent&) override {
        Tell("pressed");
        // Added while input is handled, the component still starts in the same frame, before the
        // updates.
        GetNode()->AddChild()->Add<Newcomer>();
        Tween::Value(0, 1, 1, [](float) { Tell("tween"); })->SetLink(this);
    }
    void OnUpdate() override {
        Tell("updated");
        // The child is the one added by the press. Destroy just marks it: its OnDestroyed comes
        // after the end-of-frame routines.
        if (GetNode()->ChildCount()) GetNode()->Child(0)->Destroy();
    }
    void OnLateUpdate() override {
        Tell("late updated");
        Frame()->SetWidth(WantedWidth);
    }
    void OnResized() override {
        Graphic::OnResized();
        Tell("resized to " + Width());
    }
    void BuildGeometry(Mesh& mesh) override {
        Graphic::BuildGeometry(mesh);
        Tell("drawn " + Width() + " wide");
    }
};

struct FrameTest : InterfaceTest {
    FrameTest() { drawsEveryFrame = true; }
};

TEST_F(FrameTest, HasItsOrder) {
    app->GetScenes().Load("any");  // the queue waits for the first scene
    // The camera and the screen move out of the scene's tree so that the change of scene doesn't
    // take them along.
    camera->GetNode()->SetParent(app->GetScenes().PersistentRoot());
    Screen()->SetParent(app->GetScenes().PersistentRoot());
    Node* frame = AddBox(Screen(), {}, {10, 10});
    Node* node = AddBox(frame, {}, {});
    // Ties the narrator's size to its parent, so each SetWidth on the frame reaches OnResized
    // here.
    node->GetRectangle()->Stretch();
    auto* narrator = node->Add<Narrator>();
    app->FocusChanged.Add(narrator, &Narrator::OnFocus);
    Frame();

    narrator->StartRoutine(Narrate(frame->GetRectangle()));
    narrator->WantedWidth = 20;
    app->GetMainThread().Post([] { Tell("queue"); });
    app->GetWindow().Post({.What = Kind::FocusLost});
    Vec2 place = PixelOf(frame);
    // Drops what the setup frame told, so the story holds the one frame that Press runs.
    story.clear();
    Press(place);
    // Window events and the queue come before the pointer, then starts, updates, routines and
    // tweens. The late update sets 20 and the routine 30 at the end of the frame; drawing comes
    // last and sees just 30.
    EXPECT_EQ(story, (Story{"focus lost", "queue", "pressed", "the new one starts", "updated", "routine", "tween",
                            "late updated", "resized to 20", "the frame ends", "resized to 30",
                            "the new one is destroyed", "drawn 30 wide"}));
}

// Fails when drawn but not when updated, and ends the run by itself at its fifth update.
struct Unseeable : Graphic {
    static void Describe(auto& fields) { fields.template Class<Unseeable, Graphic>(); }
    int Looks = 0;
    Color Tint() const override { throw std::runtime_error("has no colour"); }
    void OnUpdate() override {
        if (++Looks == 5) App().Quit();
    }
};

TEST_F(FrameTest, AnErrorWhileDrawingDoesNotEndTheGame) {
    ExpectLogged("has no colour");
    int errors = 0;
    app->GetLog().SetQuiet(true);
    app->GetLog().Listen([&](const std::string&, const std::string&, LogKind) { ++errors; });
    auto* graphic = AddBox(Screen(), {}, {100, 100})->Add<Unseeable>();
    app->Run();
    EXPECT_EQ(graphic->Looks, 5);
    // One error per frame, the last included: the frame that calls Quit is still drawn.
    EXPECT_EQ(errors, 5);
}

TEST_F(FrameTest, QueuesActionsOfAllThreads) {
    ExpectLogged("ends the drain");
    app->GetLog().SetQuiet(true);
    // Without a loaded scene the queue would hold its actions back.
    app->GetScenes().Load("any");
    Frame();
    MainThread& queue = app->GetMainThread();
    story.clear();
    std::thread([&] {
        queue.Post([&] {
            Tell("first");
            queue.Post([] { Tell("at once"); });
            // The join waits for a Post from another thread while this action runs, so the queue
            // must not be locked during its actions or the test would hang.
            std::thread([&] { queue.Post([] { Tell("next frame"); }); }).join();
        });
        queue.Post([] { throw std::runtime_error("ends the drain"); });
        queue.Post([] { Tell("third"); });
    }).join();
    EXPECT_EQ(story, Story{});
    Frame();
    // The exception of the second action ends this drain. The rest keeps its place: the next frame
    // runs "third" first and then the two posted meanwhile.
    EXPECT_EQ(story, Story{"first"});
    Frame();
    EXPECT_EQ(story, (Story{"first", "third", "at once", "next frame"}));
}

struct Patient : Component {
    int Starts = 0;
    static void Describe(auto& fields) { fields.template Class<Patient, Component>(); }
    void OnStarted() override { ++Starts; }
};

TEST_F(FrameTest, AStartBroughtForwardIsTheOnlyOne) {
    auto* early = Screen()->AddChild()->Add<Patient>();
    // Starts the component before its first frame; neither the later frames nor switching the node
    // off and on may start it again.
    early->EnsureStarted();
    EXPECT_EQ(early->Starts, 1);
    Frames(2);
    early->GetNode()->SetActive(false);
    early->GetNode()->SetActive(true);
    Frames(2);
    EXPECT_EQ(early->Starts, 1);
}

// The name is copied into the routine, but open is a reference, so the caller's variable must
// outlive the routine.
Routine Wake(std::string name, bool real, const bool& open) {
    if (real) {
        co_await WaitReal(0.25);
    } else {
        co_await Wait(0.25);
    }
    Tell(name);
    co_await Until([&] { return open; });
    Tell(name + " goes on");
}

TEST_F(FrameTest, RoutinesWaitInTheirOwnTimeAndEndTogether) {
    auto* owner = Screen()->AddChild()->Add<Patient>();
    bool open = false;
    app->GetClock().SetTimeScale(0.5f);
    story.clear();
    owner->StartRoutine(Wake("real", true, open));
    owner->StartRoutine(Wake("scaled", false, open));
    // Stopped before its first wait is over, so its name never appears.
    owner->StartRoutine(Wake("stopped", true, open)).Stop();
    Frame(0.3);  // a long one counts as 0.1 scaled seconds
    EXPECT_EQ(story, Story{"real"});
    // At half speed these add 0.2 scaled seconds to what the long frame counted, which completes
    // the scaled wait of 0.25.
    for (int i = 0; i < 4; ++i) Frame(0.1);
    EXPECT_EQ(story, (Story{"real", "scaled"}));
    open = true;
    Frame();
    EXPECT_EQ(story, (Story{"real", "scaled", "real goes on", "scaled goes on"}));
    owner->StartRoutine(Wake("one", true, open));
    owner->StartRoutine(Wake("other", false, open));
    owner->StopRoutines();
    Frames(50);
    // Both new routines were stopped while waiting, so the story stays at its four words.
    EXPECT_EQ(story.size(), 4u);
}

TEST_F(FrameTest, WhatNeverRanMayAskForTheApplicationAsItGoes) {
    struct Guest {
        ~Guest() { Tell(App().Device().Name); }
    };
    // No scene is loaded, so the action waits in the queue until the application goes. The guest
    // dies with it and calls App(), which must still answer at that point.
    app->GetMainThread().Post([guest = std::make_shared<Guest>()] {});
    // Copied beforehand, as there is no application left to ask after the reset.
    const std::string device = app->Device().Name;
    story.clear();
    app.reset();
    EXPECT_EQ(story, Story{device});
}

// The condition uses word after stopping the routine that owns it. The routine's memory must
// therefore last until the condition has returned, although its true result no longer leads on to
// the last line.
Routine StopFromWithin(RoutineHandle* own, std::string word) {
    co_await Until([&] {
        own->Stop();
        Tell(word);
        return true;
    });
    Tell("goes on");
}

TEST_F(FrameTest, AConditionMayStopItsOwnRoutine) {
    auto* owner = Screen()->AddChild()->Add<Patient>();
    story.clear();
    // Declared first so that its address can be passed on; it gets its value when StartRoutine
    // returns, before a frame checks the condition.
    RoutineHandle own;
    own = owner->StartRoutine(StopFromWithin(&own, "a word that lives as long as the routine"));
    Frames(3);
    EXPECT_EQ(story, Story{"a word that lives as long as the routine"});
    EXPECT_FALSE(own.IsRunning());
}

}  // namespace
}  // namespace vellicor::engine
