/*
 * Writes numbers as plain digits with a dot, then lets Separated group them and put in the
 * language's separators. The separators are copied from the provider, so ConfigureCultureInfo has
 * to run again after the language changes. Integers never pass through a double, which keeps all
 * digits of large values.
 */
#include "presentation/localization/CultureNumberFormatter.h"

#include <fmt/format.h>

#include <charconv>
#include <cmath>

#include "presentation/localization/ILocalizationFileProvider.h"

namespace vellicor::presentation {

namespace {

// The number of decimals in "N1".
int DecimalsOf(std::string_view pattern) {
    int decimals = 2;
    // The `min` lets an empty pattern reach the check below instead of throwing from `substr`.
    std::string_view digits = pattern.substr(std::min<size_t>(pattern.size(), 1));
    const char* end = digits.data() + digits.size();
    // "N" alone keeps the 2 decimals; "N1x" is refused because parsing stops before the end.
    bool isNumber = digits.empty() || (std::from_chars(digits.data(), end, decimals).ptr == end && decimals >= 0);
    if (!pattern.starts_with('N') || !isNumber || decimals > 15) {
        throw std::invalid_argument("'" + std::string(pattern) + "' is no number pattern");
    }
    return decimals;
}

}  // namespace

void CultureNumberFormatter::ConfigureCultureInfo() {
    std::string group = _provider->GetSeparator(SeparatorType::NumberGroupSeparator);
    std::string decimal = _provider->GetSeparator(SeparatorType::NumberDecimalSeparator);
    _groupSeparator = group.empty() ? "," : group;
    _decimalSeparator = decimal.empty() ? "." : decimal;
}

std::string CultureNumberFormatter::FormatNumber(int64_t value, std::string_view pattern) const {
    int decimals = DecimalsOf(pattern);
    return Separated(
        fmt::format("{}{}{}", value, decimals ? "." : "", std::string(static_cast<size_t>(decimals), '0')));
}

std::string CultureNumberFormatter::FormatNumber(float value, std::string_view pattern) const {
    // 0.35f is 0.35 here, not the double that lies next to it.
    double exact = value;
    // Widened directly, 0.35f lies just below 0.35 and "N1" would give 0.3; read back from "0.35"
    // it gives 0.4.
    std::string shortest = fmt::format("{}", value);
    std::from_chars(shortest.data(), shortest.data() + shortest.size(), exact);
    return FormatNumber(exact, pattern);
}

std::string CultureNumberFormatter::FormatNumber(double value, std::string_view pattern) const {
    int decimals = DecimalsOf(pattern);
    if (!std::isfinite(value)) return fmt::format("{}", value);
    // Halves round away from zero.
    double scale = std::pow(10.0, decimals);
    double rounded = std::round(value * scale) / scale;
    // Scaling can overflow for huge values, which are then written unrounded.
    if (!std::isfinite(rounded)) rounded = value;
    // Turns a negative zero into a plain one, so -0.04 with "N1" shows "0.0" without a sign.
    return Separated(fmt::format("{:.{}f}", rounded == 0 ? 0.0 : rounded, decimals));
}

// Puts the language's separators into a plain number.
std::string CultureNumberFormatter::Separated(std::string digits) const {
    size_t point = digits.find('.');
    size_t first = digits.starts_with('-') ? 1 : 0;
    size_t whole = point == std::string::npos ? digits.size() : point;
    std::string decimals = point == std::string::npos ? std::string() : _decimalSeparator + digits.substr(point + 1);
    digits.resize(whole);
    // Goes from the right, so earlier insertions don't shift later ones: "1234567" becomes
    // "1234,567", then "1,234,567". `first` keeps "-123" from becoming "-,123".
    for (size_t at = whole; at > first + 3;) digits.insert(at -= 3, _groupSeparator);
    return digits + decimals;
}

}  // namespace vellicor::presentation
