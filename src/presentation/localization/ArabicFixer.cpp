#include "presentation/localization/ArabicFixer.h"

#include <fmt/format.h>
#include <fribidi.h>

#include <algorithm>

#include "core/extensions/SplitText.h"
#include "engine/text/Text.h"
#include "engine/text/Utf8.h"

namespace vellicor::presentation {

namespace {

constexpr char32_t ArabicIndicZero = 0x660;
constexpr char32_t LigatureFiller = FRIBIDI_CHAR_FILL;  // in place of the second letter of a ligature

bool IsTashkeel(char32_t code) {
    return (code >= 0x64B && code <= 0x65F) || (code >= 0x610 && code <= 0x61A) || code == 0x670;
}

// Numbers with their signs run from the left, whatever stands beside them; sentence marks go with the Arabic words.
void GiveDirections(const std::u32string& text, std::vector<FriBidiCharType>& types) {
    for (size_t i = 0; i < text.size(); ++i) {
        FriBidiCharType type = types[i];
        bool isDigit = type == FRIBIDI_TYPE_EN || type == FRIBIDI_TYPE_AN;
        bool isSign = type == FRIBIDI_TYPE_ES || type == FRIBIDI_TYPE_ET || text[i] == U'×';
        if (isDigit || isSign) types[i] = FRIBIDI_TYPE_LTR;
    }
}

bool HasArabic(const std::vector<FriBidiCharType>& types) {
    return std::ranges::any_of(types, [](FriBidiCharType type) { return FRIBIDI_IS_RTL(type); });
}

void FixLine(std::u32string& text, bool needReverse) {
    auto length = static_cast<FriBidiStrIndex>(text.size());
    auto* codes = reinterpret_cast<FriBidiChar*>(text.data());
    static_assert(sizeof(FriBidiChar) == sizeof(char32_t));
    std::vector<FriBidiCharType> types(text.size());
    fribidi_get_bidi_types(codes, length, types.data());
    if (!HasArabic(types)) return;

    std::vector<FriBidiLevel> levels(text.size(), 1);
    if (needReverse) {
        GiveDirections(text, types);
        std::vector<FriBidiBracketType> brackets(text.size());
        fribidi_get_bracket_types(codes, length, types.data(), brackets.data());
        FriBidiParType direction = FRIBIDI_PAR_RTL;
        if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), length, &direction, levels.data())) {
            throw std::bad_alloc();
        }
    }
    std::vector<FriBidiArabicProp> joining(text.size());
    fribidi_get_joining_types(codes, length, joining.data());
    fribidi_join_arabic(types.data(), length, levels.data(), joining.data());
    FriBidiFlags flags = FRIBIDI_FLAGS_ARABIC | (needReverse ? FRIBIDI_FLAG_SHAPE_MIRRORING : 0);
    fribidi_shape(flags, levels.data(), length, joining.data(), codes);
    if (needReverse) {
        if (!fribidi_reorder_line(FRIBIDI_FLAG_REORDER_NSM, types.data(), length, 0, FRIBIDI_PAR_RTL, levels.data(),
                                  codes, nullptr))
            throw std::bad_alloc();
    }
    std::erase(text, LigatureFiller);
}

std::string JoinLines(const std::vector<std::string>& lines) {
    return fmt::format("{}", fmt::join(lines, "\n"));
}

std::vector<std::string> SplitLines(std::string_view text) {
    std::vector<std::string> lines = SplitText(text, "\n");
    for (size_t i = 0; i + 1 < lines.size(); ++i) {
        if (lines[i].ends_with('\r')) lines[i].pop_back();
    }
    return lines;
}

