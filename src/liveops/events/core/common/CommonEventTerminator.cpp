/*
 * Turns an event's finish date into the moment of its termination, which Launch and ForceCheck
 * report to their caller and the timer reports through the callback.
 */
#include "liveops/events/core/common/CommonEventTerminator.h"

namespace vellicor::events {

bool CommonEventTerminator::Launch(uint32_t finishDate) {
    Stop();
    _terminateTime.reset();
    if (finishDate == 0) return false;
    // Added in 64 bits, since 4294967000 plus 1000 would wrap to 704 in 32 bits and end the event
    // at once.
    _terminateTime = FromUnixTimestamp64(int64_t{finishDate} + _terminateAfter);
    if (ForceCheck()) return true;
    _timer = EventsTimerBehaviour::SetupTimer(*_terminateTime, this, &CommonEventTerminator::OnTimer);
    return false;
}

bool CommonEventTerminator::ForceCheck() {
    const bool isOver = _terminateTime && DateTime::Now() >= *_terminateTime;
    _isTerminated |= isOver;
    return isOver;
}

void CommonEventTerminator::OnTimer() {
    _timer = nullptr;
    _isTerminated = true;
    Call(Action(_onTerminated));  // a copy, since the event may destroy its terminator
}

}  // namespace vellicor::events
