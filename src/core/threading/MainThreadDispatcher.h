#pragma once

#include "engine/Application.h"
#include "engine/MainThread.h"

namespace vellicor::core {

// Hands work from any thread to the main one, where it runs in order in the next frame. What arrives when the
// application has ended is dropped.
struct MainThreadDispatcher {
    static void EnqueueStatic(Action action) {
        if (action && Application::Running()) App().GetMainThread().Post(std::move(action));
    }
};

}  // namespace vellicor::core
