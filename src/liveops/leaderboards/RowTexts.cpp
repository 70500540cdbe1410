/*
 * Fits row texts to their labels, in font and in width. GetTrunkedName passes the label's own
 * width to GetTrunkedUsername and shapes Arabic only after the cut. The label itself measures the
 * text, so its font must be set before a name is cut for it.
 */
#include "liveops/leaderboards/RowTexts.h"

#include <algorithm>

#include "engine/Rectangle.h"
#include "engine/text/Utf8.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/TmpFontsControllerBase.h"

namespace vellicor::leaderboards {

void ApplyRowFont(Text& label, presentation::ProjectFontStyle style, std::shared_ptr<Font> font) {
    const auto ofLanguage = Ref(presentation::TmpFontsControllerBase::Instance())->GetFont(style);
    // Without a font for the style, the label stays as it was, even if the caller passed a font.
    if (!ofLanguage) return;
    label.SetFont(font ? font : ofLanguage->Asset());
    label.SetFontSize(static_cast<float>(ofLanguage->FontSize()));
    label.SetCharacterSpacing(ofLanguage->CharSpace());
    label.SetLineSpacing(ofLanguage->LineSpace());
}

std::string GetTrunkedUsername(std::string_view text, std::string_view postfix, float maxWidth, const Text& label) {
    // No row is wide enough for more, so a huge name from a server is never measured as a whole.
    constexpr size_t MostNameCharacters = 200;
    std::u32string characters;
    while (!text.empty() && characters.size() < MostNameCharacters) characters += TakeCharacter(text);
    const auto start = [&](size_t count) { return EncodeUtf8(std::u32string_view(characters).substr(0, count)); };
    const auto widthOf = [&](const std::string& part) { return part.empty() ? 0 : label.PreferredSizeOf(part).x; };
    // The rest of the text is empty only if every character was taken, so a name beyond the limit
    // is cut even when its start would fit.
    if (text.empty() && widthOf(start(characters.size())) <= maxWidth) return start(characters.size());

    size_t fitting = 0, tooMany = characters.size();
    // Halves the gap between a count that fits and one that doesn't. If 6 of 10 characters fit
    // with the postfix, it tries 5, 7 and 6. If none fits, the postfix is returned alone.
    while (tooMany - fitting > 1) {
        const size_t count = (fitting + tooMany) / 2;
        (widthOf(start(count).append(postfix)) < maxWidth ? fitting : tooMany) = count;
    }
    return start(fitting).append(postfix);
}

std::string GetTrunkedName(std::string_view name, const Text& label) {
    const std::string cut = GetTrunkedUsername(name, "...", label.GetRectangle()->Size().x, label);
    const bool isArabic = std::ranges::any_of(DecodeUtf8(cut), [](char32_t c) { return c >= 0x600 && c <= 0x6FF; });
    return isArabic ? presentation::ArabicFixer::Fix(cut, false, false) : cut;
}

}  // namespace vellicor::leaderboards
