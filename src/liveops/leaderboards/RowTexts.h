#pragma once

#include "engine/text/Text.h"
#include "presentation/localization/ProjectFontStyle.h"

namespace vellicor::leaderboards {

// Gives a label the size and spacing of a style. A null font stands for that of the language.
void ApplyRowFont(Text& label, presentation::ProjectFontStyle style, std::shared_ptr<Font> font);

// Returns the text if it fits. Otherwise it returns as many whole characters as stay below the width together with the
// postfix.
std::string GetTrunkedUsername(std::string_view text, std::string_view postfix, float maxWidth, const Text& label);

// Returns a player's name as the label can show it: cut to its width, and shaped if the name is Arabic.
std::string GetTrunkedName(std::string_view name, const Text& label);

}  // namespace vellicor::leaderboards
