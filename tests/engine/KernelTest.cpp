/*
 * Checks the node tree: the order of component hooks, copying, searching, world places,
 * rectangles, routines, scene changes and the end of the application. Components write "node hook"
 * lines into a shared story, and Told hands it over and empties it, so each check sees what
 * happened since the last one. Hooks run when a node joins the running tree and during frames,
 * while destruction is completed at the end of a frame.
 */
#include <fcntl.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/MainThread.h"
#include "engine/Rectangle.h"
#include "engine/Routine.h"
#include "tests/engine/AppTest.h"

namespace vellicor::engine {
namespace {

std::vector<std::string> kernelStory;

struct Teller : Component {
    std::string Voice = "teller";
    Ref<Node> Friend;
    // Voice and Friend are named here for the engine; the copy test relies on both being carried
    // over.
    static void Describe(auto& fields) {
        fields.template Class<Teller, Component>();
        fields("voice", &Teller::Voice);
        fields("friend", &Teller::Friend);
    }
    // Asks for the node's name even from OnDestroyed, so the node must still be reachable in that
    // hook.
    void Tell(const char* what) { kernelStory.push_back(GetNode()->Name() + " " + what); }
    void OnCreated() override { Tell("created"); }
    void OnEnabled() override { Tell("enabled"); }
    void OnStarted() override { Tell("started"); }
    void OnDisabled() override { Tell("disabled"); }
    void OnDestroyed() override { Tell("destroyed"); }
};

struct Loud : Teller {
    static void Describe(auto& fields) { fields.template Class<Loud, Teller>(); }
    void OnUpdate() override { Tell("updated"); }
    // Fails in each frame it lives through, after "updated" has been told.
    void OnLateUpdate() override { throw std::runtime_error("too loud"); }
};

struct KernelTest : AppTest {
    Node* root = Root();

