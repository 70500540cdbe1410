#include "app/time/Timers.h"

#include "core/time/ETime.h"
#include "engine/Application.h"
#include "engine/tween/Sequence.h"

namespace vellicor::app {

namespace {

// Local times differ by an hour too much or too little across a change of the clocks.
float SecondsUntil(DateTime localTime) {
    return static_cast<float>((localTime.ToUniversalTime() - ETime::Now().ToUniversalTime()).TotalSeconds());
}

}  // namespace

void Timer::Start() {
    if (std::exchange(_isRunning, true)) return;
    App().FocusChanged.Add(this, &Timer::OnFocusChanged);
    Schedule();
}

void Timer::Stop() {
    _isRunning = false;
    App().FocusChanged.RemoveAll(this);
    Cancel();
}

void Timer::Cancel() {
    SafeKill(std::exchange(Pending, nullptr));
}

void Timer::OnFocusChanged(bool hasFocus) {
    if (hasFocus) OnFocusRegained();
}

void SimpleTimer::Schedule() {
    Pending = Sequence::Make()
                  ->AppendInterval(_period)
                  ->AppendCallback(this, [this] { OnTick(); })
                  ->SetLoops(-1)
                  ->SetUnscaled()
                  ->SetLink(this);
}

void ExactTimeTimer::SetTargetTime(DateTime targetTime) {
    _targetTime = targetTime;
    if (IsRunning()) Schedule();
}

void ExactTimeTimer::Schedule() {
    Cancel();
    if (_targetTime <= ETime::Now()) return OnTick();
    Pending = Tween::Call(SecondsUntil(_targetTime), this, [this] { OnTick(); })->SetUnscaled();
}

void MidnightTimer::Schedule() {
    Cancel();
    _scheduledOn = ETime::Now().Date();
    Pending = Tween::Call(SecondsUntil(_scheduledOn.AddDays(1)), this, &MidnightTimer::TickIfNewDay)->SetUnscaled();
}

// The wait may end a moment early, and a listener may stop the timer.
void MidnightTimer::TickIfNewDay() {
    const bool isNewDay = ETime::Now().Date() > _scheduledOn;
    Schedule();
    if (isNewDay) OnTick();
}

}  // namespace vellicor::app
