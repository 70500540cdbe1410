#pragma once

#include <cstdint>
#include <memory>

namespace vellicor::engine {

// The source of all time. Tests supply their own, so that they can set the date and step through frames.
class ClockSource {
public:
    virtual ~ClockSource() = default;
    virtual double Seconds() = 0;                            // never goes back; the origin is arbitrary
    virtual int64_t UtcTicks() = 0;                          // ticks of 100 ns since the year 1
    virtual int64_t LocalOffsetTicks(int64_t utcTicks) = 0;  // how far local time is ahead of UTC then

    static std::shared_ptr<ClockSource> OfTheMachine();
    static std::shared_ptr<ClockSource> SetTo(int64_t localTicks);  // the machine's, running on from that local time
};

// The time of the running application.
class Clock {
public:
    explicit Clock(std::shared_ptr<ClockSource> source);

    int FrameCount() const { return _frameCount; }
    // Returns scaled seconds, at most 0.1, so that a slow loading frame does not swallow an animation.
    float DeltaTime() const { return _deltaTime; }
    float UnscaledDeltaTime() const { return _unscaledDeltaTime; }
    double Time() const { return _time; }  // scaled seconds since the start, as of this frame
    double UnscaledTime() const { return _unscaledTime; }
    double RealTime() const;  // seconds since the start, read at this very moment
    float TimeScale() const { return _timeScale; }
    void SetTimeScale(float scale) { _timeScale = scale; }

    int64_t UtcTicks() const { return _source->UtcTicks(); }
    int64_t LocalOffsetTicks(int64_t utcTicks) const { return _source->LocalOffsetTicks(utcTicks); }

    void BeginFrame();

private:
    std::shared_ptr<ClockSource> _source;
    double _start;
    double _frameStart;
    int _frameCount = 0;
    float _deltaTime = 0, _unscaledDeltaTime = 0, _timeScale = 1;
    double _time = 0, _unscaledTime = 0;
};

}  // namespace vellicor::engine
