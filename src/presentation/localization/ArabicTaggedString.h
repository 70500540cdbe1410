#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Namespaces.h"

namespace vellicor::presentation {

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

}  // namespace vellicor::presentation
