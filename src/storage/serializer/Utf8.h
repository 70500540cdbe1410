#pragma once

#include <cstring>
#include <string>

namespace vellicor::storage {

// Text whose bytes aren't all valid UTF-8: each part that makes no character becomes U+FFFD.
std::string RepairUtf8(std::string_view text);

inline bool IsAscii(std::string_view text) {
    size_t size = text.size();
    auto part = [&]<class Word>(size_t at, Word word) -> uint64_t {
        std::memcpy(&word, text.data() + at, sizeof word);
        return word;
    };
    uint64_t seen = 0;
    if (size >= 8) {  // the last part may overlap the one before
        for (size_t at = 0; at + 8 < size; at += 8) seen |= part(at, uint64_t{});
        seen |= part(size - 8, uint64_t{});
    } else if (size >= 4) {
        seen = part(0, uint32_t{}) | part(size - 4, uint32_t{});
    } else {
        for (size_t at = 0; at < size; ++at) seen |= part(at, uint8_t{});
    }
    return (seen & 0x8080808080808080) == 0;
}

inline std::string ToUtf8(std::string_view text) {
    return IsAscii(text) ? std::string(text) : RepairUtf8(text);
}

}  // namespace vellicor::storage
