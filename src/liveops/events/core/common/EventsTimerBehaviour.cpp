#include "liveops/events/core/common/EventsTimerBehaviour.h"

#include <algorithm>

#include "core/threading/PersistentHost.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/Routine.h"
#include "platform/app/IJexoAppController.h"

namespace vellicor::events {

struct EventsTimerBehaviour::TimerData {
    DateTime TargetTime;
    Ref<Object> Owner;
    std::string Method;  // its bytes, by which equal timers are recognised; empty for a lambda
    Action Callback;     // empty once the timer has fired or was stopped
    RoutineHandle Waiting;
};

EventsTimerBehaviour* EventsTimerBehaviour::Instance() {
    return PersistentHost<EventsTimerBehaviour>();
}

void EventsTimerBehaviour::OnCreated() {
    App().FocusChanged.AddCall(this, [this](bool) { UpdateAllTimers(); });
}

void EventsTimerBehaviour::OnSessionStateChanged(platform::JexoSessionState state) {
    using enum platform::JexoSessionState;
    if (state == started || state == merged) UpdateAllTimers();
}

EventsTimerBehaviour::Timer EventsTimerBehaviour::Setup(DateTime targetTime, Object* owner, std::string method,
                                                        Action callback) {
    EventsTimerBehaviour* host = Instance();
    if (!host) return nullptr;
    std::erase_if(host->_timers, [](const Timer& timer) { return !timer->Callback || !timer->Owner; });
    for (const Timer& timer : host->_timers) {
        const bool isSameCall = !method.empty() && timer->Method == method && timer->Owner == owner;
        if (isSameCall && timer->TargetTime == targetTime) return timer;
    }
    if (targetTime <= DateTime::Now()) {
        callback();
        return nullptr;
    }
    const Timer timer = std::make_shared<TimerData>(targetTime, owner, std::move(method), std::move(callback));
    // Many may be due at once after days in the background. They fire in the order of their dates.
    const auto later = std::ranges::upper_bound(host->_timers, targetTime, {}, &TimerData::TargetTime);
    host->_timers.insert(later, timer);
    timer->Waiting = host->StartRoutine(host->RunTimer(timer));
    return timer;
}

void EventsTimerBehaviour::StopTimer(Timer& timer) {
    const Timer stopped = std::exchange(timer, nullptr);
    if (!stopped) return;
    stopped->Callback = nullptr;
    std::exchange(stopped->Waiting, {}).Stop();
}

// The timer holds its routine, so the routine holds the timer only weakly.
Routine EventsTimerBehaviour::RunTimer(std::weak_ptr<TimerData> timer) {
    const DateTime targetTime = timer.lock()->TargetTime;
    // If the clock was set back in the meantime, the date has not come yet.
    do {
        co_await WaitReal((targetTime - DateTime::Now()).TotalSeconds());
    } while (DateTime::Now() < targetTime);
    if (const Timer due = timer.lock()) Fire(due);
}

void EventsTimerBehaviour::Fire(const Timer& timer) {
    const Action callback = std::exchange(timer->Callback, {});
    timer->Waiting = {};
    if (!callback || !timer->Owner) return;
    const auto heldDuringCall = timer->Owner->weak_from_this().lock();
    Contain(callback);
}

void EventsTimerBehaviour::UpdateAllTimers() {
    const DateTime now = DateTime::Now();
    // A callback may stop other timers, and set up new ones.
    for (const Timer& timer : std::vector(_timers)) {
        if (!timer->Callback) continue;
        timer->Waiting.Stop();
        if (now >= timer->TargetTime) {
            Fire(timer);
        } else {
            timer->Waiting = StartRoutine(RunTimer(timer));
        }
    }
}

}  // namespace vellicor::events
