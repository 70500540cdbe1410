#pragma once

#include <cstdint>

#include "engine/DateTime.h"

// The time of an award is the device's wall-clock time in seconds since 1970. No time zone plays a part.
namespace vellicor::awards {

inline uint64_t ToUnixTime(const DateTime& time) {
    return static_cast<uint64_t>(time.UnixSeconds());
}

// Times come from files and servers, so one that is no date gives the first day of 1970.
inline DateTime ToDateTimeFromUnix(uint64_t seconds) {
    const bool isDate = seconds <= ToUnixTime(DateTime::MaxValue());
    return DateTime::FromUnixSeconds(isDate ? static_cast<int64_t>(seconds) : 0, DateTimeKind::Unspecified);
}

inline uint64_t AwardTimeNow() {
    return ToUnixTime(DateTime::Now());
}

}  // namespace vellicor::awards
