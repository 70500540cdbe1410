#pragma once

#include "engine/Routine.h"

namespace vellicor::app {

struct TaskExtensions {
    using ErrorHandler = std::function<void(const std::exception& error)>;

    // Runs a routine that nobody waits for. An exception ends it and goes to the handler, or else to the log.
    static void FireAndForget(Routine task, ErrorHandler onError = {});
};

}  // namespace vellicor::app
