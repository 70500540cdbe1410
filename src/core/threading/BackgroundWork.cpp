/*
 * Runs queued tasks on one worker thread, which the first Enqueue starts and the destructor joins.
 * The mutex guards the queue, the count and the ending flag; one condition variable wakes both the
 * worker and WaitUntilIdle.
 */
#include "core/threading/BackgroundWork.h"

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/MainThread.h"

namespace vellicor::core {

BackgroundWork::~BackgroundWork() {
    {
        std::lock_guard lock(_mutex);
        _isEnding = true;
    }
    _changed.notify_all();
    if (_thread.joinable()) _thread.join();
}

void BackgroundWork::Enqueue(Task task) {
    BackgroundWork& self = App().Shared<BackgroundWork>();
    std::lock_guard lock(self._mutex);
    self._tasks.push_back(std::move(task));
    ++self._unfinished;
    if (!self._thread.joinable()) self._thread = std::thread(&BackgroundWork::Work, &self);
    self._changed.notify_all();
}

void BackgroundWork::WaitUntilIdle() {
    BackgroundWork& self = App().Shared<BackgroundWork>();
    std::unique_lock lock(self._mutex);
    self._changed.wait(lock, [&] { return self._unfinished == 0; });
}

void BackgroundWork::Work() {
    std::unique_lock lock(_mutex);
    for (;;) {
        _changed.wait(lock, [&] { return _isEnding || !_tasks.empty(); });
        // Empty here means ending, so queued tasks are finished first.
        if (_tasks.empty()) return;
        Task task = std::move(_tasks.front());
        _tasks.pop_front();
        lock.unlock();
        // Runs unlocked so that others can enqueue meanwhile. The exchange releases the job's
        // captures before the callback is posted.
        Contain(std::exchange(task.Job, nullptr));
        if (task.Callback) App().GetMainThread().Post(std::move(task.Callback));
        lock.lock();
        // Counted down only now, so WaitUntilIdle returns after the callbacks are posted.
        --_unfinished;
        _changed.notify_all();
    }
}

}  // namespace vellicor::core
