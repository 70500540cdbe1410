#pragma once

#include <string>
#include <string_view>

#include "core/extensions/TextExtensions.h"

// Cuts the texts of failure reports to the length that analytics keeps, between two characters.

namespace vellicor::platform {

inline constexpr size_t LongestReportedText = 128;

inline std::string StartOfText(std::string_view text) {
    const std::u32string characters = core::DecodeUtf8(text);
    if (characters.size() <= LongestReportedText) return std::string(text);
    return core::EncodeUtf8(characters.substr(0, LongestReportedText));
}

// For paths and addresses, whose ends tell the most.
inline std::string EndOfText(std::string_view text) {
    const std::u32string characters = core::DecodeUtf8(text);
    if (characters.size() <= LongestReportedText) return std::string(text);
    return core::EncodeUtf8(characters.substr(characters.size() - LongestReportedText));
}

}  // namespace vellicor::platform
