/*
 * Adds up real seconds at the ticks of a looping tween, by comparing UTC times rather than
 * counting periods. Start creates the tween, SetFreezeFactors pauses or resumes it as the
 * condition says, and Pause kills it. The sum survives Pause, so a later Start goes on from it,
 * while Reset clears it.
 */
#include "app/time/PauseConditionedTimer.h"

#include <stdexcept>

namespace vellicor::app {

PauseConditionedTimer::PauseConditionedTimer(PauseCondition onPauseCondition, float tickPeriod,
                                             bool shouldCompleteOnKillAndPause)
    : _onPauseCondition(std::move(onPauseCondition)),
      _tickPeriod(tickPeriod),
      _shouldCompleteOnKillAndPause(shouldCompleteOnKillAndPause) {
    // Written with a negation so that NaN is refused as well.
    if (!(tickPeriod > 0)) throw std::invalid_argument("Tick period must be greater than 0 (tickPeriod)");
}

void PauseConditionedTimer::Start() {
    if (_tween) return;
    StartMeasuring();
    _tween = Sequence::Make()
                 ->AppendInterval(_tickPeriod)
                 ->AppendCallback(this, &PauseConditionedTimer::Measure)
                 ->SetLoops(-1)
                 ->OnPlay(this, &PauseConditionedTimer::StartMeasuring);
    if (MustPause()) _tween->Pause();
}

void PauseConditionedTimer::Measure() {
    DateTime now = DateTime::UtcNow();
    _time += static_cast<float>((now - _lastTime).TotalSeconds());
    _lastTime = now;
    InvokeTick();
}

void PauseConditionedTimer::SetFreezeFactors(TimerFreezeFactors factors) {
    _freezeFactors = factors;
    if (!_tween) return;
    if (!MustPause()) {
        // The frozen time must not be measured, so counting starts again from now.
        if (!_tween->IsPlaying()) StartMeasuring();
        _tween->Play();
    } else if (_tween->IsPlaying()) {
        _tween->Pause();
        if (_shouldCompleteOnKillAndPause) Measure();
    }
}

void PauseConditionedTimer::SetTimerFreezeFactor(TimerFreezeFactors factor, bool value) {
    // With factors 6, switching off 2 leaves 4.
    int others = static_cast<int>(_freezeFactors) & ~static_cast<int>(factor);
    SetFreezeFactors(static_cast<TimerFreezeFactors>(value ? others | static_cast<int>(factor) : others));
}

void PauseConditionedTimer::Pause() {
    if (!_tween) return;
    // Asked before the tween is killed: a timer that is already frozen must not add the frozen
    // time in Measure below.
    bool wasPlaying = _tween->IsPlaying();
    std::exchange(_tween, nullptr)->Kill();
    if (_shouldCompleteOnKillAndPause && wasPlaying) Measure();
}

void PauseConditionedTimer::Reset() {
    Pause();
    _time = 0;
}

}  // namespace vellicor::app
