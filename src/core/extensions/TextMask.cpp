/*
 * Fills a text mask in one pass from left to right. FillInto copies plain characters and hands
 * what stands between two braces to FilledPlace, which splits off the format and the width, picks
 * the value by its index and lets an overload of Formatted turn it into text. A nullopt from one
 * of these steps marks the place as bad, and FillInto then copies it character by character and
 * goes on. The two public functions differ only in how they report a bad mask.
 */
#include "core/extensions/TextMask.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "core/extensions/ParseWhole.h"
#include "core/extensions/TextExtensions.h"
#include "engine/Log.h"

namespace vellicor::core {

namespace {

// Masks may come from a server, so widths and numbers of digits are bounded.
constexpr int LargestMaskNumber = 99;

// The default `smallest` refuses negative numbers. Only the width lowers it, as a negative width
// means left alignment.
std::optional<int> MaskNumber(std::string_view text, int smallest = 0) {
    int number = 0;
    const bool isAllowed = ParseWhole(text, number) && number >= smallest && number <= LargestMaskNumber;
    return isAllowed ? std::optional(number) : std::nullopt;
}

struct NumberShape {
    size_t Digits = 1;
    size_t Decimals = 0;
    bool GroupsThousands = false;
};

// Works on the number as a scaled whole. With 2 decimals 0.05 becomes 5, is padded to 1 + 2
// characters as "005", and the point then goes in before the last two, which gives "0.05".
std::string Shaped(long double number, NumberShape shape) {
    // Infinity and NaN have no digits to pad or group, so they skip the shaping.
    if (!std::isfinite(number)) return fmt::format("{}", number);
    // Halves round away from zero.
    const long double scaled = std::round(std::abs(number) * std::pow(10.0L, shape.Decimals));
    std::string text = fmt::format("{:0{}.0f}", scaled, shape.Digits + shape.Decimals);
    // Counts the digits before the point. The commas go in from right to left, so the positions
    // still to come don't shift: for 1234567 they are 4 and then 1.
    size_t point = text.size() - shape.Decimals;
    if (shape.Decimals > 0) text.insert(point, ".");
    while (shape.GroupsThousands && point > 3) text.insert(point -= 3, ",");
    // The sign is left out until here so that it doesn't count as a digit: -5 with "00" gives
    // "-05". The test of `scaled` keeps -0.001 with 2 decimals from becoming "-0.00".
    return number < 0 && scaled > 0 ? "-" + text : text;
}

// Reads "00" or "0.00".
std::optional<NumberShape> ShapeOfZeros(std::string_view format) {
    // Without a point `find` gives npos, and the minimum turns that into the whole length, which
    // leaves 0 decimals.
    const size_t point = std::min(format.find('.'), format.size());
    const size_t decimals = format.size() - std::min(point + 1, format.size());
    const size_t zeros = std::ranges::count(format, '0');
    // Only the first point may be something other than a zero. "0.0.0" has 3 zeros where 1 + 3 are
    // needed, so it is refused.
    if (zeros != point + decimals || zeros > LargestMaskNumber) return std::nullopt;
    return NumberShape{point, decimals};
}

// Takes the numbers. For a string_view or a DateTime the plain overloads below match just as well
// and win over a template.
template <class Number>
std::optional<std::string> Formatted(Number number, std::string_view format) {
    if (format.empty()) return fmt::format("{}", number);
    if (format[0] == '0') {
        std::optional<NumberShape> shape = ShapeOfZeros(format);
        return shape ? std::optional(Shaped(number, *shape)) : std::nullopt;
    }
    const char letter = format[0];
    const bool hasDecimals = std::string_view("FfNn").find(letter) != std::string_view::npos;
    // A letter alone means 2 decimals for F and N, and 1 digit for the others.
    const std::optional<int> count = format.size() > 1 ? MaskNumber(format.substr(1)) : hasDecimals ? 2 : 1;
    if (!count) return std::nullopt;
    if (hasDecimals) return Shaped(number, {1, static_cast<size_t>(*count), letter == 'N' || letter == 'n'});
    // Floating-point numbers have no D or X form, so these letters end in nullopt for them.
    if constexpr (std::is_integral_v<Number>) {
        const int digits = std::max(*count, 1);
        if (letter == 'D' || letter == 'd') return Shaped(number, {static_cast<size_t>(digits)});
        if (letter == 'X') return fmt::format("{:0{}X}", number, digits);
        if (letter == 'x') return fmt::format("{:0{}x}", number, digits);
    }
    return std::nullopt;
}

std::optional<std::string> Formatted(std::string_view text, std::string_view) {
    return std::string(text);
}

std::optional<std::string> Formatted(DateTime date, std::string_view format) {
    return format.empty() ? date.ToText() : date.Format(format);
}

// Cuts `text` at the separator and returns what followed it.
std::optional<std::string_view> CutTail(std::string_view& text, char separator) {
    const size_t at = text.find(separator);
    if (at == text.npos) return std::nullopt;
    const std::string_view tail = text.substr(at + 1);
    text = text.substr(0, at);
    return tail;
}

// `place` is what stands between the braces.
std::optional<std::string> FilledPlace(std::string_view place, std::span<const MaskValue> values) {
    // The format is cut off first, so that a comma inside it isn't taken for the start of a width.
    // "1,-5:00" splits into format "00", width -5 and index 1.
    const std::string_view format = CutTail(place, ':').value_or("");
    const std::optional<int> width = MaskNumber(Trim(CutTail(place, ',').value_or("0")), -LargestMaskNumber);
    const std::optional<int> index = MaskNumber(Trim(place));
    if (!width || !index || static_cast<size_t>(*index) >= values.size()) return std::nullopt;

    auto text = std::visit([format](auto value) { return Formatted(value, format); }, values[*index].Value);
    if (!text || *width == 0) return text;
    return *width > 0 ? fmt::format("{:>{}}", *text, *width) : fmt::format("{:<{}}", *text, -*width);
}

// Returns false if the mask is bad. `filled` is complete either way.
bool FillInto(std::string& filled, std::string_view mask, std::span<const MaskValue> values) {
    bool isGood = true;
    while (!mask.empty()) {
        // Doubled braces are tested before places, so "{{0}}" gives "{0}" and uses no value.
        if (mask.starts_with("{{") || mask.starts_with("}}")) {
            filled += mask[0];
            mask.remove_prefix(2);
            continue;
        }
        // The search stops at either brace. In "{a {0}" the first brace meets another opening one,
        // so it is copied as a stray and {0} is still filled.
        const size_t end = mask[0] == '{' ? mask.find_first_of("{}", 1) : mask.npos;
        const bool isPlace = end != mask.npos && mask[end] == '}';
        if (auto text = isPlace ? FilledPlace(mask.substr(1, end - 1), values) : std::nullopt) {
            filled += *text;
            mask.remove_prefix(end + 1);
            continue;
        }
        if (mask[0] == '{' || mask[0] == '}') isGood = false;
        filled += mask[0];
        mask.remove_prefix(1);
    }
    return isGood;
}

}  // namespace

std::string FillMaskWith(std::string_view mask, std::span<const MaskValue> values) {
    std::string filled;
    if (!FillInto(filled, mask, values))
        LogError(fmt::format("The text mask \"{}\" can't be filled with {} values", mask, values.size()));
    return filled;
}

std::optional<std::string> TryFillMaskWith(std::string_view mask, std::span<const MaskValue> values) {
    std::string filled;
    return FillInto(filled, mask, values) ? std::optional(std::move(filled)) : std::nullopt;
}

}  // namespace vellicor::core
