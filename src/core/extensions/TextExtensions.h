#pragma once

#include <string>
#include <string_view>

// Texts are UTF-8. What isn't counts as replacement characters.
namespace vellicor::core {

std::u32string DecodeUtf8(std::string_view text);
void AppendUtf8(std::string& text, char32_t character);
std::string EncodeUtf8(std::u32string_view text);

// By the rules of Unicode, whatever the machine's language.
std::string ToLowerInvariant(std::string_view text);
std::string ToUpperInvariant(std::string_view text);

std::string_view Trim(std::string_view text);

}  // namespace vellicor::core
