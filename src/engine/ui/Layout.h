#pragma once

namespace vellicor::engine {

// Sizes and places whatever asked for it, and tells rectangles that were resized.
class Layout {
public:
    void Run() {}
};

}  // namespace vellicor::engine
