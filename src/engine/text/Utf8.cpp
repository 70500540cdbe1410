/*
 * Converts between UTF-8 and code points, with the functions for whole strings looping over those
 * for a single character.
 */
#include "engine/text/Utf8.h"

namespace vellicor::engine {

// The text must not be empty, as at least one byte is taken; this also lets DecodeUtf8 come to an
// end.
char32_t TakeCharacter(std::string_view& text) {
    auto byte = [&](size_t at) { return at < text.size() ? static_cast<unsigned char>(text[at]) : 0u; };
    unsigned first = byte(0);
    size_t length = first < 0x80 ? 1 : first >= 0xC2 && first < 0xE0 ? 2 : first >= 0xE0 && first < 0xF0 ? 3 : 4;
    // Keeps the payload of the first byte. For E2 82 AC the mask is 0x0F, and 0x2 becomes 0x82 and
    // then 0x20AC.
    char32_t character = length == 1 ? first : first & (0x7F >> length);
    bool valid = length == 1 || (first >= 0xC2 && first < 0xF5);
    size_t taken = 1;
    for (; valid && taken < length; ++taken) {
        // A byte that doesn't continue the character isn't taken, but starts the next one: E2 41
        // gives a replacement and then "A". Past the end, 0 is read, which stops here too.
        if ((byte(taken) & 0xC0) != 0x80) valid = false;
        if (!valid) break;
        character = character << 6 | (byte(taken) & 0x3F);
    }
    bool tooLong = (length == 3 && character < 0x800) || (length == 4 && character < 0x10000);
    if (tooLong || character > 0x10FFFF || (character >= 0xD800 && character < 0xE000)) valid = false;
    text.remove_prefix(taken);
    return valid ? character : ReplacementCharacter;
}

std::u32string DecodeUtf8(std::string_view text) {
    std::u32string characters;
    // There are never more characters than bytes.
    characters.reserve(text.size());
    while (!text.empty()) characters += TakeCharacter(text);
    return characters;
}

void AppendUtf8(std::string& text, char32_t character) {
    auto add = [&](unsigned byte) { text += static_cast<char>(byte); };
    if (character < 0x80) return add(character);
    if (character < 0x800) {
        add(0xC0 | character >> 6);
    } else {
        if (character < 0x10000) {
            add(0xE0 | character >> 12);
        } else {
            add(0xF0 | character >> 18);
            add(0x80 | (character >> 12 & 0x3F));
        }
        add(0x80 | (character >> 6 & 0x3F));
    }
    add(0x80 | (character & 0x3F));
}

std::string EncodeUtf8(std::u32string_view text) {
    std::string encoded;
    for (char32_t character : text) AppendUtf8(encoded, character);
    return encoded;
}

}  // namespace vellicor::engine
