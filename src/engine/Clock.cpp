/*
 * Turns a source of time into the steps that a frame works with. BeginFrame has to run once at the
 * start of each frame, and what it stores holds until the next. Frame steps come from a steady
 * clock, so setting the date doesn't disturb them.
 */
#include "engine/Clock.h"

#include <algorithm>
#include <chrono>
#include <ctime>

namespace vellicor::engine {

namespace {

constexpr float LongestStep = 0.1f;
constexpr int64_t TicksASecond = 10'000'000;
constexpr int64_t TicksBefore1970 = 621'355'968'000'000'000;

class MachineClock : public ClockSource {
public:
    void SetLocal(int64_t ticks) {
        int64_t nearly = ticks - LocalOffsetTicks(ticks);  // may lie on the other side of a change to summer time
        // UtcTicks already contains _ahead, so adding the difference is right on repeated calls
        // too. For 12:00 at two hours ahead of UTC, the target is 10:00 UTC; if UtcTicks says
        // 09:00, _ahead grows by one hour.
        _ahead += ticks - LocalOffsetTicks(nearly) - UtcTicks();
    }

    double Seconds() override {
        return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
    }
    int64_t UtcTicks() override {
        auto now = std::chrono::system_clock::now().time_since_epoch();
        return _ahead + TicksBefore1970 +
               std::chrono::duration_cast<std::chrono::duration<int64_t, std::ratio<1, TicksASecond>>>(now).count();
    }
    int64_t LocalOffsetTicks(int64_t utcTicks) override {
        std::time_t seconds = (utcTicks - TicksBefore1970) / TicksASecond;
        std::tm local{};
        return localtime_r(&seconds, &local) ? local.tm_gmtoff * TicksASecond : 0;
    }

private:
    int64_t _ahead = 0;  // of the machine, in ticks
};

}  // namespace

std::shared_ptr<ClockSource> ClockSource::OfTheMachine() {
    return std::make_shared<MachineClock>();
}

std::shared_ptr<ClockSource> ClockSource::SetTo(int64_t localTicks) {
    auto clock = std::make_shared<MachineClock>();
    clock->SetLocal(localTicks);
    return clock;
}

Clock::Clock(std::shared_ptr<ClockSource> source)
    : _source(std::move(source)), _start(_source->Seconds()), _frameStart(_start) {}

double Clock::RealTime() const {
    return _source->Seconds() - _start;
}

void Clock::BeginFrame() {
    double now = _source->Seconds();
    _unscaledDeltaTime = static_cast<float>(std::max(0.0, now - _frameStart));
    _frameStart = now;
    // The cap comes before the scale: a gap of 0.25 s at a scale of 2 gives a step of 0.2 s, while
    // the unscaled step stays 0.25 s.
    _deltaTime = std::min(_unscaledDeltaTime, LongestStep) * _timeScale;
    _time += _deltaTime;
    _unscaledTime += _unscaledDeltaTime;
    ++_frameCount;
}

}  // namespace vellicor::engine
