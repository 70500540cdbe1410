/*
 * Cuts a rich-text string into visible pieces that carry their tags, and builds it again with each
 * piece fixed by ArabicFixer. SplitByTags fills `_parts`, Construct reads them, and the two
 * results are kept after they are first built. The ApplyAndSplit methods split a built result
 * again, so that Substring then counts characters in that text. Places count code points, not
 * bytes.
 */
#include "presentation/localization/ArabicTaggedString.h"

#include <algorithm>
#include <utility>

#include "engine/text/Utf8.h"
#include "presentation/localization/ArabicFixer.h"

namespace vellicor::presentation {

int ArabicTaggedStringPart::CalculateInnerStartIndex(int index) const {
    // A part that starts at 5 is read from 0 for index 3 and from 2 for index 7.
    return std::max(0, index - StartIndex);
}

int ArabicTaggedStringPart::GetMaxSubstringCount(int index, int length) const {
    // An index past the end gives 0, and Substring then skips `substr`, which would throw there.
    return std::clamp(static_cast<int>(Value.size()) - index, 0, length);
}

bool ArabicTaggedStringPart::IsInInterval(int startIndex, int length) const {
    return startIndex + length >= StartIndex && EndIndex >= startIndex;
}

std::string ArabicTaggedStringPart::Substring(int index, int length, bool addTags) const {
    int count = GetMaxSubstringCount(index, length);
    std::string text =
        count ? EncodeUtf8(std::u32string_view(Value).substr(static_cast<size_t>(index), static_cast<size_t>(count)))
              : std::string();
    return addTags ? OpenTag + text + CloseTag : text;
}

ArabicTaggedString::ArabicTaggedString(std::string_view str, std::vector<std::string> tags) : _tags(std::move(tags)) {
    SplitByTags(str);
}

bool ArabicTaggedString::ClosesTag(std::u32string_view collected) const {
    if (!collected.starts_with(U'<') || !collected.ends_with(U'>')) return false;
    std::string tag = EncodeUtf8(collected);
    return _tags.empty() ||
           std::ranges::any_of(_tags, [&](const std::string& known) { return tag.find(known) != std::string::npos; });
}

void ArabicTaggedString::SplitByTags(std::string_view str) {
    std::vector<ArabicTaggedStringPart> parts;
    std::u32string text = DecodeUtf8(str), collected;
    int position = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        collected += text[i];
        bool isTag = ClosesTag(collected), isLast = i + 1 == text.size();
        // A piece ends with a complete tag, at the end of the text or before the next '<': "a<b>c"
        // gives "a", "<b>" and "c".
        if (!isTag && !isLast && text[i + 1] != U'<') continue;
        int length = static_cast<int>(collected.size());
        ArabicTaggedStringPart part;
        part.IsTag = isTag;
        part.IsCloseTag = isTag && collected[1] == U'/';
        part.StartIndex = position;
        // Tags take up no places: in "ab<b>cd" the texts span 0 to 1 and 2 to 3. `position`
        // therefore moves on only after a text.
        part.EndIndex = isTag ? position : position + length - 1;
        part.Value = std::exchange(collected, {});
        parts.push_back(std::move(part));
        if (!isTag) position += length;
    }
    // Each text takes the tags that open right before it and close right after it.
    for (size_t i = 0; i < parts.size(); ++i) {
        if (parts[i].IsTag) continue;
        // Walks left from the text and inserts in front, so "<b><i>x" keeps "<b><i>" in order. A
        // text or a closing tag ends the walk.
        for (size_t j = i; j-- > 0 && parts[j].IsTag && !parts[j].IsCloseTag;) {
            parts[i].OpenTag.insert(0, EncodeUtf8(parts[j].Value));
        }
        for (size_t j = i + 1; j < parts.size() && parts[j].IsCloseTag; ++j) {
            parts[i].CloseTag += EncodeUtf8(parts[j].Value);
        }
    }
    // The texts hold copies of their tags by now. A pair around nothing, "<b></b>", belongs to no
    // text and disappears here.
    std::erase_if(parts, [](const ArabicTaggedStringPart& part) { return part.IsTag; });
    _parts = std::move(parts);
}

std::string ArabicTaggedString::Construct(bool reversed) const {
    std::string text;
    auto add = [&](const ArabicTaggedStringPart& part) {
        text += part.OpenTag + ArabicFixer::Fix(EncodeUtf8(part.Value), false, false, reversed) + part.CloseTag;
    };
    if (reversed) {
        // Fix reverses only within a part, so the parts themselves must be turned round too: the
        // last one read is the leftmost one seen.
        std::for_each(_parts.rbegin(), _parts.rend(), add);
    } else {
        std::ranges::for_each(_parts, add);
    }
    return text;
}

const std::string& ArabicTaggedString::ConstructLtr() {
    // An empty result can't be told from one not built yet, so it is built again at each call.
    if (_constructedLtr.empty()) _constructedLtr = Construct(true);
    return _constructedLtr;
}

const std::string& ArabicTaggedString::ConstructRtl() {
    if (_constructedRtl.empty()) _constructedRtl = Construct(false);
    return _constructedRtl;
}

void ArabicTaggedString::ApplyAndSplitLtr() {
    SplitByTags(ConstructLtr());
}

void ArabicTaggedString::ApplyAndSplitRtl() {
    SplitByTags(ConstructRtl());
}

std::string ArabicTaggedString::Substring(int startIndex, int length, bool addTags) const {
    std::string text;
    // With "abc" and "def" as parts, Substring(2, 3) takes "c" from the first, leaving 2, then
    // "de" from the start of the second.
    int remaining = length;
    for (const ArabicTaggedStringPart& part : _parts) {
        if (remaining <= 0) break;
        if (!part.IsInInterval(startIndex, length)) continue;
        int inner = part.CalculateInnerStartIndex(startIndex);
        text += part.Substring(inner, remaining, addTags);
        remaining -= part.GetMaxSubstringCount(inner, remaining);
    }
    return text;
}

}  // namespace vellicor::presentation
