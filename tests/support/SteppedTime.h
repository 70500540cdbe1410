#pragma once

#include <cmath>

#include "engine/Clock.h"
#include "engine/DateTime.h"

namespace vellicor::tests {

// A clock that stands still between the frames.
class SteppedTime : public engine::ClockSource {
public:
    explicit SteppedTime(DateTime local = DateTime(2026, 3, 14, 10), TimeSpan offset = {}) : _offset(offset.Ticks) {
        SetLocal(local);
    }

    void Pass(double seconds) { _seconds += seconds; }
    void SetLocal(DateTime local) { _utcAtStart = local.Ticks() - _offset - Passed(); }

    void SetOffset(TimeSpan offset) { _offset = offset.Ticks; }  // the device travels; it is the same moment

    double Seconds() override { return _seconds; }
    int64_t UtcTicks() override { return _utcAtStart + Passed(); }
    int64_t LocalOffsetTicks(int64_t) override { return _offset; }

private:
    int64_t Passed() const { return std::llround(_seconds * TimeSpan::TicksPerSecond); }

    int64_t _offset;
    int64_t _utcAtStart = 0;
    double _seconds = 0;
};

}  // namespace vellicor::tests
