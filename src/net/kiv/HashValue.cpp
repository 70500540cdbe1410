/*
 * Computes a 32-bit hash of a UTF-8 name, taking its UTF-16 units in blocks of twelve and mixing
 * each block into three words. The result is the third word after a last mix that includes the
 * unit count.
 */
#include "net/kiv/HashValue.h"

#include "engine/text/Utf8.h"

namespace vellicor::net {

uint32_t HashValue::Hash(std::string_view name) {
    uint32_t words[3] = {0x9E3779B9, 0x9E3779B9, 0};
    uint32_t block[12], count = 0;
    auto add = [&](uint32_t unit) {
        block[count++ % 12] = unit;
        if (count % 12 != 0) return;
        for (uint32_t i = 0; i < 12; ++i) words[i / 4] += block[i] << i % 4 * 8;
        Mix(words[0], words[1], words[2]);
    };
    for (char32_t code : engine::DecodeUtf8(name)) {
        // U+1F600 becomes 0xD83D and 0xDE00, and counts as two units.
        if (code > 0xFFFF) add(0xD800 + ((code - 0x10000) >> 10));
        add(code > 0xFFFF ? 0xDC00 + (code & 0x3FF) : code);
    }

    // The lowest byte of the third word is kept for the length.
    words[2] += count;
    // Units 8 to 10 therefore shift by 8, 16 and 24 bits.
    for (uint32_t i = 0; i < count % 12; ++i) words[i / 4] += block[i] << (i % 4 + (i >= 8)) * 8;
    Mix(words[0], words[1], words[2]);
    return words[2];
}

void HashValue::Mix(uint32_t& a, uint32_t& b, uint32_t& c) {
    constexpr int Shifts[3][3] = {{13, 8, 13}, {12, 16, 5}, {3, 10, 15}};
    for (const auto& [first, second, third] : Shifts) {
        a = (a - b - c) ^ c >> first;
        b = (b - c - a) ^ a << second;
        c = (c - a - b) ^ b >> third;
    }
}

}  // namespace vellicor::net
