#pragma once

#include "engine/Object.h"

namespace vellicor::app {

enum class ShowCalendarPlacement;

// The screen of the daily challenge, in the menu. Without it there is nothing to open.
class IDailyChallengeCalendar : public Object {
public:
    virtual bool Open(ShowCalendarPlacement placement, bool resetSelectedMonth) { return false; }
};

}  // namespace vellicor::app
