/*
 * Checks the conversion to Hijri dates and the choice of a week's first day. Dates are compared
 * with known pairs first, then walked day by day, each judged from the one before it, which finds
 * gaps and repeats that the pairs would miss.
 */
#include <gtest/gtest.h>

#include "core/time/Calendars.h"

namespace vellicor::core {
namespace {

TEST(CalendarsTest, KnowsHijriDates) {
    const std::pair<DateTime, HijriDate> cases[] = {
        {{622, 7, 18}, {1, 1, 1}},
        {{1970, 1, 1}, {1389, 10, 23}},
        {{2024, 7, 6, 23, 59}, {1445, 12, 30}},  // a leap year
        {{2024, 7, 7}, {1446, 1, 1}},
        {{2026, 3, 14}, {1447, 9, 26}},
    };
    for (const auto& [date, hijri] : cases) EXPECT_EQ(HijriDate::Of(date), hijri) << date.ToText();
    EXPECT_THROW(HijriDate::Of({622, 7, 17, 12}), std::out_of_range);
}

TEST(CalendarsTest, HijriDaysFollowEachOtherThroughAWholeCycle) {
    DateTime date(2000, 1, 1);
    HijriDate last = HijriDate::Of(date);
    // Thirty years, 19 of 354 days and 11 of 355, make 10,631 days, after which the leap years
    // repeat.
    for (int day = 0; day < 10'631; ++day) {
        HijriDate next = HijriDate::Of(date = date.AddDays(1));
        HijriDate nextMonth =
            last.Month == 12 ? HijriDate{last.Year + 1, 1, 1} : HijriDate{last.Year, last.Month + 1, 1};
        // An odd month may end on day 30 only, an even one on day 29 or 30.
        bool monthMayEnd = last.Day == 30 || (last.Day == 29 && last.Month % 2 == 0);
        ASSERT_TRUE(next == nextMonth ? monthMayEnd : (next == HijriDate{last.Year, last.Month, last.Day + 1}))
            << date.ToText();
        last = next;
    }
}

TEST(CalendarsTest, TheRegionDecidesWhereAWeekBegins) {
    using enum DayOfWeek;
    // The region outweighs the language: es gives Monday, es-MX Sunday. An empty or unknown tag
    // gives Monday.
    const std::pair<const char*, DayOfWeek> cases[] = {
        {"en", Sunday},    {"en-GB", Monday},   {"en_us.UTF-8", Sunday}, {"de", Monday},    {"es", Monday},
        {"es-MX", Sunday}, {"ar-EG", Saturday}, {"zh-Hant-TW", Sunday},  {"es-AR", Monday}, {"", Monday},
        {"a", Monday}};
    for (const auto& [tag, day] : cases) EXPECT_EQ(FirstDayOfWeek(tag), day) << tag;
}

}  // namespace
}  // namespace vellicor::core
