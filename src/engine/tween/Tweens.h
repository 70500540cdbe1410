#pragma once

namespace vellicor::engine {

// Everything that changes over time.
class Tweens {
public:
    void Run() {}
};

}  // namespace vellicor::engine
