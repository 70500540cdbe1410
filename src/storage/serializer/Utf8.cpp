#include "storage/serializer/Utf8.h"

namespace vellicor::storage {

namespace {

// How many bytes at the start of the text belong together, and whether they make a character.
size_t Take(std::string_view text, bool& valid) {
    auto at = [&](size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0; };
    unsigned char first = at(0);
    valid = first < 0x80;
    if (valid || first < 0xC2 || first > 0xF4) return 1;
    size_t length = first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
    // The second byte's range rules out overlong forms, surrogates and what lies beyond the last character.
    unsigned char low = first == 0xE0 ? 0xA0 : first == 0xF0 ? 0x90 : 0x80;
    unsigned char high = first == 0xED ? 0x9F : first == 0xF4 ? 0x8F : 0xBF;
    for (size_t i = 1; i < length; ++i) {
        if (at(i) < low || at(i) > high) return i;
        low = 0x80;
        high = 0xBF;
    }
    valid = true;
    return length;
}

}  // namespace

std::string RepairUtf8(std::string_view text) {
    std::string repaired;
    repaired.reserve(text.size());
    while (!text.empty()) {
        bool valid = false;
        size_t length = Take(text, valid);
        if (valid) {
            repaired += text.substr(0, length);
        } else {
            repaired += "\xEF\xBF\xBD";
        }
        text.remove_prefix(length);
    }
    return repaired;
}

}  // namespace vellicor::storage
