/*
 * Gives changed copies of a colour and declares the texts made from colours. The setters take the
 * colour by value, so the caller's own stays as it was.
 */
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/Math.h"

namespace vellicor::core {

// Alpha is kept and nothing is clamped, so a coef above 1 can push channels beyond 1.
inline Color MultiplayRGB(Color color, float coef) {
    return {color.r * coef, color.g * coef, color.b * coef, color.a};
}
inline Color SetR(Color color, float value) {
    return {value, color.g, color.b, color.a};
}
inline Color SetG(Color color, float value) {
    return {color.r, value, color.b, color.a};
}
inline Color SetB(Color color, float value) {
    return {color.r, color.g, value, color.a};
}
inline Color SetA(Color color, float value) {
    return color.WithAlpha(value);
}
// Red, green and blue come from `other`, alpha from `color`.
inline Color SetRGB(Color color, Color other) {
    return other.WithAlpha(color.a);
}

// "#FF8000FF". Channels beyond 1 have more digits, negative ones eight.
std::string ToStringHexRGBA(Color color);
std::string ToStringHexRGB(Color color);

// A colour of four bytes.
struct Color32 {
    // Opaque unless told otherwise: {255, 128, 0} gets alpha 255.
    uint8_t r = 0, g = 0, b = 0, a = 255;
};

// Rich text.
std::string ToStringColorize(std::string_view text, Color32 color);
std::string ToStringColorize(std::string_view text, Color color);
std::string ToStringSized(std::string_view text, float size);

}  // namespace vellicor::core
