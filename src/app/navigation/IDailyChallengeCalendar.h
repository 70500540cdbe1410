#pragma once

#include <optional>

#include "engine/DateTime.h"
#include "engine/Event.h"
#include "engine/Math.h"
#include "engine/Object.h"
#include "liveops/daily/DailyChallengeEnums.h"

namespace vellicor::app {

using daily::ShowCalendarPlacement;

// The square from which the star of a solved day flies into the calendar, in fractions of the screen.
struct StarCorners {
    Vec2 LowerLeft, UpperRight;

    // Returns the centred square whose side is 0.6 of the screen's shorter side.
    static StarCorners Of(Vec2 screenSize) {
        const Vec2 sides = screenSize.x < screenSize.y ? Vec2{0.6f, 0.6f * screenSize.x / screenSize.y}
                                                       : Vec2{0.6f * screenSize.y / screenSize.x, 0.6f};
        const Vec2 centre{0.5f, 0.5f};
        return {centre - sides * 0.5f, centre + sides * 0.5f};
    }
};

// The screen of the daily challenge, in the menu.
class IDailyChallengeCalendar : public Object {
public:
    Event<> OnContentUpdated;  // new levels of the challenge have arrived

    // The corners are given when the player has just solved a day. Returns false if there is nothing to open.
    virtual bool Open(ShowCalendarPlacement placement, std::optional<StarCorners> corners, bool resetSelectedMonth) {
        return false;
    }
    // Opens it at this month for a tap on a cup: with the placement `awards`, without corners and without playing.
    virtual bool OpenFromAwards(const DateTime& month) { return false; }
};

}  // namespace vellicor::app