    void SetUp() override { kernelStory.clear(); }
    // Moves the story out and leaves an empty one, so successive calls never report a line twice.
    std::vector<std::string> Told() { return std::exchange(kernelStory, {}); }
};

using Story = std::vector<std::string>;

TEST_F(KernelTest, RunsTheHooksOfATreeInOrder) {
    ExpectLogged("too loud");
    auto tree = Node::Make("a");
    tree->Add<Teller>();
    tree->AddChild("b")->Add<Loud>();
    // A tree outside the running application gets no hooks; they come with Adopt, where a node is
    // created and enabled before its children.
    EXPECT_EQ(Told(), Story{});
    Node* a = root->Adopt(tree);
    EXPECT_EQ(Told(), (Story{"a created", "a enabled", "b created", "b enabled"}));
    Frame();
    // All starts come before the first update, and the exception in the late update ends nothing
    // but that call.
    EXPECT_EQ(Told(), (Story{"a started", "b started", "b updated"}));
    a->SetActive(false);
    Frame();
    EXPECT_EQ(Told(), (Story{"a disabled", "b disabled"}));
    a->SetActive(true);
    Frame();
    // A node that comes back is enabled again but not started again.
    EXPECT_EQ(Told(), (Story{"a enabled", "b enabled", "b updated"}));

    Ref<Node> b = a->Child(0);
    a->Destroy();
    // References let go at once, while the root still lists the node and no hook has run. Both
    // follow at the end of the next frame.
    EXPECT_FALSE(b);
    EXPECT_EQ(root->Children().size(), 1u);
    EXPECT_EQ(Told(), Story{});
    Frame();
    // Each node is disabled and destroyed before its child's turn comes.
    EXPECT_EQ(Told(), (Story{"a disabled", "a destroyed", "b disabled", "b destroyed"}));
    EXPECT_TRUE(root->Children().empty());
}

TEST_F(KernelTest, LogsAnErrorOfAHookWithTheTraceOfItsThrow) {
    ExpectLogged("too loud");
    std::string text, trace;
    app->GetLog().Listen([&](const std::string& line, const std::string& from, LogKind) { text = line, trace = from; });
    root->AddChild("b")->Add<Loud>();
    Frame();
    EXPECT_NE(text.find("too loud"), std::string::npos);
    // More than three line ends show that the trace holds a chain of calls and not just one place.
    EXPECT_GT(std::ranges::count(trace, '\n'), 3);
}

TEST_F(KernelTest, AnErrorEndsOnlyItsCallEvenIfTheDiskIsTooFullToPrintIt) {
    ExpectLogged("too loud");
    app->GetLog().SetQuiet(false);
    root->AddChild("b")->Add<Loud>();
    // Each write to /dev/full fails as on a full disk, so printing the log line fails too. The
    // duplicate keeps the usual error output for putting it back afterwards.
    const int usual = dup(STDERR_FILENO), full = open("/dev/full", O_WRONLY | O_CLOEXEC);
    dup2(full, STDERR_FILENO);
    EXPECT_NO_THROW(Frame());
    dup2(usual, STDERR_FILENO);
    for (const int file : {usual, full}) close(file);
}

TEST_F(KernelTest, CopiesATreeWithItsReferencesLedToTheCopy) {
    Node* a = root->AddChild("a");
    Node* outside = root->AddChild("outside");
    Node* b = a->AddChild("b");
    a->Add<Teller>()->Friend = b;
    b->Add<Loud>()->Friend = outside;
    b->Get<Loud>()->Voice = "bass";
    b->Add<Rectangle>()->SetAnchoredPosition({3, 4});
    Node* copy = a->Copy(root);
    // The friend lay within the copied tree, so the copy points to its own child; the friend
    // outside stays the same node.
    EXPECT_EQ(copy->Get<Teller>()->Friend, copy->Child(0));
    EXPECT_EQ(copy->Child(0)->Get<Loud>()->Friend, outside);
    EXPECT_EQ(copy->Child(0)->Get<Loud>()->Voice, "bass");
    EXPECT_EQ(copy->Child(0)->Position(), Vec3(3, 4));
}

TEST_F(KernelTest, KeepsTheWorldPlaceAcrossParentsMirroredAndFlattened) {
    Node* mirrored = root->AddChild();
    // A depth scale of 0 has no inverse, so going back to local places must cope with it without
    // dividing by zero.
    mirrored->SetScale({-2, 1, 0});
    mirrored->SetPosition({10, 0, 0});
    mirrored->SetEuler({0, 0, 90});
    Node* child = root->AddChild();
    child->SetPosition({4, 5, 0});
    // The child is (-6, 5) away from its new parent. Turned back by 90 degrees that is (5, 6), and
    // divided by the scale (-2.5, 6), which still lands at (4, 5) in the world.
    child->SetParent(mirrored);
    EXPECT_TRUE(Approximately(child->WorldPosition(), Vec3(4, 5, 0)));
    EXPECT_TRUE(Approximately(mirrored->ToLocal(mirrored->ToWorld({1, 2, 0})), Vec3(1, 2, 0)));
    EXPECT_FLOAT_EQ(mirrored->Euler().z, 90);
}

// Has no tie to Component, so the searches must find it by the object's actual type.
struct IVoice {
    virtual ~IVoice() = default;
};
struct Singer : Teller, IVoice {
    static void Describe(auto& fields) { fields.template Class<Singer, Teller>(); }
};

TEST_F(KernelTest, FindsComponentsByClassAndInterface) {
    Node* a = root->AddChild("a");
    Node* b = a->AddChild("b");
    Node* c = b->AddChild("c");
    Node* d = a->AddChild("d");
    auto *first = c->Add<Singer>(), *second = d->Add<Singer>();
    // Added last but expected first below: results follow the tree, parents before children, and
    // not the order of adding.
    auto* top = a->Add<Teller>();
    using Tellers = std::vector<Teller*>;
    using Voices = std::vector<IVoice*>;
    EXPECT_EQ(a->GetAllInChildren<Teller>(), (Tellers{top, first, second}));
    EXPECT_EQ(a->GetAllInChildren<IVoice>(), (Voices{first, second}));
    // The search upwards begins with the node itself; b has no teller of its own and gets the one
    // of a.
    EXPECT_EQ(c->GetInParents<Teller>(), first);
    EXPECT_EQ(b->GetInParents<Teller>(), top);
    EXPECT_EQ(b->GetInParents<IVoice>(), nullptr);
    // Takes c out as well, since it lies below b. Searches then pass over first unless told to
    // include inactive nodes.
    b->SetActive(false);
    EXPECT_EQ(a->GetInChildren<IVoice>(), second);
    EXPECT_EQ(a->GetInChildren<IVoice>(true), first);
    EXPECT_EQ(app->GetScenes().FindAll<Teller>(), (Tellers{top, second}));
    // A destroyed component is no longer found from this moment on, without waiting for the frame
    // to end.
    second->Destroy();
    EXPECT_EQ(d->Get<IVoice>(), nullptr);
    EXPECT_EQ(app->GetScenes().Find<IVoice>(), nullptr);
}

TEST_F(KernelTest, ANodeKeepsItsRectangle) {
    ExpectLogged("a node keeps its rectangle");
    auto* rectangle = root->AddChild()->Add<Rectangle>();
    // Refused with a logged error: the rectangle is still in place after the frame, with its size
    // of 100 by 100.
    rectangle->Destroy();
    Frame();
    EXPECT_EQ(rectangle->GetNode()->GetRectangle(), rectangle);
    EXPECT_EQ(rectangle->Size(), Vec2(100, 100));
}

TEST_F(KernelTest, AnchorsRectanglesToTheirParent) {
    Node* parent = root->AddChild();
    auto* outer = parent->Add<Rectangle>();
    outer->SetSizeDelta({200, 100});
    outer->SetPivot({0, 0});
    auto* inner = parent->AddChild()->Add<Rectangle>();
    // A margin of 10 on each side leaves 180 by 80 of 200 by 100. Its centre is at (100, 50), as
    // the parent's pivot is its lower left corner.
    inner->Stretch(10);
    EXPECT_EQ(inner->Size(), Vec2(180, 80));
    EXPECT_EQ(inner->GetNode()->Position(), Vec3(100, 50));
    outer->SetSize({300, 100});
    EXPECT_EQ(inner->Size(), Vec2(280, 80));
    EXPECT_EQ(inner->GetNode()->WorldPosition(), Vec3(150, 50));
    // The right edge lies 5 inside 300, at 295, and the width of 20 puts the left one at 275.
    inner->SetInsetAndSize(Edge::Right, 5, 20);
    EXPECT_EQ(inner->WorldCorners()[3], Vec3(295, 10));
    // Mirrors around the centre at 285, so it still covers 275 to 295, but corner 0 is now on the
    // right. The new pivot must not move any corner.
    inner->GetNode()->SetScale({-1, 1, 1});
    inner->SetPivotInPlace({0, 0});
    EXPECT_EQ(inner->WorldCorners()[0], Vec3(295, 10));
    // The depth of 7 doesn't count; 280 lies between 275 and 295, and 270 does not.
    EXPECT_TRUE(inner->ContainsWorld({280, 50, 7}));
    EXPECT_FALSE(inner->ContainsWorld({270, 50, 7}));
}

Routine Inner() {
    kernelStory.push_back("inner");
    co_await NextFrame();
    kernelStory.push_back("inner ends");
}

Routine Outer(std::shared_ptr<int> held) {
    kernelStory.push_back("outer");
    co_await Inner();
    kernelStory.push_back("outer again");
    co_await EndOfFrame();
    kernelStory.push_back("frame ends");
    // Waiting again at the end of a frame means the end of the next one, not the same moment once
    // more.
    co_await EndOfFrame();
    kernelStory.push_back("next frame ends");
    co_await Wait(0.05);
    kernelStory.push_back("never");
}

TEST_F(KernelTest, StepsRoutinesAndEndsThemWithTheirNode) {
    ExpectLogged("a routine needs an active node");
    auto held = std::make_shared<int>(1);
    Node* node = root->AddChild("n");
    auto* teller = node->Add<Teller>();
    RoutineHandle handle = teller->StartRoutine(Outer(held));
    // The routine's own copy of the pointer is the second owner, which makes visible below when
    // its memory is freed.
    EXPECT_EQ(held.use_count(), 2);
    // Throws away "outer" and "inner": StartRoutine has already run up to the first wait.
    Told();
    Frame();
    // When the inner routine ends, the outer one goes on in the same frame and reaches its
    // end-of-frame wait in time.
    EXPECT_EQ(Told(), (Story{"n started", "inner ends", "outer again", "frame ends"}));
    Frame();
    EXPECT_EQ(Told(), (Story{"next frame ends"}));
    node->SetActive(false);
    EXPECT_FALSE(handle.IsRunning());
    // Switching the node off destroys the waiting routine at once, along with what it held.
    EXPECT_EQ(held.use_count(), 1);
    // One second is more than the remaining wait of 0.05, so a routine that survived would tell
    // "never" here.
    Frame(1);
    EXPECT_EQ(Told(), (Story{"n disabled"}));
    EXPECT_FALSE(teller->StartRoutine(Outer(held)).IsRunning());
}

TEST_F(KernelTest, ChangesScenesAndKeepsWhatPersists) {
    app->GetScenes().SetBuilder([](const std::string& name, Node* root) { root->AddChild(name)->Add<Teller>(); });
    Node* kept = root->AddChild("kept");
    app->GetScenes().Persist(kept);
    int ran = 0;
    app->GetMainThread().Post([&] { ++ran; });
    Frame();
    // The queue waits for the first scene, so this frame leaves the action alone.
    EXPECT_EQ(ran, 0);
    app->GetScenes().Load("Menu");
    Frame();
    app->GetScenes().Load("Game");
    Frame();
    EXPECT_EQ(ran, 1);
    // The old scene is disabled and destroyed completely before anything of the new one is
    // created.
    EXPECT_EQ(Told(), (Story{"Menu created", "Menu enabled", "Menu started", "Menu disabled", "Menu destroyed",
                             "Game created", "Game enabled", "Game started"}));
    EXPECT_EQ(kept->Parent(), nullptr);
    EXPECT_TRUE(kept->Active());
}

struct Earlier {
    ~Earlier() { kernelStory.push_back("earlier ends"); }
};
// Asks for Earlier while being built, so Earlier is finished first and has to go last. The
// destructor asks again, to see that the same object is still there.
struct Later {
    Earlier& First = App().Shared<Earlier>();
    ~Later() { kernelStory.push_back(&First == &App().Shared<Earlier>() ? "later ends" : "earlier was gone"); }
};

TEST_F(KernelTest, AStartThatFailsLeavesNothingBehind) {
    // The fixture's application goes first, so that Running can show nothing but what the failed
    // one left behind.
    app.reset();
    DeviceProfile wall{.Name = "wall", .Model = "wall", .Width = 1'000'000, .Height = 10};
    EXPECT_THROW(Application({.Device = wall, .Headless = true}), std::runtime_error);
    EXPECT_EQ(Application::Running(), nullptr);
    app = Make({});
    Frame();
}

TEST_F(KernelTest, SharedObjectsLiveForTheRun) {
    EXPECT_EQ(&app->Shared<Later>(), &app->Shared<Later>());
    app.reset();
    // Shared objects go in the reverse order of their completion.
    EXPECT_EQ(Told(), (Story{"later ends", "earlier ends"}));
}

}  // namespace
}  // namespace vellicor::engine
