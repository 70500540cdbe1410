/*
 * Checks who hears an event when handlers add, remove, throw or drop their owner while it is being
 * raised. A raise works on the handlers present at its start and skips owners that have died.
 * ContainedEvent also keeps one handler's exception from reaching the others or the caller. The
 * last test covers Ref, which notices when its target is gone.
 */
#include "engine/Event.h"

#include <gtest/gtest.h>

#include "engine/ContainedEvent.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::engine {
namespace {

struct Listener : Object {
    Event<int>* event = nullptr;
    std::shared_ptr<Listener>* owner = nullptr;
    std::vector<int> heard;
    void Hear(int value) { heard.push_back(value); }
    void AddAgain(int value) {
        heard.push_back(value);
        event->Add(this, &Listener::Hear);
    }
    // Drops the last outside owner and then writes to a member, which works because the event
    // holds the listener during the call.
    void LetGo(int value) {
        owner->reset();
        heard.push_back(value);
    }
};

TEST(Event, RaisesOverASnapshotAndSkipsTheDead) {
    Event<int> event;
    auto first = std::make_shared<Listener>(), second = std::make_shared<Listener>();
    first->event = &event;
    event.Add(first, &Listener::AddAgain);
    event.Add(second, &Listener::Hear);
    event(1);
    // Hear was added during this raise and is not part of its snapshot, so 1 is heard once.
    EXPECT_EQ(first->heard, std::vector<int>{1});
    event.Remove(first, &Listener::AddAgain);
    // Removing a handler that is no longer there does nothing; in particular it leaves the Hear
    // added by AddAgain.
    event.Remove(first, &Listener::AddAgain);
    second.reset();
    event(2);
    EXPECT_EQ(first->heard, (std::vector<int>{1, 2}));
}

TEST(Event, KeepsAnOwnerAliveWhileItsHandlerRuns) {
    Event<int> event;
    auto listener = std::make_shared<Listener>();
    listener->owner = &listener;
    event.Add(listener, &Listener::LetGo);
    event(1);
    EXPECT_EQ(listener, nullptr);
}

TEST(ContainedEvent, AHandlerThatFailsCostsNobodyElseAnything) {
    ExpectLogged("a broken handler");
    ContainedEvent<int> event;
    const auto first = std::make_shared<Listener>(), second = std::make_shared<Listener>();
    event.Add(first, &Listener::Hear);
    event.AddCall(first.get(), [&](int) {
        event.Remove(second, &Listener::Hear);  // counts from the next time on
        throw std::runtime_error("a broken handler");
    });
    event.Add(second, &Listener::Hear);
    event.Add(second, &Listener::Hear);
    event(1);
    // Takes away both the plain handler and the throwing call, as both belong to first.
    event.RemoveAll(first.get());
    event(2);
    EXPECT_EQ(first->heard, std::vector<int>{1});
    // The removal during the first raise comes too late for it, so 1 is heard twice. It took one
    // of the two equal entries, so 2 is heard once.
    EXPECT_EQ(second->heard, (std::vector<int>{1, 1, 2}));
}

TEST(Ref, ThrowsWhenItsTargetIsGone) {
    auto listener = std::make_shared<Listener>();
    Ref<Listener> ref = listener;
    EXPECT_TRUE(ref);
    listener.reset();
    EXPECT_FALSE(ref);
    EXPECT_THROW(ref->heard.clear(), NoneError);
}

}  // namespace
}  // namespace vellicor::engine
