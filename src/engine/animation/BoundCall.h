#pragma once

#include <string>
#include <vector>

#include "engine/Node.h"

namespace vellicor::engine {

// A component that templates and clips may call by name.
class ICallTarget {
public:
    virtual ~ICallTarget() = default;
    // Returns false for a method that it doesn't have.
    virtual bool OnCall(std::string_view method, const std::string& argument) = 0;
};

// A call that a template binds, for components that let their author decide what happens:
//
//     <afterDone><item target="#Splash" method="Play"/><item target="#" method="SetActive" argument="false"/></afterDone>
//
// Every node has SetActive. Animators, figures, particles, authored tweens and sounds have Play, whose argument names
// the clip, and Stop. Any other method is offered to the node's call targets.
struct BoundCall {
    static void Describe(auto& fields) {
        fields.template Class<BoundCall>();
        fields("target", &BoundCall::Target);
        fields("method", &BoundCall::Method);
        fields("argument", &BoundCall::Argument);
    }

    Ref<Node> Target;
    std::string Method, Argument;

    // Does nothing if the target is gone. A method that the target lacks is logged as an error.
    void Invoke() const;
    // The same, but the method may also be one of a node above the target.
    void InvokeUpwards() const;
};

// In order. The list is copied, since a call may destroy its owner.
void InvokeAll(std::vector<BoundCall> calls);

}  // namespace vellicor::engine
