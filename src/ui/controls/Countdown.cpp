/*
 * Runs a countdown as a routine that calls Tick once a second until the time is up. Tick asks
 * _timeLeft, and Show passes the result to the formatter and sets the label only when a text comes
 * back. Starting always goes through StopTimer first, so one routine and one language subscription
 * exist at a time.
 */
#include "ui/controls/Countdown.h"

#include "core/threading/RoutineManager.h"
#include "core/time/ETime.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::ui {

void Countdown::Initialize(std::shared_ptr<ITimerFormatter> formatter, std::function<DateTime()> now) {
    _formatter = std::move(formatter);
    _now = std::move(now);
    // Starting again shows the new formatter's text at once; it also begins a new run, so Finished
    // can be raised again.
    if (_isRunning) StartTimer(_timeLeft, _atEnd);
}

void Countdown::StartTimer(DateTime end, CountdownEnd atEnd) {
    // The clock is looked up at each tick, so one given later to Initialize also counts for this
    // end.
    StartTimer([this, end] { return end - (_now ? _now() : ETime::Now()); }, atEnd);
}

void Countdown::StartTimer(std::function<TimeSpan()> timeLeft, CountdownEnd atEnd) {
    StopTimer(false);
    if (IsDestroyed()) return;
    _timeLeft = std::move(timeLeft);
    _atEnd = atEnd;
    _isRunning = true;
    _hasFinished = false;
    if (!_formatter) _formatter = std::make_shared<CountdownFormatter>();
    _formatter->Reset();
    Rect()->GetNode()->SetActive(true);
    Label->GetNode()->SetActive(true);
    presentation::LocalizationControllerBase::Instance()->OnLanguageChange.Add(this, &Countdown::OnLanguageChanged);
    _timer = RoutineManager::Instance()->StartCor(InnerTimer(this));
    // Without this the first text would come a second late. It may already end the run if no time
    // is left.
    Tick();
}

void Countdown::StopTimer(bool andHide) {
    // Hiding comes before the running check, so a countdown that has already stopped can still be
    // hidden.
    if (andHide && !IsDestroyed()) Rect()->GetNode()->SetActive(false);
    if (!std::exchange(_isRunning, false)) return;
    _timer.Stop();
    if (auto* texts = presentation::LocalizationControllerBase::Instance()) {
        texts->OnLanguageChange.Remove(this, &Countdown::OnLanguageChanged);
    }
}

Routine Countdown::InnerTimer(Ref<Countdown> countdown) {
    while (true) {
        co_await WaitReal(1);
        // The countdown may have gone during the wait.
        if (!countdown) co_return;
        countdown->Tick();
    }
}

void Countdown::Tick() {
    TimeSpan left = _timeLeft();
    if (left > TimeSpan()) return Show(left);

    bool showsZeros = _atEnd == CountdownEnd::Zeros || _atEnd == CountdownEnd::ZerosThenHide;
    bool hides = _atEnd == CountdownEnd::Hide || _atEnd == CountdownEnd::ZerosThenHide;
    bool isNews = !std::exchange(_hasFinished, true);
    // The run is stopped before Finished is raised, so a handler can start a new one that stays
    // running.
    if (_atEnd != CountdownEnd::TickOn) StopTimer(hides);
    // One tick below zero is negative, which CountdownFormatter turns into the empty text.
    Show(showsZeros ? TimeSpan() : TimeSpan(-1));
    if (isNews) Finished();
}

void Countdown::OnLanguageChanged() {
    _formatter->Reset();
    if (_isRunning) Tick();
}

void Countdown::Show(TimeSpan left) {
    std::optional<std::string> text = _formatter->Format(left);
    if (!text) return;
    SetText(std::move(*text));
    TextUpdated();
}

}  // namespace vellicor::ui
