#pragma once

#include <string>
#include <string_view>

#include "engine/Namespaces.h"
#include "engine/text/Utf8.h"

namespace vellicor::core {

using engine::AppendUtf8, engine::DecodeUtf8, engine::EncodeUtf8, engine::TakeCharacter;

// By the rules of Unicode, whatever the machine's language.
std::string ToLowerInvariant(std::string_view text);
std::string ToUpperInvariant(std::string_view text);

bool EqualsIgnoringCase(std::string_view a, std::string_view b);  // of the letters A to Z

std::string_view Trim(std::string_view text);

}  // namespace vellicor::core
