#pragma once

#include "engine/Event.h"
#include "engine/Log.h"

namespace vellicor::engine {

// An event between features that don't know of each other. It keeps all that Event promises, but what one handler
// throws is logged, and costs neither the other handlers nor the caller anything.
template <class... Args>
class ContainedEvent : Event<Args...> {
public:
    using Event<Args...>::Add, Event<Args...>::AddCall, Event<Args...>::Remove, Event<Args...>::RemoveAll;

    void operator()(Args... args) const {
        this->ForEach([&](const auto& call) { Contain([&] { call(args...); }); });
    }
};

}  // namespace vellicor::engine
