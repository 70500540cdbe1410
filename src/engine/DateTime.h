#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/Describe.h"

namespace vellicor::engine {

// A length of time in ticks of 100 nanoseconds.
struct TimeSpan {
    static constexpr int64_t TicksPerMillisecond = 10'000, TicksPerSecond = 10'000'000;
    static constexpr int64_t TicksPerMinute = 60 * TicksPerSecond, TicksPerHour = 60 * TicksPerMinute;
    static constexpr int64_t TicksPerDay = 24 * TicksPerHour;

    int64_t Ticks = 0;

    constexpr TimeSpan() = default;
    constexpr explicit TimeSpan(int64_t ticks) : Ticks(ticks) {}
    constexpr TimeSpan(int64_t hours, int64_t minutes, int64_t seconds) : TimeSpan(0, hours, minutes, seconds) {}
    constexpr TimeSpan(int64_t days, int64_t hours, int64_t minutes, int64_t seconds, int64_t milliseconds = 0)
        : Ticks(days * TicksPerDay + hours * TicksPerHour + minutes * TicksPerMinute + seconds * TicksPerSecond +
                milliseconds * TicksPerMillisecond) {}
    static TimeSpan FromDays(double days) { return Of(days, TicksPerDay); }
    static TimeSpan FromHours(double hours) { return Of(hours, TicksPerHour); }
    static TimeSpan FromMinutes(double minutes) { return Of(minutes, TicksPerMinute); }
    static TimeSpan FromSeconds(double seconds) { return Of(seconds, TicksPerSecond); }

    // Each part has the sign of the whole span. For example, 90 minutes are 1 hour and 30 minutes.
    constexpr int Days() const { return static_cast<int>(Ticks / TicksPerDay); }
    constexpr int Hours() const { return static_cast<int>(Ticks / TicksPerHour % 24); }
    constexpr int Minutes() const { return static_cast<int>(Ticks / TicksPerMinute % 60); }
    constexpr int Seconds() const { return static_cast<int>(Ticks / TicksPerSecond % 60); }
    constexpr int Milliseconds() const { return static_cast<int>(Ticks / TicksPerMillisecond % 1000); }
    constexpr double TotalDays() const { return static_cast<double>(Ticks) / TicksPerDay; }
    constexpr double TotalHours() const { return static_cast<double>(Ticks) / TicksPerHour; }
    constexpr double TotalMinutes() const { return static_cast<double>(Ticks) / TicksPerMinute; }
    constexpr double TotalSeconds() const { return static_cast<double>(Ticks) / TicksPerSecond; }
    constexpr double TotalMilliseconds() const { return static_cast<double>(Ticks) / TicksPerMillisecond; }

    constexpr TimeSpan operator+(TimeSpan o) const { return TimeSpan(Ticks + o.Ticks); }
    constexpr TimeSpan operator-(TimeSpan o) const { return TimeSpan(Ticks - o.Ticks); }
    constexpr TimeSpan operator-() const { return TimeSpan(-Ticks); }
    constexpr auto operator<=>(const TimeSpan&) const = default;

    // The text form is "[-][days.]hh:mm:ss[.fffffff]"
    std::string ToText() const;
    static bool TryParse(std::string_view text, TimeSpan& value);

private:
    static TimeSpan Of(double count, int64_t ticks);
};

enum class DateTimeKind : int { Unspecified = 0, Utc = 1, Local = 2 };
enum class DayOfWeek : int { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

// A date and time of day between the years 1 and 9999: it holds ticks of 100 nanoseconds since the first day of year 1
// and a kind (UTC, local or unspecified). Comparison and subtraction ignore the kind. An operation whose result is
// outside those years throws std::out_of_range.
class DateTime {
public:
    static constexpr int64_t MaxTicks = 3'155'378'975'999'999'999;
    static constexpr int64_t UnixEpochTicks = 621'355'968'000'000'000;

    constexpr DateTime() = default;
    explicit DateTime(int64_t ticks, DateTimeKind kind = DateTimeKind::Unspecified);
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, int millisecond = 0,
             DateTimeKind kind = DateTimeKind::Unspecified);

