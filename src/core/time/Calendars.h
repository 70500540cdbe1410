#pragma once

#include <string_view>

#include "engine/DateTime.h"

namespace vellicor::core {

// A day of the tabular Islamic calendar: months of 30 and 29 days in turn, and 11 leap years in 30. Where months begin
// by sighting the moon, dates may differ from it by a day or two.
struct HijriDate {
    int Year = 1, Month = 1, Day = 1;

    static HijriDate Of(const DateTime& date);  // throws std::out_of_range before 18 July 622
    bool operator==(const HijriDate&) const = default;
};

// The day with which calendars begin the week, for a tag like "en-GB" or "pt". A tag without a region stands for the
// language's largest one; what is unknown begins on Monday.
DayOfWeek FirstDayOfWeek(std::string_view languageTag);
// The same for the language that the device's user has chosen first.
DayOfWeek DeviceFirstDayOfWeek();

}  // namespace vellicor::core
