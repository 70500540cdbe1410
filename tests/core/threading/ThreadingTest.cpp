/*
 * Covers work that is handed to the main thread or repeated each frame, and pools that reuse
 * components. Actions and updates append letters to a story, whose order shows when each one ran.
 * MainThreadDispatcher takes actions from any thread, RoutineManager runs coroutines beyond the
 * life of a scene, and the two updaters call plain objects. The pool tests follow components from
 * their node's parent into use and back.
 */
#include <thread>

#include "core/threading/EUpdater.h"
#include "core/threading/MainThreadDispatcher.h"
#include "core/threading/MonoPool.h"
#include "core/threading/RoutineManager.h"
#include "tests/engine/AppTest.h"

namespace vellicor::core {
namespace {

struct ThreadingTest : AppTest {
    std::string story;
    std::string Told() { return std::exchange(story, {}); }
    void SetUp() override {
        app->GetScenes().Load("first");
        Frame();
    }
};

TEST_F(ThreadingTest, RunsHandedActionsInOrderOnTheMainThread) {
    ExpectLogged("runtime_error: broken");
    auto main = std::this_thread::get_id();
    std::thread([&] {
        for (char c : {'a', 'b', 'c'}) {
            // An action that ran on the wrong thread would leave an exclamation mark instead of
            // its letter.
            MainThreadDispatcher::EnqueueStatic([&, c] { story += std::this_thread::get_id() == main ? c : '!'; });
        }
        MainThreadDispatcher::EnqueueStatic(nullptr);
    }).join();
    EXPECT_EQ(Told(), "");
    Frame();
    EXPECT_EQ(Told(), "abc");

    MainThreadDispatcher::EnqueueStatic([&] {
        story += '1';
        // Enqueued while the queue is being worked off, this still runs in the same frame, but
        // behind the 2 that was already waiting.
        MainThreadDispatcher::EnqueueStatic([&] { story += '3'; });
    });
    MainThreadDispatcher::EnqueueStatic([&] { story += '2'; });
    Frame();
    EXPECT_EQ(Told(), "123");

    MainThreadDispatcher::EnqueueStatic([] { throw std::runtime_error("broken"); });
    // The exception ends the work of that frame; this action must not be lost and runs in the next
    // one.
    MainThreadDispatcher::EnqueueStatic([&] { story += 'x'; });
    Frame();
    EXPECT_EQ(Told(), "");
    Frame();
    EXPECT_EQ(Told(), "x");
}

TEST_F(ThreadingTest, AnActionMayWaitForAThreadThatEnqueues) {
    MainThreadDispatcher::EnqueueStatic([&] {
        // The action waits for a thread that enqueues. If the dispatcher held its lock while
        // running actions, both would wait for each other forever.
        std::thread([&] { MainThreadDispatcher::EnqueueStatic([&] { story += "after"; }); }).join();
        story += "before ";
    });
    Frame();
    Frame();
    EXPECT_EQ(Told(), "before after");
}

// Notes a dot as soon as it starts and one more each frame, so two frames give three. It keeps
// only the pointer, so the string must outlive the routine.
Routine Count(std::string* story) {
    for (;;) {
        *story += '.';
        co_await NextFrame();
    }
}

TEST_F(ThreadingTest, SharedRoutinesOutliveScenes) {
    RoutineManager* manager = RoutineManager::Instance();
    RoutineHandle handle = manager->StartCor(Count(&story));
    app->GetScenes().Load("second");
    Frame();
    Frame();
    EXPECT_EQ(Told(), "...");
    manager->StopCor(handle);
    Frame();
    EXPECT_EQ(Told(), "");
    EXPECT_EQ(RoutineManager::Instance(), manager);
    manager->GetNode()->Destroy();
    EXPECT_NE(RoutineManager::Instance(), manager);
    app.reset();
    // Without an app no new manager is made.
    EXPECT_EQ(RoutineManager::Instance(), nullptr);
}

// Serves both updaters, as either one ends in the same Call.
struct Updated : Object, IEUpdate, IELateUpdate {
    std::function<void()> Call;
    explicit Updated(std::function<void()> call) : Call(std::move(call)) {}
    void EUpdate() override { Call(); }
    void ELateUpdate() override { Call(); }
};

TEST_F(ThreadingTest, UpdatesPlainObjects) {
    ExpectLogged("the others go on");
    EUpdater* updater = EUpdater::Instance();
    auto added = std::make_shared<Updated>([&] { story += 'b'; });
    // Captured by reference because first is still empty while its own function is being built. It
    // adds another object, removes itself and throws, all during the update, and b must still run
    // in that same frame.
    std::shared_ptr<Updated> first = std::make_shared<Updated>([&] {
        story += 'a';
        if (added) updater->Add(added.get());
        updater->Remove(first.get());
        throw std::runtime_error("the others go on");
    });
    updater->Add(first.get());
    Frame();
    EXPECT_EQ(Told(), "ab");
    Frame();
    EXPECT_EQ(Told(), "b");
    // Removing and adding again between two frames must lead to one call, not two or none.
    updater->Remove(added.get());
    updater->Add(added.get());
    Frame();
    EXPECT_EQ(Told(), "b");
    // The object is destroyed without Remove, and the updater must no longer call it.
    added.reset();
    Frame();
    EXPECT_EQ(Told(), "");
}

TEST_F(ThreadingTest, LateUpdatesAreRemovedAtOnce) {
    ELateUpdater* updater = ELateUpdater::Instance();
    auto second = std::make_shared<Updated>([&] { story += 'b'; });
    auto first = std::make_shared<Updated>([&] {
        story += 'a';
        // The removal takes effect within the running pass, so b is skipped although its turn had
        // not come yet, and c is not skipped with it.
        updater->Remove(second.get());
    });
    auto third = std::make_shared<Updated>([&] { story += 'c'; });
    for (auto* object : {first.get(), second.get(), third.get()}) updater->Add(object);
    Frame();
    EXPECT_EQ(Told(), "ac");
}

struct Coin : Component {
    static void Describe(auto& fields) { fields.template Class<Coin, Component>(); }
};

struct PoolTest : AppTest {
    Node* parent = Root()->AddChild("parent");
    Coin* objectTemplate = Root()->AddChild("template")->Add<Coin>();
    // Makes a node under the parent that a pool can take over when it is built; active decides
    // whether an extended pool may count it as in use.
    Coin* Child(const char* name, bool active = true) {
        Node* node = parent->AddChild(name);
        node->SetActive(active);
        return node->Add<Coin>();
    }
    static std::string Names(const std::vector<Ref<Coin>>& coins) {
        std::string names;
        for (const auto& coin : coins) names += coin->GetNode()->Name();
        return names;
    }
};

TEST_F(PoolTest, ReusesWhatWasReturned) {
    objectTemplate->GetNode()->SetActive(false);
    Coin* a = Child("a");
    Child("b", false);
    // A component on the parent itself must not be pooled; the third request below gets a new
    // object and not this one.
    parent->Add<Coin>();
    MonoPool<Coin> pool(objectTemplate, parent, true);
    EXPECT_FALSE(a->GetNode()->ActiveSelf());
    EXPECT_EQ(pool.GetObject("first", true), a);
    EXPECT_EQ(a->GetNode()->Name(), "first");
    EXPECT_TRUE(a->GetNode()->Active());
    EXPECT_EQ(pool.GetObject(false)->GetNode()->Name(), "b");
    Node* other = Root()->AddChild("other");
    Coin* made = pool.GetObject(other, "made", false);
    EXPECT_EQ(made->GetNode()->Parent(), other);
    EXPECT_FALSE(made->GetNode()->ActiveSelf());

    // The same object twice and a null must count as one return, otherwise two callers would be
    // given the same component.
    pool.ReturnToPool(std::vector<Coin*>{made, made, nullptr});
    EXPECT_EQ(pool.GetObject(true), made);
    EXPECT_EQ(made->GetNode()->Parent(), parent);
    EXPECT_NE(pool.GetObject(true), made);
    pool.ReturnToPool(made);
    // The pool still holds this destroyed object and has to pass over it.
    made->GetNode()->DestroyNow();
    EXPECT_TRUE(pool.GetObject(true)->IsActive());
    EXPECT_THROW(MonoPool<Coin>(nullptr, parent), std::invalid_argument);
}

TEST_F(PoolTest, KnowsWhatIsInUse) {
    Child("a");
    Child("b", false);
    MonoPoolExtended<Coin> pool(objectTemplate, parent, true, true);
    EXPECT_EQ(Names(pool.Active()), "a");
    // The x reuses the idle b, which keeps its name here. The other three are newly made and take
    // theirs, hence abcde.
    for (const char* name : {"x", "c", "d", "e"}) pool.GetObject(name, true);
    EXPECT_EQ(Names(pool.Active()), "abcde");
    EXPECT_EQ(pool.GetObject(true, 1)->GetNode()->Name(), "b");
    // The number says how many stay in use: a and b remain, the rest goes back. Index 2 is then
    // free and is filled with c again.
    pool.ReturnToPool(2);
    EXPECT_EQ(Names(pool.Active()), "ab");
    EXPECT_EQ(pool.GetObject(true, 2)->GetNode()->Name(), "c");

    Coin* twice = pool.Active()[0].Get();
    pool.ReturnToPool(twice);
    pool.ReturnToPool(twice);
    EXPECT_EQ(pool.GetObject(true), twice);
    EXPECT_NE(pool.GetObject(true), twice);
}

}  // namespace
}  // namespace vellicor::core
