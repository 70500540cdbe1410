#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/Object.h"

namespace vellicor::engine {

class Clock;
class Component;

// A coroutine that spreads work over frames. Write it as a named function or method that takes its parameters by value.
// Never use a capturing lambda: its captures are destroyed while the coroutine still runs.
//
//     Routine Card::Appear(float seconds) {
//         SetVisible(true);
//         co_await Wait(seconds);
//         co_await NextFrame();
//         co_await Glow();          // runs another routine to its end
//     }
//
// Start it with Component::StartRoutine, or Routines::Start for work that belongs to no node.
class Routine {
public:
    struct WaitFor {
        enum Kind { Frame, FrameEnd, Scaled, Real, Condition } What = Frame;
        double Seconds = 0;
        std::function<bool()> Holds;
    };

    struct promise_type {
        WaitFor Waiting;
        std::coroutine_handle<promise_type> Inner;  // the routine awaited at the moment
        std::exception_ptr Error;

        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { Error = std::current_exception(); }
    };
    using Handle = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept : _handle(std::exchange(other._handle, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(_handle, other._handle);
        return *this;
    }
    ~Routine() {
        if (_handle) _handle.destroy();
    }

    // When another routine awaits this one, the first step runs at once, and may also be the last.
    struct InnerAwaiter {
        Handle Inner;
        bool await_ready();
        void await_suspend(Handle outer) { outer.promise().Inner = Inner; }
        void await_resume() {
            if (Inner.promise().Error) std::rethrow_exception(Inner.promise().Error);
        }
    };
    InnerAwaiter operator co_await() const { return {_handle}; }

private:
    friend class Routines;
    explicit Routine(Handle handle) : _handle(handle) {}

    Handle _handle;
};

struct WaitAwaiter {
    Routine::WaitFor Waiting;
    bool await_ready() const { return false; }
    void await_suspend(Routine::Handle routine) { routine.promise().Waiting = std::move(Waiting); }
    void await_resume() const {}
};
inline WaitAwaiter NextFrame() {
    return {};
}
inline WaitAwaiter EndOfFrame() {
    return {{Routine::WaitFor::FrameEnd, 0, {}}};
}
inline WaitAwaiter Wait(double scaledSeconds) {
    return {{Routine::WaitFor::Scaled, scaledSeconds, {}}};
}
inline WaitAwaiter WaitReal(double seconds) {
    return {{Routine::WaitFor::Real, seconds, {}}};
}
// Checks the condition once a frame, starting with the next frame.
inline WaitAwaiter Until(std::function<bool()> holds) {
    return {{Routine::WaitFor::Condition, 0, std::move(holds)}};
}

struct RunningRoutine;

// Refers to a started routine. Stopping one that has ended does nothing, and dropping the handle leaves it running.
class RoutineHandle {
public:
    RoutineHandle() = default;
    bool IsRunning() const;
    void Stop();

private:
    friend class Routines;
    explicit RoutineHandle(std::shared_ptr<RunningRoutine> routine) : _routine(std::move(routine)) {}
    std::shared_ptr<RunningRoutine> _routine;
};

// Runs the routines of the application, in the order they were started.
class Routines {
public:
    explicit Routines(const Clock& clock) : _clock(clock) {}
    ~Routines();

    RoutineHandle Start(Routine routine, Component* owner = nullptr);
    void StopAll(const Component* owner);

    void RunFrame();
    void RunFrameEnd();  // a wait that begins in this step lasts until the end of the next frame

private:
    void Step(const std::shared_ptr<RunningRoutine>& routine);
    bool IsDue(const RunningRoutine& routine) const;
    void RunDue(bool frameEnd);

    const Clock& _clock;
    std::vector<std::shared_ptr<RunningRoutine>> _running;
    std::vector<std::shared_ptr<RunningRoutine>> _walk;
};

}  // namespace vellicor::engine
