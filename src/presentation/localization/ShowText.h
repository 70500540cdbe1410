#pragma once

#include <string>

#include "engine/Namespaces.h"

namespace vellicor::engine {
class Text;
}

namespace vellicor::presentation {

// Puts a text that is already translated into a label whose LocalizedTmpTextFieldV2 has no key. Arabic letters are
// joined, and rich-text tags stay around what they hold.
void ShowText(Text& label, const std::string& text);

}  // namespace vellicor::presentation