// Shows everything while a text is measured.
class PlainOverflow {
public:
    explicit PlainOverflow(Text* text) : _text(text), _overflow(text->Overflow()) {
        text->SetOverflow(TextOverflow::Overflow);
    }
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
        for (int end = static_cast<int>(layout.Characters.size()); end > 0;) {
            int first = end - 1, afterSpace = 0;
            for (float width = at(first).Bounds.width; first > 0 && at(first - 1).Code != U'\n'; --first) {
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
    const int from = range.First == 0 ? 0 : first[-1].SourceStart + first[-1].SourceLength;
    const int to = end == layout.Characters.end() ? static_cast<int>(source.size()) : end->SourceStart;
    return source.substr(static_cast<size_t>(from), static_cast<size_t>(to - from));
}

}  // namespace

std::string ArabicFixer::Fix(std::string_view str, bool showTashkeel, bool useHinduNumbers, bool needReverse) {
    std::vector<std::string> lines = SplitLines(str);
    for (std::string& line : lines) {
        std::u32string text = DecodeUtf8(line);
        if (!showTashkeel) std::erase_if(text, IsTashkeel);
        if (useHinduNumbers) {
            for (char32_t& code : text) {
                if (code >= U'0' && code <= U'9') code += ArabicIndicZero - U'0';
            }
        }
        if (!text.empty()) FixLine(text, needReverse);
        line = EncodeUtf8(text);
    }
    return JoinLines(lines);
}

std::string ArabicFixer::Fix(std::string_view str, bool showTashkeel, bool useHinduNumbers, bool needReverse,
                             bool preserveTags) {
    if (!preserveTags) return Fix(str, showTashkeel, useHinduNumbers, needReverse);
    ArabicTaggedString tagged(str);
    return needReverse ? tagged.ConstructLtr() : tagged.ConstructRtl();
}

int ArabicTaggedStringPart::CalculateInnerStartIndex(int index) const {
    return std::max(0, index - StartIndex);
}

int ArabicTaggedStringPart::GetMaxSubstringCount(int index, int length) const {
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
        if (!isTag && !isLast && text[i + 1] != U'<') continue;
        int length = static_cast<int>(collected.size());
        ArabicTaggedStringPart part;
        part.IsTag = isTag;
        part.IsCloseTag = isTag && collected[1] == U'/';
        part.StartIndex = position;
        part.EndIndex = isTag ? position : position + length - 1;
        part.Value = std::exchange(collected, {});
        parts.push_back(std::move(part));
        if (!isTag) position += length;
    }
    // Each text takes the tags that open right before it and close right after it.
    for (size_t i = 0; i < parts.size(); ++i) {
        if (parts[i].IsTag) continue;
        for (size_t j = i; j-- > 0 && parts[j].IsTag && !parts[j].IsCloseTag;) {
            parts[i].OpenTag.insert(0, EncodeUtf8(parts[j].Value));
        }
        for (size_t j = i + 1; j < parts.size() && parts[j].IsCloseTag; ++j) {
            parts[i].CloseTag += EncodeUtf8(parts[j].Value);
        }
    }
    std::erase_if(parts, [](const ArabicTaggedStringPart& part) { return part.IsTag; });
    _parts = std::move(parts);
}

std::string ArabicTaggedString::Construct(bool reversed) const {
    std::string text;
    auto add = [&](const ArabicTaggedStringPart& part) {
        text += part.OpenTag + ArabicFixer::Fix(EncodeUtf8(part.Value), false, false, reversed) + part.CloseTag;
    };
    if (reversed) {
        std::for_each(_parts.rbegin(), _parts.rend(), add);
    } else {
        std::ranges::for_each(_parts, add);
    }
    return text;
}

const std::string& ArabicTaggedString::ConstructLtr() {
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

bool TextFieldExt::FixArabicLines(Text* textElement, bool isFixArabic, const std::string& text) {
    if (!isFixArabic || !textElement || (text.empty() && textElement->GetText().empty())) return false;
    std::string before = textElement->GetText();
    std::string source = text.empty() ? before : text;
    PlainOverflow measuring(textElement);
    std::vector<std::string> paragraphs = SplitLines(source);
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
    return alignment;
}

}  // namespace vellicor::presentation
