/*
 * Runs coroutines piecemeal across frames. Start wraps a Routine in a shared record and takes its
 * first step at once; later RunFrame and RunFrameEnd go through the records and step those whose
 * wait is over. When routines await each other, the innermost wait is copied outwards, so
 * scheduling reads only the outermost promise. A routine may start or stop others, or itself,
 * during a step, so ending one sets a flag and the list is pruned after the walk.
 */
#include "engine/Routine.h"

#include "engine/Clock.h"
#include "engine/Component.h"
#include "engine/Log.h"

namespace vellicor::engine {

struct RunningRoutine {
    Routine Outermost;
    std::shared_ptr<Object::Life> OwnerLife;
    const Component* Owner = nullptr;
    double Due = 0;
    int WaitsSince = 0;  // frame
    bool Stepping = false;
    bool Ended = false;

    // Ends the routine; its locals go now, or after the step it is in.
    void End() {
        Ended = true;
        // A coroutine can be destroyed only while suspended, so during a step the flag alone is
        // set, and whoever cleared Stepping calls End again. The move empties Outermost, so a
        // repeated call has nothing left to destroy.
        if (!Stepping) {
            Routine gone = std::move(Outermost);
        }
    }
};

namespace {

// Resumes the innermost awaited routine, and outwards each one whose awaited routine has ended.
void Resume(Routine::Handle routine) {
    Routine::Handle& inner = routine.promise().Inner;
    if (inner) {
        Resume(inner);
        if (!inner.done()) {
            routine.promise().Waiting = inner.promise().Waiting;
            return;
        }
        // Cleared before resuming, because the outer routine may now await another one, which sets
        // Inner anew.
        inner = nullptr;
    }
    routine.resume();
    if (routine.promise().Inner) routine.promise().Waiting = routine.promise().Inner.promise().Waiting;
}

}  // namespace

// Returning true when the first step was also the last lets the outer routine go on without
// suspending.
bool Routine::InnerAwaiter::await_ready() {
    Resume(Inner);
    return Inner.done();
}

bool RoutineHandle::IsRunning() const {
    return _routine && !_routine->Ended;
}

void RoutineHandle::Stop() {
    if (IsRunning()) _routine->End();
}

Routines::~Routines() {
    for (const auto& routine : _running) routine->End();
}

RoutineHandle Routines::Start(Routine routine, Component* owner) {
    auto running = std::make_shared<RunningRoutine>(RunningRoutine{std::move(routine)});
    if (owner) {
        running->OwnerLife = owner->GetLife();
        running->Owner = owner;
    }
    // Listed before its first step, so that a StopAll made during that step finds it.
    _running.push_back(running);
    Step(running);
    return RoutineHandle(running);
}

void Routines::StopAll(const Component* owner) {
    // Walks a copy, since destroying a routine's locals may start other routines and grow the
    // list.
    for (const auto& routine : std::vector(_running)) {
        if (routine->Owner == owner && !routine->Ended) routine->End();
    }
}

void Routines::Step(const std::shared_ptr<RunningRoutine>& routine) {
    Routine::Handle handle = routine->Outermost._handle;
    routine->Stepping = true;
    Resume(handle);
    routine->Stepping = false;
    if (handle.done()) {
        if (std::exception_ptr error = handle.promise().Error) Contain([&] { std::rethrow_exception(error); });
        routine->Ended = true;
    }
    if (routine->Ended) {
        routine->End();
        return;
    }
    const Routine::WaitFor& waiting = handle.promise().Waiting;
    routine->WaitsSince = _clock.FrameCount();
    // A wait of 0.5 that begins at time 2 is due in the first frame whose time is at least 2.5.
    if (waiting.What == Routine::WaitFor::Scaled) routine->Due = _clock.Time() + waiting.Seconds;
    if (waiting.What == Routine::WaitFor::Real) routine->Due = _clock.RealTime() + waiting.Seconds;
}

bool Routines::IsDue(const RunningRoutine& routine) const {
    const Routine::WaitFor& waiting = routine.Outermost._handle.promise().Waiting;
    switch (waiting.What) {
        case Routine::WaitFor::Scaled:
            return _clock.Time() >= routine.Due;
        case Routine::WaitFor::Real:
            return _clock.RealTime() >= routine.Due;
        case Routine::WaitFor::Condition:
            return waiting.Holds();
        default:
            return true;
    }
}

void Routines::RunDue(bool frameEnd) {
    _walk = _running;
    for (const auto& routine : _walk) {
        // Must come first, because an ended routine may have no coroutine left whose promise could
        // be read.
        if (routine->Ended) continue;
        bool waitsForFrameEnd = routine->Outermost._handle.promise().Waiting.What == Routine::WaitFor::FrameEnd;
        // What began to wait in this frame's routine step, or before it, goes on in the next frame.
        if (waitsForFrameEnd != frameEnd || (!frameEnd && routine->WaitsSince == _clock.FrameCount())) continue;
        if (routine->OwnerLife && !routine->OwnerLife->alive) {
            routine->End();
            continue;
        }
        bool due = false, failed = true;
        routine->Stepping = true;  // a condition may end its own routine, whose locals it still uses
        Contain([&] {
            due = IsDue(*routine);
            failed = false;
        });
        routine->Stepping = false;
        if (failed || routine->Ended) {
            routine->End();
        } else if (due) {
            Step(routine);
        }
    }
    _walk.clear();
    std::erase_if(_running, [](const auto& routine) { return routine->Ended; });
}

void Routines::RunFrame() {
    RunDue(false);
}
void Routines::RunFrameEnd() {
    RunDue(true);
}

}  // namespace vellicor::engine
