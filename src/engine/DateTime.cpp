/*
 * Does calendar arithmetic on a single count of ticks, turning it into days for std::chrono and
 * back when a year, month or day is needed. Clock readings come from the running application or
 * else from the machine. Text is read by small scan functions that share one Scanner and take
 * pieces off its front; they return nothing on bad input, and the TryParse methods then return
 * false and leave their output untouched. Constructors throw for dates out of range, while
 * conversions between local and universal time clamp to it.
 */
#include "engine/DateTime.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <limits>
#include <optional>
#include <stdexcept>

#include "engine/Application.h"
#include "engine/Clock.h"

namespace vellicor::engine {

namespace {

using Days = std::chrono::sys_days;
// 719,162 days lie between the first day of year 1, where ticks begin, and 1 January 1970, where
// sys_days begins.
constexpr int DaysToUnixEpoch = static_cast<int>(DateTime::UnixEpochTicks / TimeSpan::TicksPerDay);

std::chrono::year_month_day DateOf(int64_t ticks) {
    return Days(std::chrono::days(ticks / TimeSpan::TicksPerDay - DaysToUnixEpoch));
}

// Pads but never cuts: 7 at width 2 gives "07", and 2024 at width 2 stays "2024". Callers pass no
// negative numbers, as the zeros would land before the sign.
std::string Digits(int64_t number, size_t width) {
    std::string text = std::to_string(number);
    return text.size() < width ? std::string(width - text.size(), '0') + text : text;
}

// The running application's clock, so that tests set the date; the machine's without one. A clock set to another age
// counts as standing at the edge of this one: stored times end in 2106, and whoever asks for last week or for all months
// since the first start must get an answer.
int64_t UtcTicks() {
    static const int64_t first = DateTime(2, 1, 1).Ticks(), last = DateTime(2100, 1, 1).Ticks();
    Application* app = Application::Running();
    return std::clamp(app ? app->GetClock().UtcTicks() : ClockSource::OfTheMachine()->UtcTicks(), first, last);
}

int64_t LocalOffset(int64_t utcTicks) {
    Application* app = Application::Running();
    return app ? app->GetClock().LocalOffsetTicks(utcTicks) : ClockSource::OfTheMachine()->LocalOffsetTicks(utcTicks);
}

// Keeps a conversion at the edge from throwing: the last tick of 9999, moved two hours ahead,
// stays the last tick.
int64_t Clamped(int64_t ticks) {
    return std::clamp<int64_t>(ticks, 0, DateTime::MaxTicks);
}

// Reads numbers and separators off the front of a text.
class Scanner {
public:
    explicit Scanner(std::string_view text) : _rest(text) {
        while (!_rest.empty() && _rest.front() == ' ') _rest.remove_prefix(1);
        while (!_rest.empty() && _rest.back() == ' ') _rest.remove_suffix(1);
    }
    bool AtEnd() const { return _rest.empty(); }
    size_t Left() const { return _rest.size(); }
    bool Take(char c) {
        if (_rest.empty() || _rest.front() != c) return false;
        _rest.remove_prefix(1);
        return true;
    }
    // Takes as many digits as it finds, up to maxDigits. With fewer than minDigits it consumes
    // nothing. The widths used here, at most 8, fit an int.
    std::optional<int> Number(size_t minDigits, size_t maxDigits) {
        int number = 0;
        size_t count = 0;
        while (count < maxDigits && count < _rest.size() && _rest[count] >= '0' && _rest[count] <= '9') {
            number = number * 10 + (_rest[count++] - '0');
        }
        if (count < minDigits) return std::nullopt;
        _rest.remove_prefix(count);
        return number;
    }
    // The digits after a point, as ticks.
    std::optional<int> Fraction() {
        // The change in length tells how many digits were read. For "5" that is one, so six
        // multiplications by ten give 5,000,000 ticks, half a second. Digits after the seventh are
        // skipped without rounding.
        size_t before = _rest.size();
        std::optional<int> number = Number(1, 7);
        if (!number) return std::nullopt;
        int ticks = *number;
        for (size_t digits = before - _rest.size(); digits < 7; ++digits) ticks *= 10;
        while (Number(1, 1)) continue;
        return ticks;
    }

private:
    std::string_view _rest;
};

// "hh:mm[:ss[.fffffff]]"
std::optional<int64_t> ScanTime(Scanner& in) {
    auto hour = in.Number(1, 2);
    if (!hour || !in.Take(':')) return std::nullopt;
    auto minute = in.Number(2, 2);
    // Both start at zero, not empty, so a part that is left out passes the check below, while a
    // part that is begun but unreadable becomes empty and fails it.
    std::optional<int> second = 0, fraction = 0;
    if (in.Take(':')) {
        second = in.Number(2, 2);
        if (in.Take('.')) fraction = in.Fraction();
    }
    if (!minute || !second || !fraction || *hour > 23 || *minute > 59 || *second > 59) return std::nullopt;
    return TimeSpan(*hour, *minute, *second).Ticks + *fraction;
}

std::optional<DateTime> ScanDate(Scanner& in) {
    auto first = in.Number(1, 4);
    // The first separator decides the order: "2024-07-03" is year, month, day and "07/03/2024" is
    // month, day, year. The second separator must match it.
    bool yearFirst = in.Take('-');
    if (!first || (!yearFirst && !in.Take('/'))) return std::nullopt;
    char separator = yearFirst ? '-' : '/';
    auto second = in.Number(1, 2);
    if (!second || !in.Take(separator)) return std::nullopt;
    auto third = in.Number(yearFirst ? 1 : 4, yearFirst ? 2 : 4);
    if (!third) return std::nullopt;
    int year = yearFirst ? *first : *third, month = yearFirst ? *second : *first, day = yearFirst ? *third : *second;
    // The month is checked before DaysInMonth is called, because that throws for a month outside 1
    // to 12.
    if (year < 1 || month < 1 || month > 12 || day < 1 || day > DateTime::DaysInMonth(year, month)) return std::nullopt;
    return DateTime(year, month, day);
}

// "Z" or "+hh:mm", in seconds.
std::optional<int64_t> ScanOffset(Scanner& in, bool& isUtc) {
    if (in.Take('Z')) {
        isUtc = true;
        return 0;
    }
    // Zero marks a missing sign, which is refused below. The colon is optional, so "+0200" and
    // "+02:00" both give 7200.
    int sign = in.Take('-') ? -1 : in.Take('+') ? 1 : 0;
    auto hours = in.Number(2, 2);
    in.Take(':');
    auto minutes = in.Number(2, 2);
    if (!sign || !hours || !minutes || *hours > 14 || *minutes > 59) return std::nullopt;
    return sign * (*hours * 3600 + *minutes * 60);
}

}  // namespace

TimeSpan TimeSpan::Of(double count, int64_t ticks) {
    double total = count * static_cast<double>(ticks);
    // Written as a negation so that NaN, which fails every comparison, is refused too. The bound
    // lies just below the largest int64_t.
    if (!(std::abs(total) < 9.2e18)) throw std::out_of_range("time span too long");
    // Whole counts stay exact, which the product in floating point would not for long spans.
    double whole = std::trunc(count);
    // For example, 1.5 hours give 36,000,000,000 ticks for the whole hour plus 18,000,000,000 for
    // the rest.
    return TimeSpan(static_cast<int64_t>(whole) * ticks + std::llround((count - whole) * static_cast<double>(ticks)));
}

std::string TimeSpan::ToText() const {
    // Each part carries the sign of the span, so it is dropped here and written once in front:
    // minus 90 minutes gives "-01:30:00".
    auto part = [](int value) { return Digits(std::abs(value), 2); };
    std::string text = Ticks < 0 ? "-" : "";
    if (Days()) text += std::to_string(std::abs(Days())) + ".";
    text += part(Hours()) + ":" + part(Minutes()) + ":" + part(Seconds());
    if (int64_t fraction = std::abs(Ticks % TicksPerSecond)) text += "." + Digits(fraction, 7);
    return text;
}

bool TimeSpan::TryParse(std::string_view text, TimeSpan& value) {
    Scanner in(text);
    bool negative = in.Take('-');
    // A leading number may be days or hours, so a copy reads ahead. In "1.02:00:00" the point
    // makes it days; in "02:00" the colon follows, and the original scanner still stands at the
    // hours. A number alone, as in "3", counts as days.
    Scanner ahead = in;
    std::optional<int> days = ahead.Number(1, 8);
    bool hasDays = days && (ahead.AtEnd() || ahead.Take('.'));
    if (hasDays) in = ahead;
    std::optional<int64_t> time = hasDays && in.AtEnd() ? 0 : ScanTime(in);
    constexpr int64_t MaxDays = std::numeric_limits<int64_t>::max() / TicksPerDay;
    // Days stop short of 10,675,199, the most whole days an int64_t of ticks can hold, which
    // leaves room to add the time of day without overflow.
    if (!time || !in.AtEnd() || (hasDays && *days >= MaxDays)) return false;
    value = TimeSpan(((hasDays ? *days : 0) * TicksPerDay + *time) * (negative ? -1 : 1));
    return true;
}

DateTime::DateTime(int64_t ticks, DateTimeKind kind) : _ticks(ticks), _kind(kind) {
    if (ticks < 0 || ticks > MaxTicks) throw std::out_of_range("date outside the years 1 to 9999");
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, int millisecond, DateTimeKind kind)
    : _kind(kind) {
    if (year < 1 || year > 9999 || month < 1 || month > 12 || day < 1 || day > DaysInMonth(year, month) || hour < 0 ||
        hour > 23 || minute < 0 || minute > 59 || second < 0 || second > 59 || millisecond < 0 || millisecond > 999) {
        throw std::out_of_range("no such date and time");
    }
    std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
                                     std::chrono::day(static_cast<unsigned>(day))};
    int64_t days = Days(date).time_since_epoch().count() + DaysToUnixEpoch;
    _ticks = TimeSpan(days, hour, minute, second, millisecond).Ticks;
}

