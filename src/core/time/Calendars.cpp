/*
 * Converts dates to the tabular Islamic calendar by whole-number arithmetic and finds the first
 * day of the week for a language tag. HijriDate::Of counts days from the calendar's start, then
 * takes off the years and months before the date. FirstDayOfWeek reduces the tag to a place and
 * searches the table for it.
 */
#include "core/time/Calendars.h"

#include <algorithm>
#include <cctype>

#include "engine/Application.h"

namespace vellicor::core {

namespace {

// The second term counts earlier leap days: year 2 starts after 354 days, year 3 after 709, as
// year 2 is a leap year.
int64_t DaysBeforeHijriYear(int64_t year) {
    return (year - 1) * 354 + (3 + 11 * year) / 30;
}

int64_t DaysBeforeHijriMonth(int64_t month) {
    // Odd months have 30 days: month 2 starts after 30 days, month 3 after 59.
    return (month - 1) * 29 + month / 2;
}

// Regions are in capitals, the languages that stand for one in small letters.
struct WeekStart {
    DayOfWeek Day;
    std::string_view Where;
};
constexpr WeekStart WeekStarts[] = {
    {DayOfWeek::Friday, "MV dv"},
    {DayOfWeek::Saturday, "AF BH DJ DZ EG IQ IR JO KW LY OM QA SD SY fa ps"},
    {DayOfWeek::Sunday,
     "AG AS BD BR BS BT BW BZ CA CO DM DO ET GT GU HK HN ID IL IN JM JP KE KH KR LA MH MM MO MT MX MZ NI NP PA PE PH "
     "PK PR PT PY SA SG SV TH TT TW UM US VE VI WS YE ZA ZW am ar bn en he hi id ja km ko lo my ne pt ta te th ur"},
};

// The tag's region if it has one, else its language.
std::string PlaceOfTag(std::string_view tag) {
    tag = tag.substr(0, tag.find('.'));
    size_t dash = tag.find_last_of("-_");
    // A region is two characters after the last separator: "zh-Hans-CN" gives CN, but "zh-Hans"
    // gives zh.
    bool hasRegion = dash != tag.npos && tag.size() - dash == 3;
    std::string place(hasRegion ? tag.substr(dash + 1) : tag.substr(0, tag.find_first_of("-_")));
    for (char& letter : place) {
        auto code = static_cast<unsigned char>(letter);
        letter = static_cast<char>(hasRegion ? std::toupper(code) : std::tolower(code));
    }
    return place;
}

}  // namespace

HijriDate HijriDate::Of(const DateTime& date) {
    int64_t days = (date.Date() - DateTime(622, 7, 18)).Days();
    if (days < 0) throw std::out_of_range("the date lies before the Islamic calendar begins");
    int64_t year = (30 * days + 10646) / 10631;
    days -= DaysBeforeHijriYear(year);
    // The last day of a leap year, 354 counted from zero, would give month 13 without the limit.
    int64_t month = std::min<int64_t>(2 * days / 59 + 1, 12);
    return {static_cast<int>(year), static_cast<int>(month), static_cast<int>(days - DaysBeforeHijriMonth(month) + 1)};
}

DayOfWeek FirstDayOfWeek(std::string_view languageTag) {
    std::string place = PlaceOfTag(languageTag);
    for (const WeekStart& start : WeekStarts) {
        // Case matters: "es-AR" looks for AR and falls through to Monday, while "ar" is found
        // under Sunday.
        if (place.size() == 2 && start.Where.find(place) != start.Where.npos) return start.Day;
    }
    return DayOfWeek::Monday;
}

DayOfWeek DeviceFirstDayOfWeek() {
    const std::vector<std::string>& languages = App().Device().Languages;
    return FirstDayOfWeek(languages.empty() ? "" : languages.front());
}

}  // namespace vellicor::core
