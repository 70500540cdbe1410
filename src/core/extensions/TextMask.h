#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <variant>

#include "engine/DateTime.h"

// Fills masks that are only known at run time, such as localised texts. For a mask in the code, use fmt::format.
//
//     FillMask("{0}h {1:00}m", 3, 7)    // "3h 07m"
//
// A place is {index}, {index:format} or {index,width:format}; "{{" and "}}" stand for braces. A positive width aligns
// right and a negative one left. Strings ignore the format, a DateTime takes those of DateTime::Format, and numbers take:
//
//     00, 0.00   at least so many digits before the point, and exactly so many after it
//     D2         an integer of at least 2 digits
//     X2, x2     the same in upper-case or lower-case hexadecimal
//     F2         exactly 2 decimals
//     N0         like F, with commas between the thousands
namespace vellicor::core {

// One value for a mask. It does not copy a string, so use it only as an argument.
struct MaskValue {
    MaskValue(std::integral auto number) : Value(static_cast<int64_t>(number)) {}
    MaskValue(float number) : Value(number) {}
    MaskValue(double number) : Value(number) {}
    MaskValue(const std::convertible_to<std::string_view> auto& text) : Value(std::string_view(text)) {}
    MaskValue(DateTime date) : Value(date) {}

    std::variant<int64_t, float, double, std::string_view, DateTime> Value;
};

// These two are FillMask and TryFillMask for a list of values whose length is only known at run time.
std::string FillMaskWith(std::string_view mask, std::span<const MaskValue> values);
std::optional<std::string> TryFillMaskWith(std::string_view mask, std::span<const MaskValue> values);

// If the mask has a stray brace, an unknown format or an index without a value, this logs an error, copies that place
// as it stands and fills the others.
template <class... Values>
std::string FillMask(std::string_view mask, const Values&... values) {
    return FillMaskWith(mask, std::array<MaskValue, sizeof...(values)>{MaskValue(values)...});
}

// Returns nullopt for such a mask and logs nothing. It is for callers that have a fallback or a report of their own.
template <class... Values>
std::optional<std::string> TryFillMask(std::string_view mask, const Values&... values) {
    return TryFillMaskWith(mask, std::array<MaskValue, sizeof...(values)>{MaskValue(values)...});
}

}  // namespace vellicor::core
