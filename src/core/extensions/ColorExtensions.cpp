/*
 * Writes colours as hexadecimal digits and wraps text in rich-text tags. The plain hex texts take
 * channels unclamped, while colouring brings each into a byte first.
 */
#include "core/extensions/ColorExtensions.h"

#include <fmt/format.h>

namespace vellicor::core {

namespace {

std::string Hex(float channel) {
    // The unsigned cast wraps negatives: -1 becomes -255 and prints FFFFFF01, while 2 becomes 510
    // and prints 1FE.
    return fmt::format("{:02X}", static_cast<uint32_t>(RoundToInt(channel * 255)));
}

uint8_t ToByte(float channel) {
    // Clamping first keeps the rounded number within 0 to 255, so the narrowing cast loses
    // nothing.
    return static_cast<uint8_t>(RoundToInt(Clamp01(channel) * 255));
}

}  // namespace

std::string ToStringHexRGBA(Color color) {
    return ToStringHexRGB(color) + Hex(color.a);
}
std::string ToStringHexRGB(Color color) {
    return "#" + Hex(color.r) + Hex(color.g) + Hex(color.b);
}

std::string ToStringColorize(std::string_view text, Color32 color) {
    return fmt::format("<color=#{:02X}{:02X}{:02X}{:02X}>{}</color>", color.r, color.g, color.b, color.a, text);
}

std::string ToStringColorize(std::string_view text, Color color) {
    return ToStringColorize(text, Color32{ToByte(color.r), ToByte(color.g), ToByte(color.b), ToByte(color.a)});
}

std::string ToStringSized(std::string_view text, float size) {
    return fmt::format("<size={}>{}</size>", size, text);
}

}  // namespace vellicor::core
