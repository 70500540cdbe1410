#pragma once

#include "engine/tween/Sequence.h"
#include "engine/ui/Button.h"
#include "ui/controls/Curves.h"
#include "ui/controls/TextPill.h"

namespace vellicor::events {

// The balance on an event's screen ("events/moves-counter"): an icon and a number that blinks when it changes, and a
// badge while a tap offers more. A counter of a fixed width sets the pill's least and greatest width to the same value.
class MovesCounter : public ui::TextPill {
public:
    static void Describe(auto& fields) {
        fields.template Class<MovesCounter, ui::TextPill>();
        fields("button", &MovesCounter::_button);
        fields("icon", &MovesCounter::Icon);
        fields("adsBadge", &MovesCounter::_adsBadge);
        fields("defaultCurve", &MovesCounter::_defaultCurve);
    }

    Ref<Rectangle> Icon;  // where flying moves land

    // Both take the count as the event writes it.
    void Configure(std::string formattedCount);
    void UpdateCurrencyAnimated(const std::string& formattedCount);
    void SetAdsBadgeState(bool isEnabled);
    void KillSequence() { SafeKill(_sequence, true); }  // jumps to the end of a running change

    void Subscribe(Action onClick);
    void Unsubscribe() { _button->Clicked.RemoveAll(this); }

private:
    Ref<Button> _button;
    Ref<Node> _adsBadge;  // list it among the companions too, so that it takes room
    Curve _defaultCurve = ui::Curves::Default();
    Sequence::Pointer _sequence;
};

}  // namespace vellicor::events
