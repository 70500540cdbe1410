#pragma once

#include <functional>

namespace vellicor::engine {

// Lets a tool that covers the game take the back key before the game sees it. It is kept in App().Shared.
struct BackKeyFilter {
    std::function<bool()> TryTake;  // returns false to leave the key to the game
};

}  // namespace vellicor::engine
