#pragma once

#include "core/time/ETime.h"
#include "engine/Application.h"

namespace vellicor::postcards {

// What a tester sets up for recording the postcard screens. The event's own play reads none of it.
struct PostcardScreencast {
    struct Clock {
        uint8_t Days = 0, Hours = 0, Minutes = 0, Seconds = 0;

        DateTime Time() const { return ETime::Now().AddSeconds(((Days * 24.0 + Hours) * 60 + Minutes) * 60 + Seconds); }
    };

    static PostcardScreencast& Instance() { return App().Shared<PostcardScreencast>(); }

    Clock Timer;
    bool IsCustomMovesValueForLevel = false;
    uint32_t CustomMovesValue = 0;
};

}  // namespace vellicor::postcards
