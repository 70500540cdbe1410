#pragma once

namespace vellicor::engine {

// Sounds and music.
class Audio {
public:
    void Run() {}
};

}  // namespace vellicor::engine
