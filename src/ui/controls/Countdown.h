#pragma once

#include "engine/Routine.h"
#include "ui/controls/CountdownFormatter.h"
#include "ui/controls/TextPill.h"

namespace vellicor::ui {

// What a countdown does when its time is up.
enum class CountdownEnd {
    ZerosThenHide,
    Zeros,
    Empty,
    Hide,
    TickOn,  // shows the empty text and goes on, for an end that may still move
};

// Shows the time that is left, once a second, in a pill that fits its text. It also ticks while it is inactive, so a
// screen that comes back never shows an old time.
class Countdown : public TextPill {
public:
    static void Describe(auto& fields) { fields.template Class<Countdown, TextPill>(); }

    Event<> TextUpdated;
    Event<> Finished;  // once a run

    // Optional. The defaults are a CountdownFormatter and the device's local time.
    void Initialize(std::shared_ptr<ITimerFormatter> formatter, std::function<DateTime()> now = {});

    // Shows the pill. `end` is compared with the clock as it reads: no time zone is applied.
    void StartTimer(DateTime end, CountdownEnd atEnd = CountdownEnd::ZerosThenHide);
    void StartTimer(std::function<TimeSpan()> timeLeft, CountdownEnd atEnd);
    void StopTimer(bool andHide);
    bool IsRunning() const { return _isRunning; }

    void OnDestroyed() override { StopTimer(false); }

protected:
    virtual void OnLanguageChanged();

private:
    static Routine InnerTimer(Ref<Countdown> countdown);
    void Tick();
    void Show(TimeSpan left);

    std::shared_ptr<ITimerFormatter> _formatter;
    std::function<DateTime()> _now;
    std::function<TimeSpan()> _timeLeft;
    CountdownEnd _atEnd{};
    RoutineHandle _timer;
    bool _isRunning = false, _hasFinished = false;
};

}  // namespace vellicor::ui
