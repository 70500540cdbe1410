#pragma once

#include <vector>

#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/input/PointerEvent.h"

// Finding and calling the components that handle an event.
namespace vellicor::engine {

template <class Handler>
Handler* AsHandler(Component& component) {
    return component.IsActive() && !component.IsDestroyed() ? dynamic_cast<Handler*>(&component) : nullptr;
}

// The nearest node from here up that has a handler.
template <class Handler>
Node* FindHandler(Node* node) {
    for (; node; node = node->Parent()) {
        for (const auto& component : node->Components()) {
            if (AsHandler<Handler>(*component)) return node;
        }
    }
    return nullptr;
}

// To all handlers on one node. Each may destroy, disable or move what it likes; an error ends its own call alone.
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
