/*
 * Moves posted actions from a locked queue into a batch, which the main thread runs unlocked, so
 * that an action can post more without a deadlock.
 */
#include "engine/MainThread.h"

#include "engine/Log.h"

namespace vellicor::engine {

void MainThread::Post(std::function<void()> action) {
    if (IsCurrent() && _running) {
        _batch.push_back(std::move(action));
        return;
    }
    std::lock_guard lock(_mutex);
    _waiting.push_back(std::move(action));
}

void MainThread::Forget() {
    // Swapped out so that the actions are destroyed after the lock is released, as their
    // destructors may post.
    std::deque<std::function<void()>> waiting;
    {
        std::lock_guard lock(_mutex);
        waiting.swap(_waiting);
    }
    _batch.clear();
}

void MainThread::Run() {
    if (!_open) return;
    {
        std::lock_guard lock(_mutex);
        std::move(_waiting.begin(), _waiting.end(), std::back_inserter(_batch));
        _waiting.clear();
    }
    _running = true;
    bool goOn = true;
    while (goOn && !_batch.empty()) {
        std::function<void()> action = std::move(_batch.front());
        _batch.pop_front();
        // Stays false if the action throws, which ends the loop and leaves the rest in the batch.
        goOn = false;
        Contain([&] {
            action();
            goOn = true;
        });
    }
    _running = false;
}

}  // namespace vellicor::engine
