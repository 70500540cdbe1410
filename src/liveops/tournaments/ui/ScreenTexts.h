#pragma once

#include <string>

namespace vellicor::engine {
class Text;
}

namespace vellicor::tournaments {

// Puts Arabic into the order in which it is seen, with the digits that the player's language prefers.
std::string FixWithLocalDigits(const std::string& text);

// Shows a text that is already in that order in a label with a LocalizedTmpFont, which must have its final width.
void ShowFixedText(engine::Text& label, const std::string& text);
void ShowTranslation(engine::Text& label, const std::string& key);

// The calibration's texts mark their highlighted part with these.
inline constexpr std::string_view HighlightBegin = "<c_desc_h>", HighlightEnd = "</c_desc_h>";

}  // namespace vellicor::tournaments
