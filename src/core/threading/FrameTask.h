#pragma once

#include <stdexcept>

#include "engine/Routine.h"

namespace vellicor::engine {
class TweenCore;
}

namespace vellicor::core {

// Copies share one flag, so whoever started a task keeps a copy to cancel it with.
class CancellationToken {
public:
    void Cancel() const { *_isCancelled = true; }
    bool IsCancelled() const { return *_isCancelled; }

private:
    std::shared_ptr<bool> _isCancelled = std::make_shared<bool>(false);
};

// Thrown by a wait whose token was cancelled; it unwinds every routine that awaits it. Run catches it.
struct TaskCancelled : std::runtime_error {
    TaskCancelled() : std::runtime_error("the task was cancelled") {}
};

// Waits for routines that are put together of other routines. Unlike Wait and Until, a wait that is over already takes
// no frame, and each can be cancelled; a cancellation is noticed after the next frame has been waited for.
//
//     co_await FrameTask::Delay(pause, token);
//     co_await FrameTask::WhenAll(std::move(flights));
struct FrameTask {
    static Routine Yield(CancellationToken token = {});
    // Scaled seconds. A negative count fails the awaiting routine with std::out_of_range.
    static Routine Delay(float seconds, CancellationToken token = {});
    static Routine DelayFrames(int frames, CancellationToken token = {});
    static Routine DelayUntil(std::function<bool()> condition, CancellationToken token = {});
    static Routine DelayWhile(std::function<bool()> condition, CancellationToken token = {});
    // Until the tween completes or is killed; it may be null.
    static Routine Ended(std::shared_ptr<TweenCore> tween, CancellationToken token = {});

    // Runs the tasks side by side and ends when all have ended; the first failure is thrown then. Stopping the awaiting
    // routine stops them.
    static Routine WhenAll(std::vector<Routine> tasks);
    // Runs a task and calls `then` however it ends. A failure is logged, a cancellation is not.
    static Routine Run(Routine task, Action then = {});
};

}  // namespace vellicor::core
