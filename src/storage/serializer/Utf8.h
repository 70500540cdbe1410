#pragma once

#include <cstring>
#include <string>

namespace vellicor::storage {

// Text whose bytes aren't all valid UTF-8: each part that makes no character becomes U+FFFD.
std::string RepairUtf8(std::string_view text);

inline bool IsAscii(const char* text, size_t size) {
    constexpr uint64_t HighBits = 0x8080808080808080;
    uint64_t seen = 0, part;
    for (; size >= 8; text += 8, size -= 8) {
        std::memcpy(&part, text, 8);
        seen |= part;
    }
    for (; size > 0; ++text, --size) seen |= static_cast<unsigned char>(*text);
    return (seen & HighBits) == 0;
}

inline void AssignUtf8(std::string& to, const char* text, size_t size) {
    if (IsAscii(text, size)) {
        to.assign(text, size);
    } else {
        to = RepairUtf8({text, size});
    }
}

}  // namespace vellicor::storage
