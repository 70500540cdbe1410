#pragma once

#include "engine/platform/Window.h"

namespace vellicor::engine {

// Touches, keys and the wheel, routed to what they hit.
class Input {
public:
    void Take(const WindowEvent& event) {}  // kept for this frame's step
    void Run() {}
};

}  // namespace vellicor::engine
