/*
 * Checks date and time span arithmetic, zone conversion and text forms against fixed values. The
 * zone tests set the TZ variable of the whole process through a scope object, so the results don't
 * depend on the machine. Out of range values must throw in arithmetic, stop at the limits in zone
 * conversion and return false in parsing.
 */
#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>

#include "engine/DateTime.h"

namespace vellicor::engine {
namespace {

// Holds for the enclosing scope; the destructor removes TZ altogether and does not bring back an
// earlier value.
struct InZone {
    explicit InZone(const char* zone) { Set(zone); }
    ~InZone() { Set(nullptr); }
    static void Set(const char* zone) {
        zone ? setenv("TZ", zone, 1) : unsetenv("TZ");
        // The C library keeps its zone rules in memory, so a changed TZ counts reliably after this
        // call.
        tzset();
    }
};

TEST(DateTime, SplitsTicksIntoItsParts) {
    DateTime date(638'556'123'091'234'567);
    EXPECT_EQ(date.Format("yyyy MM dd HH mm ss fff|d/h"), "2024 07 03 14 05 09 123|3/2");
    EXPECT_EQ(date.DayOfWeek(), DayOfWeek::Wednesday);
    // 2024 is a leap year: 31 + 29 + 31 + 30 + 31 + 30 = 182 days before July, plus 3.
    EXPECT_EQ(date.DayOfYear(), 185);
    EXPECT_EQ(DateTime(1970, 1, 1).Ticks(), DateTime::UnixEpochTicks);
    // A tick is 100 nanoseconds, so 9999 of them fill up the last millisecond and one more would
    // begin the year 10000.
    EXPECT_EQ(DateTime(9999, 12, 31, 23, 59, 59, 999).AddTicks(9999), DateTime::MaxValue());
    EXPECT_THROW(DateTime::MaxValue().AddTicks(1), std::out_of_range);
    EXPECT_THROW(DateTime(2023, 2, 29), std::out_of_range);
    // Turning these seconds into ticks would overflow 64 bits, which has to end in the exception
    // and not in a wrapped date.
    EXPECT_THROW(DateTime::FromUnixSeconds(INT64_MAX), std::out_of_range);
}

TEST(DateTime, CalculatesWithMonthsAndSpans) {
    // A day the target month lacks becomes its last day: January 31 turns into February 29, and
    // below, February 29 into the 28th of a common year.
    EXPECT_EQ(DateTime(2024, 1, 31, 8).AddMonths(1), DateTime(2024, 2, 29, 8));
    EXPECT_EQ(DateTime(2024, 2, 29).AddYears(-1), DateTime(2023, 2, 28));
    EXPECT_EQ(DateTime(2024, 12, 31).AddDays(1.5), DateTime(2025, 1, 1, 12));
    EXPECT_EQ((DateTime(2024, 3, 1) - DateTime(2024, 2, 28)).TotalHours(), 48);
    EXPECT_EQ(DateTime::FromUnixSeconds(-1), DateTime(1969, 12, 31, 23, 59, 59));
}

TEST(DateTime, ConvertsByTheRulesOfTheZone) {
    // POSIX zones count westwards, so -1 means one hour ahead of UTC. Summer time adds another
    // from the last Sunday of March to the last Sunday of October.
    InZone zone("CET-1CEST,M3.5.0,M10.5.0/3");
    DateTime summer(2024, 7, 3, 12, 0, 0, 5, DateTimeKind::Utc);
    EXPECT_EQ(summer.ToLocalTime(), DateTime(2024, 7, 3, 14, 0, 0, 5));
    EXPECT_EQ(summer.ToLocalTime().ToUniversalTime(), summer);
    EXPECT_EQ(summer.ToLocalTime().ToRoundTripText(), "2024-07-03T14:00:00.0050000+02:00");
    EXPECT_EQ(DateTime(2024, 1, 3, 12).ToUniversalTime(), DateTime(2024, 1, 3, 11));
    // One hour more would leave the range, as would one hour less for the minimum below; the
    // conversion stays at the limit instead of throwing.
    EXPECT_EQ(DateTime::MaxValue().WithKind(DateTimeKind::Utc).ToLocalTime(), DateTime::MaxValue());
    EXPECT_EQ(DateTime::MinValue().ToUniversalTime(), DateTime::MinValue());
}

TEST(DateTime, ReadsWhatItWrites) {
    // Five hours behind UTC with no summer time. 14:05:09+02:00 is therefore 12:05:09 UTC and
    // reads back as 07:05:09-05:00.
    InZone zone("EST5");
    struct Case {
        const char* text;
        const char* exact;  // none: no date
    };
    for (Case c : std::initializer_list<Case>{
             {"07/03/2024 14:05:09", "2024-07-03T14:05:09.0000000"},
             {"2024-07-03", "2024-07-03T00:00:00.0000000"},
             {"2024-07-03T14:05:09.1234567Z", "2024-07-03T14:05:09.1234567Z"},
             {"2024-07-03T14:05:09.5", "2024-07-03T14:05:09.5000000"},
             {"2024-07-03T14:05:09+02:00", "2024-07-03T07:05:09.0000000-05:00"},
             {" 2024-07-03 14:05 ", "2024-07-03T14:05:00.0000000"},
             {"2023-02-29", nullptr},
             {"13/01/2024 00:00:00", nullptr},
             {"2024-07-03T24:00:00", nullptr},
             {"2024-07-03T14:05:09Zebra", nullptr},
             {"0000-01-01", nullptr},
             {"", nullptr},
         }) {
        DateTime date;
        ASSERT_EQ(DateTime::TryParse(c.text, date), c.exact != nullptr) << c.text;
        if (c.exact) EXPECT_EQ(date.ToRoundTripText(), c.exact);
    }
    EXPECT_EQ(DateTime(2024, 7, 3, 14, 5, 9).ToText(), "07/03/2024 14:05:09");
}

TEST(TimeSpan, HasPartsAndAText) {
    // All parts carry the sign of the span: -25.5 hours are -1 day, -1 hour and -30 minutes.
    TimeSpan span = TimeSpan::FromHours(-25.5);
    EXPECT_EQ(span.Days(), -1);
    EXPECT_EQ(span.Hours(), -1);
    EXPECT_EQ(span.Minutes(), -30);
    for (const char* text : {"-1.01:30:00", "00:00:00", "12:05:00.0500000", "400.00:00:01"}) {
        ASSERT_TRUE(TimeSpan::TryParse(text, span)) << text;
        EXPECT_EQ(span.ToText(), text);
    }
    // A number alone counts as days, not as hours or seconds.
    EXPECT_TRUE(TimeSpan::TryParse("3", span));
    EXPECT_EQ(span, TimeSpan::FromDays(3));
    // 25 is too many for an hour part, and 99999999 days are more ticks than 64 bits hold.
    for (const char* text : {"", "-", "1:2:3x", "25:00", "99999999.00:00"})
        EXPECT_FALSE(TimeSpan::TryParse(text, span)) << text;
}

}  // namespace
}  // namespace vellicor::engine
