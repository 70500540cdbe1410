/*
 * Builds waits out of NextFrame. The delays and Ended all reduce to DelayUntil, which tests its
 * condition before the first frame and the token after each one. WhenAll starts its tasks as
 * separate routines and polls them each frame, while their failures gather in a shared slot.
 */
#include "core/threading/FrameTask.h"

#include <algorithm>

#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/tween/TweenCore.h"

namespace vellicor::core {

namespace {

// The tasks of one WhenAll, which end with it.
struct TaskGroup {
    std::vector<RoutineHandle> Running;
    std::shared_ptr<std::exception_ptr> FirstFailure = std::make_shared<std::exception_ptr>();

    // Also runs when the awaiting routine is stopped and its frame destroyed, which is how the
    // tasks stop with it.
    ~TaskGroup() {
        for (RoutineHandle& task : Running) task.Stop();
    }
};

// Keeps the exception inside the started routine, where WhenAll could not catch it. A
// TaskCancelled is stored like any other failure.
Routine KeepingFailure(Routine task, std::shared_ptr<std::exception_ptr> failure) {
    try {
        co_await task;
    } catch (...) {
        if (!*failure) *failure = std::current_exception();
    }
}

void RequireNonNegative(double value, const char* name) {
    if (value < 0) throw std::out_of_range(std::string(name) + ": Value should be non-negative");
}

}  // namespace

Routine FrameTask::Yield(CancellationToken token) {
    co_await NextFrame();
    if (token.IsCancelled()) throw TaskCancelled();
}

Routine FrameTask::DelayUntil(std::function<bool()> condition, CancellationToken token) {
    // A condition that already holds ends the wait even if the token is cancelled.
    while (!condition()) {
        co_await NextFrame();
        if (token.IsCancelled()) throw TaskCancelled();
    }
}

Routine FrameTask::DelayWhile(std::function<bool()> condition, CancellationToken token) {
    return DelayUntil([condition = std::move(condition)] { return !condition(); }, std::move(token));
}

Routine FrameTask::Delay(float seconds, CancellationToken token) {
    RequireNonNegative(seconds, "seconds");
    double end = App().GetClock().Time() + seconds;
    co_await DelayUntil([end] { return App().GetClock().Time() >= end; }, std::move(token));
}

Routine FrameTask::DelayFrames(int frames, CancellationToken token) {
    RequireNonNegative(frames, "frames");
    // Three frames from frame 10 end at frame 13; zero frames end at once.
    int end = App().GetClock().FrameCount() + frames;
    co_await DelayUntil([end] { return App().GetClock().FrameCount() >= end; }, std::move(token));
}

Routine FrameTask::Ended(std::shared_ptr<TweenCore> tween, CancellationToken token) {
    return DelayUntil([tween] { return !tween || !tween->IsActive() || tween->IsComplete(); }, std::move(token));
}

Routine FrameTask::WhenAll(std::vector<Routine> tasks) {
    TaskGroup group;
    for (Routine& task : tasks) {
        group.Running.push_back(App().GetRoutines().Start(KeepingFailure(std::move(task), group.FirstFailure)));
    }
    while (std::ranges::any_of(group.Running, &RoutineHandle::IsRunning)) co_await NextFrame();
    // Reached only when no task is running, so a failure does not cut the others short.
    if (*group.FirstFailure) std::rethrow_exception(*group.FirstFailure);
}

Routine FrameTask::Run(Routine task, Action then) {
    try {
        co_await task;
    } catch (const TaskCancelled&) {
    } catch (...) {
        LogCurrentException();
    }
    // Outside the try, so what `then` throws is not caught here.
    Call(then);
}

}  // namespace vellicor::core