DateTime DateTime::UtcNow() {
    return DateTime(UtcTicks(), DateTimeKind::Utc);
}

DateTime DateTime::Now() {
    return UtcNow().ToLocalTime();
}

int DateTime::Year() const {
    return static_cast<int>(DateOf(_ticks).year());
}
int DateTime::Month() const {
    return static_cast<int>(static_cast<unsigned>(DateOf(_ticks).month()));
}
int DateTime::Day() const {
    return static_cast<int>(static_cast<unsigned>(DateOf(_ticks).day()));
}

DayOfWeek DateTime::DayOfWeek() const {
    return static_cast<engine::DayOfWeek>((_ticks / TimeSpan::TicksPerDay + 1) % 7);  // year 1 began on a Monday
}

int DateTime::DayOfYear() const {
    // The first of January is day 1, so 1 February, 31 days later, is day 32.
    return (Date() - DateTime(Year(), 1, 1)).Days() + 1;
}

bool DateTime::IsLeapYear(int year) {
    return std::chrono::year(year).is_leap();
}

int DateTime::DaysInMonth(int year, int month) {
    constexpr int days[] = {31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
    if (month < 1 || month > 12) throw std::out_of_range("no such month");
    return month == 2 && IsLeapYear(year) ? 29 : days[month - 1];
}

DateTime DateTime::AddTicks(int64_t ticks) const {
    return DateTime(_ticks + ticks, _kind);
}

DateTime DateTime::AddMonths(int months) const {
    // Counts months from year 0, so January of year 1 is 12 and December 9999 is 119,999. One
    // month after 31 January 2024 is 24,289: year 2024, month 2, and the day drops from 31 to 29.
    int index = Year() * 12 + Month() - 1 + months;
    if (index < 12 || index >= 120'000) throw std::out_of_range("date outside the years 1 to 9999");
    int year = index / 12, month = index % 12 + 1;
    DateTime date(year, month, std::min(Day(), DaysInMonth(year, month)));
    return DateTime(date._ticks + TimeOfDay().Ticks, _kind);
}

DateTime DateTime::ToLocalTime() const {
    if (_kind == DateTimeKind::Local) return *this;
    return DateTime(Clamped(_ticks + LocalOffset(_ticks)), DateTimeKind::Local);
}

// The offset is known for universal moments only: a first guess is near enough to find the right one.
DateTime DateTime::ToUniversalTime() const {
    if (_kind == DateTimeKind::Utc) return *this;
    // Reads the local ticks as if they were UTC, which can pick the wrong side of a change. If the
    // offset goes from +1 to +2 hours at 01:00 UTC, local 01:30 first gets +2 and a guess of 23:30
    // the day before; the offset there is +1, which gives the right 00:30.
    int64_t guess = _ticks - LocalOffset(_ticks);
    return DateTime(Clamped(_ticks - LocalOffset(guess)), DateTimeKind::Utc);
}

DateTime DateTime::FromUnixSeconds(int64_t seconds, DateTimeKind kind) {
    constexpr int64_t limit = MaxTicks / TimeSpan::TicksPerSecond;
    // This coarse check only keeps the multiplication from overflowing; the constructor then
    // checks the exact range.
    if (seconds < -limit || seconds > limit) throw std::out_of_range("date outside the years 1 to 9999");
    return DateTime(seconds * TimeSpan::TicksPerSecond + UnixEpochTicks, kind);
}

std::string DateTime::ToRoundTripText() const {
    std::string text = Format("yyyy-MM-ddTHH:mm:ss.fffffff");
    if (_kind == DateTimeKind::Utc) return text + "Z";
    if (_kind == DateTimeKind::Unspecified) return text;
    // The offset is local minus universal time: 14:05 against 12:05 gives 120 minutes, written
    // "+02:00".
    int64_t minutes = (_ticks - ToUniversalTime()._ticks) / TimeSpan::TicksPerMinute;
    text += minutes < 0 ? "-" : "+";
    return text + Digits(std::abs(minutes) / 60, 2) + ":" + Digits(std::abs(minutes) % 60, 2);
}

std::string DateTime::Format(std::string_view pattern) const {
    std::string text;
    for (size_t at = 0; at < pattern.size();) {
        char letter = pattern[at];
        // Length of the run of equal letters. At the pattern's end the search returns npos, which
        // min turns into the size.
        size_t width = std::min(pattern.find_first_not_of(letter, at), pattern.size()) - at;
        auto number = [&]() -> std::optional<int64_t> {
            switch (letter) {
                case 'y':
                    return Year();
                case 'M':
                    return Month();
                case 'd':
                    return Day();
                case 'H':
                    return Hour();
                case 'h':
                    // Midnight and noon both give 12, and 13 gives 1.
                    return (Hour() + 11) % 12 + 1;
                case 'm':
                    return Minute();
                case 's':
                    return Second();
                case 'f':
                    return _ticks % TimeSpan::TicksPerSecond;
                default:
                    return std::nullopt;
            }
        }();
        if (!number) {
            text.append(width, letter);
        } else if (letter == 'f') {
            // Fractions are cut from the left-aligned seven digits, not padded: 1,234,567 ticks
            // with "fff" give "123".
            text += Digits(*number, 7).substr(0, width);
        } else {
            text += Digits(*number, width);
        }
        at += width;
    }
    return text;
}

bool DateTime::TryParse(std::string_view text, DateTime& value) {
    Scanner in(text);
    std::optional<DateTime> date = ScanDate(in);
    if (!date) return false;
    if (in.AtEnd()) {
        value = *date;
        return true;
    }
    if (!in.Take('T') && !in.Take(' ')) return false;
    std::optional<int64_t> time = ScanTime(in);
    if (!time) return false;
    DateTime result(date->_ticks + *time);
    if (!in.AtEnd()) {
        bool isUtc = false;
        std::optional<int64_t> offset = ScanOffset(in, isUtc);
        if (!offset || !in.AtEnd()) return false;
        // "14:05+02:00" becomes 12:05 UTC. Only a numeric offset then leads to local time; a text
        // with "Z" stays universal, and one without either keeps the unspecified kind.
        result = DateTime(Clamped(result._ticks - *offset * TimeSpan::TicksPerSecond), DateTimeKind::Utc);
        if (!isUtc) result = result.ToLocalTime();
    }
    value = result;
    return true;
}

DateTime DateTime::Parse(std::string_view text) {
    DateTime value;
    if (!TryParse(text, value)) throw std::invalid_argument("not a date: " + std::string(text));
    return value;
}

}  // namespace vellicor::engine
