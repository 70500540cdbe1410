#pragma once

#include <string>

#include "engine/text/TextStyle.h"

namespace vellicor::engine {
class Text;
}

namespace vellicor::presentation {

class ArabicTaggedString;

struct TextFieldExt {
    // A reversed text that its element wraps ends on the first line; this puts the lines in order. False when nothing
    // was changed. An empty text stands for the element's own.
    static bool FixArabicLines(Text* textElement, bool isFixArabic, const std::string& text);
    static bool FixArabicLinesTagged(Text* textElement, ArabicTaggedString* taggedString);
};

struct ArabicTmpTextHelper {
    static HorizontalAlignment InvertHorizontalTextAlignment(HorizontalAlignment alignment);
};

}  // namespace vellicor::presentation
