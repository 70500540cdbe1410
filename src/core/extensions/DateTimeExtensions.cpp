/*
 * Turns dates into numbers and back in two forms: file times, which count ticks, and numbers whose
 * decimal digits spell the date and time. The file time texts build on the numeric conversion, and
 * the local variants add a change of zone around the universal ones.
 */
#include "core/extensions/DateTimeExtensions.h"

#include <stdexcept>

#include "core/extensions/ParseWhole.h"
#include "core/extensions/TextExtensions.h"
#include "engine/Log.h"

namespace vellicor::core {

namespace {

// The distance between the two counts: a DateTime with exactly this many ticks has file time 0.
constexpr int64_t TicksBefore1601 = 504'911'232'000'000'000;

}  // namespace

int64_t ToFileTimeUtc(const DateTime& dateTime) {
    const DateTime universal = dateTime.Kind() == DateTimeKind::Local ? dateTime.ToUniversalTime() : dateTime;
    if (universal.Ticks() < TicksBefore1601) throw std::out_of_range("file times begin in the year 1601");
    return universal.Ticks() - TicksBefore1601;
}

std::string ToFileTimeUtcString(const DateTime& dateTime) {
    return std::to_string(ToFileTimeUtc(dateTime));
}

std::string ToFileTimeString(const DateTime& dateTime) {
    return ToFileTimeUtcString(dateTime.ToUniversalTime());
}

DateTime GetDateTimeFromFileUtc(std::string_view text, const DateTime& defaultValue) {
    int64_t ticks = 0;
    if (!ParseWhole(Trim(text), ticks)) return defaultValue;
    // The limit is reduced instead of adding to `ticks`, since that sum could overflow for a huge
    // input.
    if (ticks < 0 || ticks > DateTime::MaxTicks - TicksBefore1601) {
        LogError("DateTime parsing error! Value: " + std::string(text) + " Error: not a valid file time");
        return defaultValue;
    }
    return DateTime(ticks + TicksBefore1601, DateTimeKind::Utc);
}

DateTime FromFileTimeString(std::string_view text, const DateTime& defaultValue) {
    // Marks failure. One tick can't be a real result, because a file time that was read is never
    // before 1601.
    DateTime none(1);
    DateTime universal = GetDateTimeFromFileUtc(text, none);
    return universal == none ? defaultValue : universal.ToLocalTime();
}

int64_t ToSecondsPrecision(const DateTime& dateTime) {
    int64_t date = dateTime.Year() * 10'000 + dateTime.Month() * 100 + dateTime.Day();
    // The date is widened to 64 bits above, since 20240703 * 1'000'000 is far beyond 32 bits.
    return date * 1'000'000 + dateTime.Hour() * 10'000 + dateTime.Minute() * 100 + dateTime.Second();
}

DateTime FromSecondsPrecision(int64_t id, const DateTime& defaultTime) {
    // Drops the digits below `place`, then keeps those below `size`: for 20240703140509 the month
    // is 202407 % 100, which is 7.
    auto part = [id](int64_t place, int64_t size) { return static_cast<int>(id / place % size); };
    try {
        // Fourteen digits at most: the year's remainder would silently drop a fifteenth and yield
        // another date.
        if (id < 0 || id >= 100'000'000'000'000) throw std::out_of_range("no such date and time");
        return DateTime(part(10'000'000'000, 10'000), part(100'000'000, 100), part(1'000'000, 100), part(10'000, 100),
                        part(100, 100), part(1, 100));
    } catch (const std::out_of_range& error) {
        LogInfo("[GE] Can't create DateTime from " + std::to_string(id) + ": " + error.what());
        return defaultTime;
    }
}

}  // namespace vellicor::core
