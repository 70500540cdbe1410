#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/text/TextStyle.h"

namespace vellicor::engine {
class Text;
}

namespace vellicor::presentation {

// Turns Arabic texts, stored in plain letters and in the order of reading, into what text elements show: joined
// letters, and, for elements that lay text out from the left, the order in which they are seen.
struct ArabicFixer {
    static std::string Fix(std::string_view str) { return Fix(str, false, true, true); }
    // `showTashkeel` keeps the diacritics; `useHinduNumbers` shows Arabic-Indic digits.
    static std::string Fix(std::string_view str, bool showTashkeel, bool useHinduNumbers, bool needReverse = true);
    // Rich-text tags stay around what they hold; neither diacritics nor Arabic-Indic digits are shown then.
    static std::string Fix(std::string_view str, bool showTashkeel, bool useHinduNumbers, bool needReverse,
                           bool preserveTags);
};

// A piece of a text between two tags. Places are characters of the visible text, the last one included.
class ArabicTaggedStringPart {
public:
    bool IsTag = false;
    bool IsCloseTag = false;
    std::u32string Value;
    int StartIndex = 0;
    int EndIndex = 0;
    std::string OpenTag;
    std::string CloseTag;

    std::string Substring(int index, int length, bool addTags) const;
    bool IsInInterval(int startIndex, int length) const;
    int GetMaxSubstringCount(int index, int length) const;
    int CalculateInnerStartIndex(int index) const;
};

// A text with rich-text tags, whose parts are shaped and put in order while the tags stay around them.
class ArabicTaggedString {
public:
    explicit ArabicTaggedString(std::string_view str) : ArabicTaggedString(str, {}) {}
    // Only these texts count as tags, wherever they stand in one: "color", "b".
    ArabicTaggedString(std::string_view str, std::vector<std::string> tags);

    const std::vector<ArabicTaggedStringPart>& Parts() const { return _parts; }
    const std::string& ConstructLtr();  // in the order in which it is seen
    const std::string& ConstructRtl();  // in the order of reading
    // The same, and the places of the parts are those of the constructed text from now on.
    void ApplyAndSplitLtr();
    void ApplyAndSplitRtl();
    std::string Substring(int startIndex, int length, bool addTags) const;

private:
    void SplitByTags(std::string_view str);
    bool ClosesTag(std::u32string_view collected) const;
    std::string Construct(bool reversed) const;

    std::vector<ArabicTaggedStringPart> _parts;
    std::vector<std::string> _tags;
    std::string _constructedLtr;
    std::string _constructedRtl;
};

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
