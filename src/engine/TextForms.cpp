/*
 * Converts vectors and colours to and from text. The parsers share ReadNumbers, which reports how
 * many numbers it found, and their callers decide which counts to accept. Those for Vec2, Vec3 and
 * Color read into locals first, so a failed parse leaves the value unchanged.
 */
#include "engine/TextForms.h"

#include <fmt/format.h>

#include <charconv>
#include <cmath>

namespace vellicor::engine {

namespace {

// Reads up to `most` numbers separated by blanks or commas; -1 when the text holds anything else.
int ReadNumbers(std::string_view text, float* numbers, int most) {
    int found = 0;
    const char* at = text.data();
    const char* end = at + text.size();
    while (true) {
        while (at != end && (*at == ' ' || *at == ',')) ++at;
        if (at == end) return found;
        // Surplus numbers are an error: "1 2 3" is no Vec2.
        if (found == most) return -1;
        auto [next, error] = std::from_chars(at, end, numbers[found]);
        // from_chars also accepts "inf" and "nan", which are refused here.
        if (error != std::errc() || !std::isfinite(numbers[found])) return -1;
        at = next;
        ++found;
    }
}

}  // namespace

bool ParseNumbers(std::string_view text, float* numbers, int count) {
    return ReadNumbers(text, numbers, count) == count;
}

std::string PrintNumbers(const float* numbers, int count) {
    return fmt::format("{}", fmt::join(numbers, numbers + count, " "));
}

bool TextForm<Vec2>::Parse(std::string_view text, Vec2& value) {
    float n[2];
    int found = ReadNumbers(text, n, 2);
    if (found < 1) return false;
    value = {n[0], found == 1 ? n[0] : n[1]};
    return true;
}

bool TextForm<Vec3>::Parse(std::string_view text, Vec3& value) {
    float n[3];
    int found = ReadNumbers(text, n, 3);
    if (found < 1) return false;
    value = found == 1 ? Vec3{n[0], n[0], n[0]} : Vec3{n[0], n[1], found == 2 ? value.z : n[2]};
    return true;
}

bool TextForm<Color>::Parse(std::string_view text, Color& value) {
    if (!text.starts_with('#')) {
        // The preset alpha of 1 remains when the text has only three numbers.
        float n[4] = {0, 0, 0, 1};
        if (ReadNumbers(text, n, 4) < 3) return false;
        value = {n[0], n[1], n[2], n[3]};
        return true;
    }
    uint32_t bits = 0;
    auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), bits, 16);
    if (error != std::errc() || end != text.data() + text.size()) return false;
    if (text.size() == 7) {
        // Without alpha digits the colour is opaque: "#5D4024" becomes 0x5D4024FF, whose top byte
        // 0x5D gives a red of 93 / 255, about 0.365.
        bits = bits << 8 | 0xFF;
    } else if (text.size() != 9) {
        return false;
    }
    auto channel = [&](int shift) { return static_cast<float>(bits >> shift & 0xFF) / 255; };
    value = {channel(24), channel(16), channel(8), channel(0)};
    return true;
}

std::string TextForm<Color>::Print(const Color& value) {
    // Channels outside 0 to 1 are clamped, so a red of 2 prints as FF and reads back as 1.
    auto byte = [](float channel) { return RoundToInt(Clamp01(channel) * 255); };
    std::string text = fmt::format("#{:02X}{:02X}{:02X}", byte(value.r), byte(value.g), byte(value.b));
    return value.a == 1 ? text : text + fmt::format("{:02X}", byte(value.a));
}

template const ValueType& TypeOf<Vec2>();
template const ValueType& TypeOf<Vec3>();
template const ValueType& TypeOf<Color>();

}  // namespace vellicor::engine
