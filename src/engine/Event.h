#pragma once

#include <algorithm>
#include <cstring>
#include <functional>
#include <vector>

#include "engine/Object.h"

namespace vellicor::engine {

// A notification with any number of handlers, which run in the order they were added. Raise works on a snapshot: a
// handler added meanwhile waits for the next Raise, one removed meanwhile is still called, and one whose owner was
// destroyed is skipped. An exception in a handler ends the Raise and reaches its caller.
template <class... Args>
class Event {
public:
    template <class Owner, class Class>
    void Add(Owner* owner, void (Class::*method)(Args...)) {
        Class* target = owner;
        Push(MakeHandler(owner, method, [target, method](Args... args) { (target->*method)(args...); }));
    }
    template <class Owner, class Class>
    void Add(const std::shared_ptr<Owner>& owner, void (Class::*method)(Args...)) {
        Add(owner.get(), method);
    }
    void Add(void (*function)(Args...)) { Push(MakeHandler(function, function)); }
    // Adds a lambda that is called as long as its owner lives. RemoveAll removes it earlier.
    template <class Owner>
    void AddCall(Owner* owner, std::function<void(Args...)> call) {
        Push(Handler{ObjectOf(owner)->GetLife(), ObjectOf(owner), {}, std::move(call)});
    }

    template <class Owner, class Class>
    void Remove(Owner* owner, void (Class::*method)(Args...)) {
        RemoveSame(MakeHandler(owner, method, nullptr));
    }
    template <class Owner, class Class>
    void Remove(const std::shared_ptr<Owner>& owner, void (Class::*method)(Args...)) {
        Remove(owner.get(), method);
    }
    void Remove(void (*function)(Args...)) { RemoveSame(MakeHandler(function, nullptr)); }
    template <class Owner>
    void RemoveAll(const Owner* owner) {
        const Object* object = ObjectOf(owner);
        Edit([&](List& list) { std::erase_if(list, [&](const Handler& h) { return h.owner == object; }); });
    }
    void Clear() { _handlers.reset(); }

    void Raise(Args... args) const {
        ForEach([&](const auto& call) { call(args...); });
    }
    void operator()(Args... args) const { Raise(args...); }
    bool Empty() const { return Count() == 0; }
    // Returns the number of handlers whose owners are alive.
    int Count() const {
        auto isAlive = [](const Handler& h) { return !h.life || h.life->alive; };
        return _handlers ? static_cast<int>(std::count_if(_handlers->begin(), _handlers->end(), isAlive)) : 0;
    }

protected:
    template <class Raise>
    void ForEach(Raise raise) const {
        if (!_handlers) return;
        std::shared_ptr<const List> snapshot = _handlers;
        for (const Handler& handler : *snapshot) {
            if (handler.life && !handler.life->alive) continue;
            // An owner that is released inside its own handler lives until the handler returns.
            std::shared_ptr<const Object> keep = handler.owner ? handler.owner->weak_from_this().lock() : nullptr;
            raise(handler.call);
        }
    }

private:
    struct Handler {
        std::shared_ptr<Object::Life> life;
        const Object* owner = nullptr;
        unsigned char operation[2 * sizeof(void*)] = {};
        std::function<void(Args...)> call;
    };
    using List = std::vector<Handler>;

    template <class Owner, class Class>
    static Handler MakeHandler(Owner* owner, void (Class::*method)(Args...), std::function<void(Args...)> call) {
        const Object* object = ObjectOf(owner);
        Handler handler{object->GetLife(), object, {}, std::move(call)};
        static_assert(sizeof method <= sizeof handler.operation);
        std::memcpy(handler.operation, &method, sizeof method);
        return handler;
    }
    static Handler MakeHandler(void (*function)(Args...), std::function<void(Args...)> call) {
        Handler handler{nullptr, nullptr, {}, std::move(call)};
        std::memcpy(handler.operation, &function, sizeof function);
        return handler;
    }
    void Push(Handler handler) {
        Edit([&](List& list) {
            // Looking for dead owners each time would make a thousand additions slow.
            if (list.size() == list.capacity()) {
                std::erase_if(list, [](const Handler& h) { return h.life && !h.life->alive; });
            }
            list.push_back(std::move(handler));
        });
    }
    void RemoveSame(const Handler& same) {
        Edit([&](List& list) {
            auto found = std::find_if(list.rbegin(), list.rend(), [&](const Handler& h) {
                return h.owner == same.owner && std::memcmp(h.operation, same.operation, sizeof h.operation) == 0;
            });
            if (found != list.rend()) list.erase(std::next(found).base());
        });
    }
    // A raise in progress keeps the list it started with.
    template <class Change>
    void Edit(Change change) {
        if (!_handlers) _handlers = std::make_shared<List>();
        if (_handlers.use_count() > 1) _handlers = std::make_shared<List>(*_handlers);
        change(*_handlers);
    }

    std::shared_ptr<List> _handlers;
};

}  // namespace vellicor::engine
