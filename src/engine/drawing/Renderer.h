#pragma once

namespace vellicor::engine {

// Draws what the scene shows, when it has changed.
class Renderer {
public:
    void Run() {}
};

}  // namespace vellicor::engine