    static DateTime MinValue() { return DateTime(); }
    static DateTime MaxValue() { return DateTime(MaxTicks); }
    static DateTime UnixEpoch() { return DateTime(UnixEpochTicks, DateTimeKind::Utc); }
    // These read the clock of the running application, so that a test can set the date.
    static DateTime UtcNow();
    static DateTime Now();
    static DateTime Today() { return Now().Date(); }

    int64_t Ticks() const { return _ticks; }
    DateTimeKind Kind() const { return _kind; }
    DateTime WithKind(DateTimeKind kind) const { return DateTime(_ticks, kind); }

    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const { return TimeOfDay().Hours(); }
    int Minute() const { return TimeOfDay().Minutes(); }
    int Second() const { return TimeOfDay().Seconds(); }
    engine::DayOfWeek DayOfWeek() const;
    int DayOfYear() const;
    DateTime Date() const { return DateTime(_ticks - _ticks % TimeSpan::TicksPerDay, _kind); }
    TimeSpan TimeOfDay() const { return TimeSpan(_ticks % TimeSpan::TicksPerDay); }
    static int DaysInMonth(int year, int month);
    static bool IsLeapYear(int year);

    DateTime operator+(TimeSpan span) const { return AddTicks(span.Ticks); }
    DateTime operator-(TimeSpan span) const { return AddTicks(-span.Ticks); }
    DateTime& operator+=(TimeSpan span) { return *this = *this + span; }
    TimeSpan operator-(const DateTime& other) const { return TimeSpan(_ticks - other._ticks); }
    DateTime AddTicks(int64_t ticks) const;
    DateTime AddSeconds(double seconds) const { return *this + TimeSpan::FromSeconds(seconds); }
    DateTime AddMinutes(double minutes) const { return *this + TimeSpan::FromMinutes(minutes); }
    DateTime AddHours(double hours) const { return *this + TimeSpan::FromHours(hours); }
    DateTime AddDays(double days) const { return *this + TimeSpan::FromDays(days); }
    DateTime AddMonths(int months) const;  // the 31st becomes a shorter month's last day
    DateTime AddYears(int years) const { return AddMonths(years * 12); }
    bool operator==(const DateTime& other) const { return _ticks == other._ticks; }
    auto operator<=>(const DateTime& other) const { return _ticks <=> other._ticks; }

    // These use the device's time zone. The first treats an unspecified kind as local, the second as UTC.
    DateTime ToUniversalTime() const;
    DateTime ToLocalTime() const;

    // Returns whole seconds since 1970, without converting a local time to UTC first.
    int64_t UnixSeconds() const { return (_ticks - UnixEpochTicks) / TimeSpan::TicksPerSecond; }
    static DateTime FromUnixSeconds(int64_t seconds, DateTimeKind kind = DateTimeKind::Utc);

    // Returns the general form, "07/03/2024 14:05:09".
    std::string ToText() const { return Format("MM/dd/yyyy HH:mm:ss"); }
    // Returns the exact form, "2024-07-03T14:05:09.1234567" followed by "Z" (universal) or the offset (local).
    std::string ToRoundTripText() const;
    // Runs of y, M, d, H (0 to 23), h (1 to 12), m, s and f become numbers of at least that many digits; every other
    // character is copied.
    std::string Format(std::string_view pattern) const;
    // Reads both forms above, also without the time, its seconds or the offset. A text with an offset gives local time.
    static bool TryParse(std::string_view text, DateTime& value);
    static DateTime Parse(std::string_view text);  // throws std::invalid_argument

private:
    int64_t _ticks = 0;
    DateTimeKind _kind = DateTimeKind::Unspecified;
};

template <>
struct TextForm<DateTime> {
    static bool Parse(std::string_view text, DateTime& value) { return DateTime::TryParse(text, value); }
    static std::string Print(const DateTime& value) { return value.ToRoundTripText(); }
};

template <>
struct TextForm<TimeSpan> {
    static bool Parse(std::string_view text, TimeSpan& value) { return TimeSpan::TryParse(text, value); }
    static std::string Print(const TimeSpan& value) { return value.ToText(); }
};

}  // namespace vellicor::engine
