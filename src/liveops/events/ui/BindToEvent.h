#pragma once

#include <array>
#include <memory>
#include <string>

#include "engine/Node.h"

namespace vellicor::ui {
class ITimerFormatter;
}

namespace vellicor::events {

class IFastThemesAccess;

// A component that shows something of one event: a text, a colour, a button's style. It keeps its template's looks
// until it is told the event, and keeps the first event that it is told.
class IEventBound {
public:
    virtual ~IEventBound() = default;
    virtual void EventInitialize(uint32_t eventType, uint32_t eventId) = 0;
};

// Gives a tree, with its inactive parts, the fonts of the language and the texts and colours of an event. Whoever
// creates a banner, card, popup or screen of an event calls it once, before anything is measured.
void BindToEvent(const Node& root, uint32_t eventType, uint32_t eventId);

// Returns the event's theme, with both fallbacks.
std::shared_ptr<IFastThemesAccess> ThemesOfEvent(uint32_t eventType, uint32_t eventId);

// The keys of the words for days, hours, minutes and seconds; see CountdownFormatter::KeysOf.
using TimerKeys = std::array<std::string, 4>;

// Returns the formatter for a ui::Countdown with an event's own unit words. It falls back to the game's texts.
std::shared_ptr<ui::ITimerFormatter> MakeTimerFormatter(uint32_t eventType, uint32_t eventId, TimerKeys keys);

}  // namespace vellicor::events
