/*
 * Puts wrapped reversed text into reading order by breaking it from the right and joining the
 * pieces with explicit newlines. Both line fixers set the text on the element itself to have it
 * laid out, ask HasSeveralLines whether it wraps, and let BreakFromTheRight choose ranges of
 * laid-out characters. FixArabicLines cuts those ranges from the source string with SourceOf,
 * while FixArabicLinesTagged takes them from an ArabicTaggedString. The element therefore holds
 * trial text until the last SetText.
 */
#include "presentation/localization/TextFieldExt.h"

#include <fmt/format.h>

#include <algorithm>

#include "core/extensions/SplitText.h"
#include "engine/text/Text.h"
#include "presentation/localization/ArabicTaggedString.h"

namespace vellicor::presentation {

namespace {

std::string JoinLines(const std::vector<std::string>& lines) {
    return fmt::format("{}", fmt::join(lines, "\n"));
}

// Shows everything while a text is measured.
class PlainOverflow {
public:
    explicit PlainOverflow(Text* text) : _text(text), _overflow(text->Overflow()) {
        text->SetOverflow(TextOverflow::Overflow);
    }
    // Runs on every way out of the measuring function, after the final text is set, so the element
    // gets its own overflow mode back.
    ~PlainOverflow() { _text->SetOverflow(_overflow); }

private:
    Text* _text;
    TextOverflow _overflow;
};

bool HasSeveralLines(const Text& text) {
    const std::vector<TextLine>& lines = text.Layout().Lines;
    return lines.size() > 1 && std::abs(lines.front().Height - text.PreferredHeight()) > 0.01f;
}

struct CharacterRange {
    int First = 0, Count = 0;
};

// Fills lines from the right, and returns them in the order of reading.
struct LinesFromTheRight {
    std::vector<CharacterRange> Lines;
    bool BreaksWords = false;

    LinesFromTheRight(const TextLayout& layout, float room) {
        const auto at = [&](int index) -> const TextCharacter& {
            return layout.Characters[static_cast<size_t>(index)];
        };
        // With characters of width 1 and a room of 3, "ab cd" gives {3, 2} for "cd", then skips
        // the space and gives {0, 2} for "ab". Each line takes at least one character, so the loop
        // ends even when a character is wider than the room.
        for (int end = static_cast<int>(layout.Characters.size()); end > 0;) {
            int first = end - 1, afterSpace = 0;
            for (float width = at(first).Bounds.width; first > 0 && at(first - 1).Code != U'\n'; --first) {
                // Noted before the width test, so a word that just fits stays whole even if the
                // space before it doesn't. Zero can mean that no space was met, as first is above
                // 0 here.
                if (at(first - 1).Code == U' ') afterSpace = first;
                width += at(first - 1).Bounds.width;
                if (width <= room) continue;
                if (afterSpace == 0) BreaksWords = true;
                if (afterSpace > 0) first = afterSpace;
                break;
            }
            Lines.push_back({first, end - first});
            const bool endsAtGap = first > 0 && (at(first - 1).Code == U' ' || at(first - 1).Code == U'\n');
            end = endsAtGap ? first - 1 : first;
        }
    }
};

// A reversed text begins at its right end, but its element fills lines from the left, which leaves the short line for
// the first words. This breaks it from the right, into lines that are as even as the element makes those of others.
std::vector<CharacterRange> BreakFromTheRight(const Text& text) {
    constexpr float Rounding = 0.01f, RoomForKerning = 0.5f;
    const TextLayout& layout = text.Layout();
    float room = text.GetRectangle()->Size().x - text.Margins().x - text.Margins().z - RoomForKerning;
    for (const TextLine& line : layout.Lines) room = std::max(room, line.Width + Rounding);
    const LinesFromTheRight full(layout, room);
    if (full.BreaksWords) return full.Lines;
    float low = 0, high = room;
    // High stays a width that keeps the line count without breaking words; low is 0 or a width
    // that fails. If the limit is near 67, with a room of 100 and a font size of 16, high goes
    // 100, 75, 68.75 and the search stops at a gap of 3.125.
    while (high - low > layout.FontSize / 4) {
        const float middle = (low + high) / 2;
        const LinesFromTheRight tried(layout, middle);
        (!tried.BreaksWords && tried.Lines.size() == full.Lines.size() ? high : low) = middle;
    }
    // With a little more room, the first line is rather the longer one.
    return LinesFromTheRight(layout, std::min(room, high + layout.FontSize)).Lines;
}

// Returns the characters together with the tags before and after them.
std::string SourceOf(CharacterRange range, const TextLayout& layout, const std::string& source) {
    const auto first = layout.Characters.begin() + range.First, end = first + range.Count;
    // The cut runs from the end of the previous character's source to the start of the next one's,
    // which takes in the tags between. If a tag of three characters opens the source, the range
    // {0, 2} is cut from 0, not from 3.
    const int from = range.First == 0 ? 0 : first[-1].SourceStart + first[-1].SourceLength;
    const int to = end == layout.Characters.end() ? static_cast<int>(source.size()) : end->SourceStart;
    return source.substr(static_cast<size_t>(from), static_cast<size_t>(to - from));
}

}  // namespace

bool TextFieldExt::FixArabicLines(Text* textElement, bool isFixArabic, const std::string& text) {
    if (!isFixArabic || !textElement || (text.empty() && textElement->GetText().empty())) return false;
    std::string before = textElement->GetText();
    std::string source = text.empty() ? before : text;
    PlainOverflow measuring(textElement);
    std::vector<std::string> paragraphs = SplitLines(source);
    // Stays true only for a single paragraph that fits on one line; the result then depends on
    // whether the source differs from what the element held.
    bool isKept = paragraphs.size() == 1;
    for (std::string& paragraph : paragraphs) {
        textElement->SetText(paragraph);
        if (!HasSeveralLines(*textElement)) continue;
        isKept = false;
        std::vector<std::string> lines;
        for (CharacterRange line : BreakFromTheRight(*textElement)) {
            lines.push_back(SourceOf(line, textElement->Layout(), paragraph));
        }
        paragraph = JoinLines(lines);
    }
    textElement->SetText(JoinLines(paragraphs));
    // What was broken for a narrower element is whole again.
    return !isKept || source != before;
}

bool TextFieldExt::FixArabicLinesTagged(Text* textElement, ArabicTaggedString* taggedString) {
    if (!textElement) return false;
    ArabicTaggedString own(taggedString ? std::string() : textElement->GetText());
    if (!taggedString) own.ApplyAndSplitLtr();
    ArabicTaggedString& tagged = taggedString ? *taggedString : own;
    std::string before = textElement->GetText();
    PlainOverflow measuring(textElement);
    textElement->SetText(tagged.ConstructLtr());
    if (!HasSeveralLines(*textElement)) {
        // Measuring replaced the text, so one that doesn't wrap has to be put back.
        textElement->SetText(before);
        return false;
    }
    std::vector<std::string> lines;
    for (CharacterRange line : BreakFromTheRight(*textElement)) {
        lines.push_back(tagged.Substring(line.First, line.Count, true));
    }
    textElement->SetText(JoinLines(lines));
    return true;
}

HorizontalAlignment ArabicTmpTextHelper::InvertHorizontalTextAlignment(HorizontalAlignment alignment) {
    if (alignment == HorizontalAlignment::Left) return HorizontalAlignment::Right;
    if (alignment == HorizontalAlignment::Right) return HorizontalAlignment::Left;
    // Other alignments come back unchanged, so inverting twice gives the first value again.
    return alignment;
}

}  // namespace vellicor::presentation
