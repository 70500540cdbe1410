#pragma once

#include <functional>

#include "engine/DateTime.h"
#include "engine/Event.h"
#include "engine/tween/Sequence.h"

namespace vellicor::app {

// What may stop the clock, as flags.
enum class TimerFreezeFactors {
    None = 0,
    GameWindowNotOnTop = 1,
    AdsShown = 2,
    ApplicationPaused = 4,
    ApplicationNotFocused = 8
};

// Measures real seconds, but not those during which its condition holds for the factors that are set.
class PauseConditionedTimer : public Object {
public:
    using PauseCondition = std::function<bool(TimerFreezeFactors)>;

    // A tick comes every so many seconds and, if wanted, also whenever the clock is stopped.
    PauseConditionedTimer(PauseCondition onPauseCondition, float tickPeriod, bool shouldCompleteOnKillAndPause);
    ~PauseConditionedTimer() override { SafeKill(_tween); }

    Event<float> Tick;  // with Time

    float Time() const { return _time; }  // seconds, as of the last tick
    float TickPeriod() const { return _tickPeriod; }
    void InvokeTick() { Tick(_time); }

    void Start();
    void Pause();
    void Reset();

    TimerFreezeFactors FreezeFactors() const { return _freezeFactors; }
    void SetFreezeFactors(TimerFreezeFactors factors);
    void SetTimerFreezeFactor(TimerFreezeFactors factor, bool value);

private:
    bool MustPause() const { return _onPauseCondition && _onPauseCondition(_freezeFactors); }
    void Measure();
    void StartMeasuring() { _lastTime = DateTime::UtcNow(); }

    PauseCondition _onPauseCondition;
    float _tickPeriod;
    bool _shouldCompleteOnKillAndPause;
    std::shared_ptr<Sequence> _tween;
    DateTime _lastTime;
    TimerFreezeFactors _freezeFactors = TimerFreezeFactors::None;
    float _time = 0;
};

}  // namespace vellicor::app
