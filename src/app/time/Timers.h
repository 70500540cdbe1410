#pragma once

#include "engine/DateTime.h"
#include "engine/Event.h"
#include "engine/Object.h"

namespace vellicor::engine {
class Tween;
}

namespace vellicor::app {

// The base of timers that run on real time, whatever the game's time scale. A timer ends with its last owner.
class Timer : public Object {
public:
    Event<> OnTick;

    void Start();  // does nothing to a running timer
    void Stop();

protected:
    virtual void Schedule() = 0;
    virtual void OnFocusRegained() {}  // a wait doesn't go on while the game is in the background

    bool IsRunning() const { return _isRunning; }
    void Cancel();
    std::shared_ptr<Tween> Pending;

private:
    void OnFocusChanged(bool hasFocus);

    bool _isRunning = false;
};

// Ticks again and again.
class SimpleTimer : public Timer {
public:
    explicit SimpleTimer(float tickRateInSeconds) : _period(tickRateInSeconds) {}

private:
    void Schedule() override;

    const float _period;
};

// Ticks at a local time. Once that has passed, it also ticks whenever the game regains the focus.
class ExactTimeTimer : public Timer {
public:
    void SetTargetTime(DateTime targetTime);

private:
    void Schedule() override;
    void OnFocusRegained() override { Schedule(); }

    DateTime _targetTime;
};

// Ticks at every local midnight, and once for all those that have passed in the background.
class MidnightTimer : public Timer {
private:
    void Schedule() override;
    void OnFocusRegained() override { TickIfNewDay(); }
    void TickIfNewDay();

    DateTime _scheduledOn;
};

}  // namespace vellicor::app
