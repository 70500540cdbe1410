/*
 * Waits in a routine and raises an event at the end, unless stopped before.
 */
#include "platform/config/ConfigTimeoutHandler.h"

#include "engine/Application.h"

namespace vellicor::platform {

void ConfigTimeoutHandler::Start(float timeout) {
    // The routine holds its own reference, so the handler outlives the wait even if its owner lets
    // go.
    auto self = Shared(this);
    _wait = App().GetRoutines().Start(Wait(self, timeout));
}

void ConfigTimeoutHandler::Stop() {
    _isFinished = true;
    _wait.Stop();
}

Routine ConfigTimeoutHandler::Wait(std::shared_ptr<ConfigTimeoutHandler> handler, float timeout) {
    co_await WaitReal(timeout);
    // Set before the event, so that its subscribers already see the wait as finished.
    handler->_isFinished = true;
    handler->TimeoutReached();
}

}  // namespace vellicor::platform
