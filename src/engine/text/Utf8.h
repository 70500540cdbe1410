#pragma once

#include <string>
#include <string_view>

// All strings are UTF-8. Invalid bytes are read as replacement characters.
namespace vellicor::engine {

inline constexpr char32_t ReplacementCharacter = 0xFFFD;

// Takes one character off the front.
char32_t TakeCharacter(std::string_view& text);
std::u32string DecodeUtf8(std::string_view text);
void AppendUtf8(std::string& text, char32_t character);
std::string EncodeUtf8(std::u32string_view text);

}  // namespace vellicor::engine
