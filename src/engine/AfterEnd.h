#pragma once

#include <functional>

namespace vellicor::engine {

// Runs the action once the running application has ended and has written its last file. App() is gone by then.
void CallAfterEnd(std::function<void()> action);

}  // namespace vellicor::engine
