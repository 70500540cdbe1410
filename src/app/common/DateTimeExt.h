#pragma once

#include "engine/DateTime.h"

namespace vellicor::app {

// Dates as the game's records keep them: whole seconds since 1970 of the clock's own reading, in whatever time zone.
struct DateTimeExt {
    static uint32_t ToUnixTimestamp(const DateTime& date) { return static_cast<uint32_t>(date.UnixSeconds()); }
    static DateTime FromUnixTimestamp(uint32_t seconds) { return DateTime::FromUnixSeconds(seconds); }
    // The same reading, of no clock in particular.
    static DateTime FromStored(uint32_t seconds) {
        return DateTime::FromUnixSeconds(seconds, DateTimeKind::Unspecified);
    }
};

}  // namespace vellicor::app
