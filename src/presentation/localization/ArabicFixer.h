#pragma once

#include <string>
#include <string_view>

namespace vellicor::presentation {

class ILocalizationController;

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

enum class ArabicDigits {
    OfLanguage,  // as the current language's settings choose
    European,
    Indic,
};

// Returns a text of the current language as elements show it. It changes only while that is Arabic.
std::string FixIfArabic(const ILocalizationController& texts, const std::string& text,
                        ArabicDigits digits = ArabicDigits::OfLanguage);

}  // namespace vellicor::presentation
