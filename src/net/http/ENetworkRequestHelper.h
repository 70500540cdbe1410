#pragma once

#include "engine/Component.h"
#include "engine/Event.h"

namespace vellicor::net {

// Gives the HTTP client its frames and hosts its routines, through every change of scene.
class ENetworkRequestHelper : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<ENetworkRequestHelper, Component>(); }

    Event<> Updated;

    // Late, so that the answers which the transport collects in a frame's update reach their callers in that frame.
    void OnLateUpdate() override { Updated(); }
};

}  // namespace vellicor::net
