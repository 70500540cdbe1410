/*
 * Wraps delayed actions in routines that a component runs, and carries out a web request as a
 * routine of its own. The delay decides which routine an action gets: one that counts frames or
 * one that waits for seconds.
 */
#include "core/extensions/ComponentExtensions.h"

#include <cmath>

namespace vellicor::core {

namespace {

// Delays nearer to zero than this, on either side, take a frame-based routine instead of a timed
// one.
constexpr float Moment = 0.001f;

Routine AfterFrames(Action action, int frames) {
    for (int i = 0; i < frames; ++i) co_await EndOfFrame();
    Call(action);
}

Routine AfterFrame(Action action) {
    co_await NextFrame();
    Call(action);
}

Routine AfterSeconds(Action action, float delay, bool isRealTime) {
    if (delay > 0) co_await (isRealTime ? WaitReal(delay) : Wait(delay));
    Call(action);
}

}  // namespace

RoutineHandle DelayFrames(Component* behaviour, Action action, int frames) {
    return behaviour->StartRoutine(AfterFrames(std::move(action), frames));
}

RoutineHandle InvokeAction(Component* behaviour, Action action, float delay, bool isRealTime) {
    return behaviour->StartRoutine(std::abs(delay) < Moment ? AfterFrame(std::move(action))
                                                            : AfterSeconds(std::move(action), delay, isRealTime));
}

RoutineHandle detail::InvokeAtFrameEndOrLater(Component* behaviour, Action action, float delay,
                                              bool isRealTime) {
    return behaviour->StartRoutine(std::abs(delay) < Moment ? AfterFrames(std::move(action), 1)
                                                            : AfterSeconds(std::move(action), delay, isRealTime));
}

// The parameters come by value so that the routine's own frame holds them across its waits;
// references could dangle by then.
Routine Request(std::string url, int timeoutSeconds, DownloadCallbacks callbacks) {
    // Shared, so that OnComplete can keep the request after this routine has ended.
    auto request = std::make_shared<WebRequest>("GET", std::move(url));
    request->SetHeader("keep-alive", "timeout=5, max=1000");
    request->SetTimeout(timeoutSeconds);
    request->Send();
    // Being done is tested before progress is reported, so a caller can't count on a last report
    // of 1.
    while (!request->IsDone()) {
        if (callbacks.OnProgress) callbacks.OnProgress(request->DownloadProgress());
        co_await NextFrame();
    }
    // At most one of the two final callbacks runs; an error text rules out OnComplete.
    if (!request->Error().empty()) {
        if (callbacks.OnError) callbacks.OnError(request->Error());
    } else if (callbacks.OnComplete) {
        callbacks.OnComplete(request);
    }
}

}  // namespace vellicor::core
