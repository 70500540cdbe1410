#pragma once

#include "engine/Describe.h"
#include "engine/Math.h"

// Templates and settings write vectors and colours like this: "0.5 1", "#5D4024", "#5D4024CC", "1 1 1 0.5".
namespace vellicor::engine {

bool ParseNumbers(std::string_view text, float* numbers, int count);
std::string PrintNumbers(const float* numbers, int count);

template <>
struct TextForm<Vec2> {
    static bool Parse(std::string_view text, Vec2& value);  // one number fills both
    static std::string Print(const Vec2& value) { return PrintNumbers(&value.x, 2); }
};
template <>
struct TextForm<Vec3> {
    static bool Parse(std::string_view text, Vec3& value);  // one number fills all three; two leave z as it is
    static std::string Print(const Vec3& value) { return PrintNumbers(&value.x, 3); }
};
template <>
struct TextForm<Vec4> {
    static bool Parse(std::string_view text, Vec4& value) { return ParseNumbers(text, &value.x, 4); }
    static std::string Print(const Vec4& value) { return PrintNumbers(&value.x, 4); }
};
template <>
struct TextForm<Color> {
    static bool Parse(std::string_view text, Color& value);
    static std::string Print(const Color& value);
};

extern template const ValueType& TypeOf<Vec2>();
extern template const ValueType& TypeOf<Vec3>();
extern template const ValueType& TypeOf<Color>();

}  // namespace vellicor::engine
