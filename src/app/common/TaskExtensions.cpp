/*
 * Starts a routine inside another that awaits it and catches its exceptions.
 */
#include "app/common/TaskExtensions.h"

#include "engine/Application.h"

namespace vellicor::app {

namespace {

// Both parameters are taken by value, so the coroutine's frame keeps them alive after
// FireAndForget has returned.
Routine Watched(Routine task, TaskExtensions::ErrorHandler onError) {
    try {
        co_await task;
    } catch (const std::exception& error) {
        if (!onError) throw;  // the engine logs it
        onError(error);
    }
}

}  // namespace

void TaskExtensions::FireAndForget(Routine task, ErrorHandler onError) {
    App().GetRoutines().Start(Watched(std::move(task), std::move(onError)));
}

}  // namespace vellicor::app
