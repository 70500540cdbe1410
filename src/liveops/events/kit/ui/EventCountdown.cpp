/*
 * Keeps the countdown on its node in step with one event: OnShow attaches, Update starts or stops
 * the timer at each change of state, and Stop detaches.
 */
#include "liveops/events/kit/ui/EventCountdown.h"

#include "core/extensions/DateTimeExtensions.h"
#include "liveops/events/kit/KitEvent.h"

namespace vellicor::events {

TimerKeys TimerKeysOf(const KitEvent& event) {
    const TextRules& texts = event.Info().Texts;
    return ui::CountdownFormatter::KeysOf(texts.TimerPrefix.empty() ? texts.Prefix + "timer_" : texts.TimerPrefix);
}

void EventCountdown::OnShow(KitEvent& event) {
    // Drops the listener on an earlier event, which would otherwise stay registered.
    Stop(false);
    _event = &event;
    event.EventStateChanged.Add(this, &EventCountdown::Update);
    Ref(Get<ui::Countdown>())->Initialize(MakeTimerFormatter(event.Info().Id, event.EventId(), TimerKeysOf(event)));
    Update();
}

void EventCountdown::Update() {
    if (!_event) return;
    const Ref countdown = Get<ui::Countdown>();
    // Once finished, the timer runs on only for a won event, and only if _hidesWhenFinished is
    // off.
    if (_event->IsFinished() && (_hidesWhenFinished || !_event->IsWon())) return countdown->StopTimer(true);
    countdown->StartTimer(FromUnixTimestamp(_event->FinishDate()), ui::CountdownEnd::Hide);
}

void EventCountdown::Stop(bool andHide) {
    if (_event) _event->EventStateChanged.RemoveAll(this);
    _event = nullptr;
    if (auto* countdown = Get<ui::Countdown>()) countdown->StopTimer(andHide);
}

}  // namespace vellicor::events
