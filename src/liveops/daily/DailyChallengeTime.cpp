/*
 * Converts months to and from the text forms used in text keys and by the content service.
 */
#include "liveops/daily/DailyChallengeTime.h"

#include <fmt/format.h>

#include "core/extensions/ParseWhole.h"
#include "core/extensions/TextMask.h"

namespace vellicor::daily {

std::string MonthTextKey(std::string_view mask, const DateTime& date) {
    return FillMask(mask, date.Format("MM"));
}

std::string ToDateStringBackend(const DateTime& date) {
    return fmt::format("{}_{}", date.Month(), date.Year());
}

std::optional<DateTime> FromDateStringBackend(std::string_view text) {
    // Unsigned 32-bit seconds run out in February 2106, so 2105 is the last full year.
    constexpr int FirstYear = 1970, LastYear = 2105;  // a month's key has 32 bits
    const size_t separator = text.find('_');
    int month = 0, year = 0;
    // The test for npos comes first, because npos + 1 would wrap round to 0.
    if (separator == std::string_view::npos || !ParseWhole(text.substr(0, separator), month) ||
        !ParseWhole(text.substr(separator + 1), year)) {
        return std::nullopt;
    }
    // Rejects a text such as "13_2021" before a DateTime is made from it.
    if (month < 1 || month > 12 || year < FirstYear || year > LastYear) return std::nullopt;
    return DateTime(year, month, 1);
}

}  // namespace vellicor::daily
