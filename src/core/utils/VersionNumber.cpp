/*
 * Reads numbers separated by dots from left to right and gives up at the first piece that isn't
 * one whole number from 0 up.
 */
#include "core/utils/VersionNumber.h"

#include <charconv>

namespace vellicor::core {

std::optional<VersionNumber> VersionNumber::Parse(std::string_view text) {
    VersionNumber version;
    // The step skips the dot, so "1." still reads an empty last part and fails.
    for (const char* next = text.data(); next <= text.data() + text.size(); ++next) {
        int part = -1;
        auto [end, error] = std::from_chars(next, text.data() + text.size(), part);
        bool isWhole = end == text.data() + text.size() || *end == '.';
        if (error != std::errc() || part < 0 || !isWhole) return std::nullopt;
        version._parts.push_back(part);
        next = end;
    }
    bool hasParts = version._parts.size() >= 2 && version._parts.size() <= 4;
    return hasParts ? std::optional(version) : std::nullopt;
}

}  // namespace vellicor::core
