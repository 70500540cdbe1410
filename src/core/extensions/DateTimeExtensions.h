#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/DateTime.h"

// Dates as numbers and their texts, as records, settings and addresses have them.
namespace vellicor::core {

// File times: ticks of 100 nanoseconds since the year 1601, universal time, in decimal digits. Dates before throw
// std::out_of_range. A text that is no such number gives the default; one out of range is logged, too.
int64_t ToFileTimeUtc(const DateTime& dateTime);            // as a number
std::string ToFileTimeUtcString(const DateTime& dateTime);  // what has no kind counts as universal
std::string ToFileTimeString(const DateTime& dateTime);     // … as local
DateTime GetDateTimeFromFileUtc(std::string_view text, const DateTime& defaultValue);
DateTime FromFileTimeString(std::string_view text, const DateTime& defaultValue);  // as local time

// 14:05:09 on 3 July 2024 is 20240703140509. No time zone plays a part.
int64_t ToSecondsPrecision(const DateTime& dateTime);
DateTime FromSecondsPrecision(int64_t id, const DateTime& defaultTime);

// Whole seconds since 1970 of the ticks as they are, whatever the kind. The short form has 0 for any date before.
inline uint32_t ToUnixTimestamp(const DateTime& dateTime) {
    return static_cast<uint32_t>(std::max<int64_t>(dateTime.UnixSeconds(), 0));
}
inline int64_t ToUnixTimestamp64(const DateTime& dateTime) {
    return dateTime.UnixSeconds();
}
inline DateTime FromUnixTimestamp(uint32_t seconds) {
    return DateTime::FromUnixSeconds(seconds, DateTimeKind::Unspecified);
}
inline DateTime FromUnixTimestamp64(int64_t seconds) {
    return DateTime::FromUnixSeconds(seconds, DateTimeKind::Unspecified);
}

}  // namespace vellicor::core
