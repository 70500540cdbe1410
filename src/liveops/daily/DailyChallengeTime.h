#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "core/extensions/DateTimeExtensions.h"
#include "core/extensions/ParseWhole.h"
#include "core/extensions/TextMask.h"
#include "core/time/ETime.h"

// Every date of the daily challenge is the device's local date. No time zone plays a part.
namespace vellicor::daily {

struct DailyChallengeTimeManager {
    static DateTime Now() { return ETime::Now(); }
    static DateTime Today() { return Now().Date(); }
    static int MonthDifference(const DateTime& date1, const DateTime& date2) {
        return (date1.Year() - date2.Year()) * 12 + date1.Month() - date2.Month();
    }
    static int GetTime1S(const DateTime& startTime) { return static_cast<int>((Now() - startTime).TotalSeconds()); }
};

// Returns midnight on the first of the date's month.
inline DateTime GetMonthDate(const DateTime& date) {
    return DateTime(date.Year(), date.Month(), 1);
}

// Returns the key under which records and catalogues hold the date's month.
inline uint32_t GetMonthUnixDate(const DateTime& date) {
    return ToUnixTimestamp(GetMonthDate(date));
}

inline int DaysInMonthOf(const DateTime& date) {
    return DateTime::DaysInMonth(date.Year(), date.Month());
}

// Fills a mask of text keys: "month_{0}_day" gives "month_03_day" in March.
inline std::string MonthTextKey(std::string_view mask, const DateTime& date) {
    return FillMask(mask, date.Format("MM"));
}

// The content service and old records write March 2021 as "3_2021".
inline std::string ToDateStringBackend(const DateTime& date) {
    return date.Format("M_yyyy");
}

// Returns the first of the month, or nothing if the text names no month that has a key.
inline std::optional<DateTime> FromDateStringBackend(std::string_view text) {
    constexpr int FirstYear = 1970, LastYear = 2105;
    const size_t separator = text.find('_');
    int month = 0, year = 0;
    if (separator == std::string_view::npos || !ParseWhole(text.substr(0, separator), month) ||
        !ParseWhole(text.substr(separator + 1), year)) {
        return std::nullopt;
    }
    if (month < 1 || month > 12 || year < FirstYear || year > LastYear) return std::nullopt;
    return DateTime(year, month, 1);
}

}  // namespace vellicor::daily
