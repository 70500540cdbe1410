#pragma once

#include "engine/Event.h"
#include "engine/Log.h"

namespace vellicor::engine {

// An event between features that don't know of each other: what one handler throws is logged, and costs neither the
// other handlers nor the caller anything. For this, each handler has an Event of its own.
template <class... Args>
class ContainedEvent {
public:
    void Add(auto&&... handler) { Next().Add(handler...); }
    void AddCall(auto* owner, std::function<void(Args...)> call) { Next().AddCall(owner, std::move(call)); }
    // Removes the one that was added last.
    void Remove(auto&&... handler) {
        if (!_handlers) return;
        for (auto each = _handlers->rbegin(); each != _handlers->rend(); ++each) {
            if ((*each)->Empty()) continue;
            (*each)->Remove(handler...);
            if ((*each)->Empty()) return;
        }
    }
    void RemoveAll(const auto* owner) {
        if (!_handlers) return;
        for (const auto& each : *_handlers) each->RemoveAll(owner);
    }
    void operator()(Args... args) const {
        const std::shared_ptr<const List> snapshot = _handlers;
        if (!snapshot) return;
        for (const auto& each : *snapshot) Contain([&] { (*each)(args...); });
    }

private:
    using List = std::vector<std::shared_ptr<Event<Args...>>>;

    // A raise in progress keeps the list it started with.
    Event<Args...>& Next() {
        auto handlers = std::make_shared<List>();
        if (_handlers) {
            std::ranges::copy_if(*_handlers, std::back_inserter(*handlers),
                                 [](const auto& each) { return !each->Empty(); });
        }
        _handlers = std::move(handlers);
        return *_handlers->emplace_back(std::make_shared<Event<Args...>>());
    }

    std::shared_ptr<List> _handlers;
};

}  // namespace vellicor::engine
