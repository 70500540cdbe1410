#pragma once

#include <charconv>
#include <string_view>
#include <type_traits>

namespace vellicor::core {

// Reads a decimal number. Returns false, and leaves the number as it is, if the text holds anything else or the number
// doesn't fit.
template <class Number>
    requires std::is_arithmetic_v<Number>
bool ParseWhole(std::string_view text, Number& number) {
    Number read{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), read);
    if (error != std::errc() || end != text.data() + text.size()) return false;
    number = read;
    return true;
}

}  // namespace vellicor::core
