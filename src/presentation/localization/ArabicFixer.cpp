/*
 * Turns Arabic text from reading order into joined letters and, when asked, into the order in
 * which it is seen. Each line is decoded to code points, loses its diacritics or changes its
 * digits as the flags say, then passes through FriBidi in FixLine and is encoded again. The
 * overload that keeps tags hands the text to ArabicTaggedString, which comes back to the plain
 * overload for each piece.
 */
#include "presentation/localization/ArabicFixer.h"

#include <fmt/format.h>
#include <fribidi.h>

#include <algorithm>

#include "core/extensions/SplitText.h"
#include "engine/text/Utf8.h"
#include "presentation/localization/ArabicTaggedString.h"
#include "presentation/localization/ILocalizationController.h"

namespace vellicor::presentation {

namespace {

constexpr char32_t ArabicIndicZero = 0x660;
constexpr char32_t LigatureFiller = FRIBIDI_CHAR_FILL;  // in place of the second letter of a ligature

bool IsTashkeel(char32_t code) {
    return (code >= 0x64B && code <= 0x65F) || (code >= 0x610 && code <= 0x61A) || code == 0x670;
}

// Numbers with their signs run from the left, whatever stands beside them; sentence marks go with the Arabic words.
void GiveDirections(const std::u32string& text, std::vector<FriBidiCharType>& types) {
    // A leading minus would resolve as a neutral in a right-to-left paragraph, so "-5" would be
    // seen as "5-". As strong left-to-right characters, sign and digits form one run.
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
    // Digits alone don't count as right-to-left, so a line of numbers leaves here unchanged.
    if (!HasArabic(types)) return;

    // Without reordering each character stays at level 1, and joining sees the line as a single
    // right-to-left run.
    std::vector<FriBidiLevel> levels(text.size(), 1);
    if (needReverse) {
        GiveDirections(text, types);
        std::vector<FriBidiBracketType> brackets(text.size());
        fribidi_get_bracket_types(codes, length, types.data(), brackets.data());
        FriBidiParType direction = FRIBIDI_PAR_RTL;
        // FriBidi returns zero here when it fails, most likely for want of memory.
        if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), length, &direction, levels.data())) {
            throw std::bad_alloc();
        }
    }
    std::vector<FriBidiArabicProp> joining(text.size());
    fribidi_get_joining_types(codes, length, joining.data());
    fribidi_join_arabic(types.data(), length, levels.data(), joining.data());
    // Brackets are mirrored only together with reordering, since they must face the other way once
    // their places are swapped.
    FriBidiFlags flags = FRIBIDI_FLAGS_ARABIC | (needReverse ? FRIBIDI_FLAG_SHAPE_MIRRORING : 0);
    fribidi_shape(flags, levels.data(), length, joining.data(), codes);
    if (needReverse) {
        if (!fribidi_reorder_line(FRIBIDI_FLAG_REORDER_NSM, types.data(), length, 0, FRIBIDI_PAR_RTL, levels.data(),
                                  codes, nullptr))
            throw std::bad_alloc();
    }
    // The fillers may go only now: types and levels are indexed by the old length until the line
    // is reordered.
    std::erase(text, LigatureFiller);
}

}  // namespace

std::string ArabicFixer::Fix(std::string_view str, bool showTashkeel, bool useHinduNumbers, bool needReverse) {
    std::vector<std::string> lines = SplitLines(str);
    for (std::string& line : lines) {
        std::u32string text = DecodeUtf8(line);
        if (!showTashkeel) std::erase_if(text, IsTashkeel);
        if (useHinduNumbers) {
            for (char32_t& code : text) {
                // For example '7', 0x37, becomes 0x667.
                if (code >= U'0' && code <= U'9') code += ArabicIndicZero - U'0';
            }
        }
        if (!text.empty()) FixLine(text, needReverse);
        line = EncodeUtf8(text);
    }
    return fmt::format("{}", fmt::join(lines, "\n"));
}

std::string ArabicFixer::Fix(std::string_view str, bool showTashkeel, bool useHinduNumbers, bool needReverse,
                             bool preserveTags) {
    if (!preserveTags) return Fix(str, showTashkeel, useHinduNumbers, needReverse);
    // No list of tags is passed, so any piece from '<' to '>' counts as one.
    ArabicTaggedString tagged(str);
    return needReverse ? tagged.ConstructLtr() : tagged.ConstructRtl();
}

std::string FixIfArabic(const ILocalizationController& texts, const std::string& text, ArabicDigits digits) {
    if (!texts.IsArabic()) return text;
    // European ends up as false here, whatever the language's settings say.
    const bool useHindu = digits == ArabicDigits::OfLanguage ? texts.UseHindu() : digits == ArabicDigits::Indic;
    return ArabicFixer::Fix(text, false, useHindu);
}

}  // namespace vellicor::presentation
