#pragma once

#include <cmath>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/extensions/DateTimeExtensions.h"
#include "engine/Component.h"
#include "engine/DateTime.h"

namespace vellicor::platform {
enum class JexoSessionState : int32_t;
}

namespace vellicor::events {

// Events keep their times as seconds since 1970 on the device's own clock, whatever its time zone.
inline uint32_t LocalNowUnix() {
    return ToUnixTimestamp(DateTime::Now());
}

inline TimeSpan LocalUtcOffset() {
    return TimeSpan::FromMinutes(std::round((DateTime::Now() - DateTime::UtcNow()).TotalMinutes()));
}

// Calls back when the device's clock reaches a date. A timer costs one waiting routine; the clock is read again whenever
// the focus changes or a session begins, since it may have been set, and the device may have slept.
class EventsTimerBehaviour : public Component {
public:
    struct TimerData;
    using Timer = std::shared_ptr<TimerData>;

    static void Describe(auto& fields) { fields.template Class<EventsTimerBehaviour, Component>(); }

    static EventsTimerBehaviour* Instance();  // null once the application ends

    // If the date has passed, the callback runs before these return, and the result is null. A timer is dropped with its
    // owner. Asking again for the same date, owner and method returns the timer that is already running.
    template <class Owner, class Class>
    static Timer SetupTimer(DateTime targetTime, Owner* owner, void (Class::*method)()) {
        return Setup(targetTime, owner, {reinterpret_cast<const char*>(&method), sizeof method},
                     WhileAlive(owner, method));
    }
    static Timer SetupTimer(DateTime targetTime, Object* owner, Action callback) {
        return Setup(targetTime, owner, {}, std::move(callback));
    }

    static void StopTimer(Timer& timer);  // accepts null, and leaves the handle null

    void OnSessionStateChanged(platform::JexoSessionState state);

protected:
    void OnCreated() override;

private:
    static Timer Setup(DateTime targetTime, Object* owner, std::string method, Action callback);
    Routine RunTimer(std::weak_ptr<TimerData> timer);
    void Fire(const Timer& timer);
    void UpdateAllTimers();

    std::vector<Timer> _timers;
};

}  // namespace vellicor::events
