#pragma once

#include <cstdint>
#include <optional>

#include "liveops/events/core/common/EventsTimerBehaviour.h"

namespace vellicor::events {

// Ends an event for good, a fixed time after its finish. Once terminated, it stays so.
class CommonEventTerminator : public Object {
public:
    explicit CommonEventTerminator(uint32_t terminateAfterSeconds) : _terminateAfter(terminateAfterSeconds) {}

    // Only the timer calls it. Launch and ForceCheck tell their caller instead.
    void Initialize(Action onTerminated) { _onTerminated = std::move(onTerminated); }

    // Returns true if the time has already passed. A finish date of 0 only stops the timer.
    bool Launch(uint32_t finishDate);
    bool ForceCheck();  // the same for the last date that was launched; it leaves the timer running
    void Stop() { EventsTimerBehaviour::StopTimer(_timer); }

    bool IsTerminated() const { return _isTerminated; }

private:
    void OnTimer();

    const uint32_t _terminateAfter;
    std::optional<DateTime> _terminateTime;
    EventsTimerBehaviour::Timer _timer;
    Action _onTerminated;
    bool _isTerminated = false;
};

}  // namespace vellicor::events
