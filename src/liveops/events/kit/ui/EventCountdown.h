#pragma once

#include "liveops/events/ui/BindToEvent.h"
#include "ui/controls/Countdown.h"

namespace vellicor::events {

class KitEvent;

// Returns the keys of the event's own unit words, such as "um_sort_timer_d".
TimerKeys TimerKeysOf(const KitEvent& event);

// Runs the ui::Countdown on its node towards the end of an event, and hides it there ("events/countdown").
class EventCountdown : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventCountdown, Component>();
        fields("hidesWhenFinished", &EventCountdown::_hidesWhenFinished);
    }

    void OnShow(KitEvent& event);  // it follows the event from here on
    void OnHide() { Stop(false); }
    void ManualHide() { Stop(true); }

private:
    void Update();
    void Stop(bool andHide);

    bool _hidesWhenFinished = false;  // otherwise it runs on for an event that was won early
    Ref<KitEvent> _event;
};

}  // namespace vellicor::events
