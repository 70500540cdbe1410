#pragma once

#include <cstdint>

#include "engine/Event.h"
#include "engine/Routine.h"

namespace vellicor::tournaments {

// The server's clock as the client knows it, in Unix seconds. It equals the device's until the first answer of a run.
class TimeStampController : public Object {
public:
    Event<> OnTimestamp;  // a time of the server has arrived

    static int64_t DeviceTimeStamp();
    int64_t ServerTimeStamp() const { return ApplyServerTimeStamp(DeviceTimeStamp()); }
    int64_t ApplyServerTimeStamp(int64_t deviceTime) const { return deviceTime - _localTimeStampOffsetFromServer; }

    // Returns the server's time for a moment in the past that was noted on the device's clock.
    int64_t ConvertPastTime(int64_t deviceTime) const;
    // Returns the time to note for something that happens now. It is the device's while no server time is held.
    int64_t TimeToNote() const { return _hasServerTimeStamp ? ServerTimeStamp() : DeviceTimeStamp(); }

    bool HasServerTimeStamp() const { return _hasServerTimeStamp; }
    void UpdateTimeStamp(int64_t serverTime);
    void ResetTimeStamp() {
        _hasServerTimeStamp = false;
    }  // the offset stays, but is not trusted until it is confirmed

    void UpdateNextUpdateTimeStamp(int64_t nextUpdateTime) { _nextRequestDelay = nextUpdateTime - ServerTimeStamp(); }
    int64_t GetNextRequestDelay() const { return _nextRequestDelay; }  // as of the moment at which it was set

private:
    int64_t _localTimeStampOffsetFromServer = 0;
    int64_t _nextRequestDelay = 0;
    bool _hasServerTimeStamp = false;
};

}  // namespace vellicor::tournaments
