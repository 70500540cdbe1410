#pragma once

#include <vector>

#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/input/PointerEvent.h"

// These functions find and call the components that handle an event.
namespace vellicor::engine {

template <class Handler>
Handler* AsHandler(Component& component) {
    return component.IsActive() && !component.IsDestroyed() ? dynamic_cast<Handler*>(&component) : nullptr;
}

// Returns the nearest node, from this one upwards, that has a handler.
template <class Handler>
Node* FindHandler(Node* node) {
    for (; node; node = node->Parent()) {
        for (const auto& component : node->Components()) {
            if (AsHandler<Handler>(*component)) return node;
        }
    }
    return nullptr;
}

// Calls all handlers on one node. Each may destroy, disable or move anything; an exception ends only its own call.
template <class Handler, class... Args>
void SendTo(const Ref<Node>& node, void (Handler::*method)(Args...), std::type_identity_t<Args>... args) {
    if (!node) return;
    // Nothing leaves the list before the frame's end, but it may grow.
    const auto& components = node->Components();
    for (size_t i = 0, count = components.size(); i < count; ++i) {
        if (auto* handler = AsHandler<Handler>(*components[i])) Contain([&] { (handler->*method)(args...); });
    }
}

}  // namespace vellicor::engine
