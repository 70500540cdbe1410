#pragma once

#include <string>

#include "engine/Node.h"

namespace vellicor::tests {

// Returns the key whose text the node shows by itself; empty when code gives it its words.
std::string TextKeyOf(const Node& node);

// Whether the node shows, in the game's language, a shipped text that reads so in English. This lets one tour play in
// every language.
bool ShowsTranslationOf(const Node& node, const std::string& english);

// Whether the node shows a shipped text in English although the game speaks another language.
bool IsLeftInEnglish(const Node& node);

}  // namespace vellicor::tests
