/*
 * Relates what a node shows to the game's shipped texts. An index from English words to text keys
 * is built at the first question and shared through the app. ShowsTranslationOf goes from English
 * words to keys and compares their present translations with the node; IsLeftInEnglish looks up
 * the node's own words and checks that no translation reads the same.
 */
#include "tests/touring/Translation.h"

#include <algorithm>
#include <map>
#include <vector>

#include "engine/assets/Assets.h"
#include "presentation/InstallPresentation.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/LocalizationTextFileProvider.h"
#include "presentation/localization/LocalizationTextFiles.h"
#include "presentation/localization/LocalizedTmpTextField.h"
#include "tests/support/Player.h"

namespace vellicor::tests {

namespace {

using presentation::ArabicFixer;
using presentation::LocalizationControllerBase;

// A multimap, because several keys may have the same English text and each may be translated
// differently.
struct EnglishTexts {
    std::multimap<std::string, std::string> KeysByText;
};

const std::multimap<std::string, std::string>& KeysByEnglishText(const LocalizationControllerBase& texts) {
    auto& keys = App().Shared<EnglishTexts>().KeysByText;
    // An empty index counts as not yet built.
    if (!keys.empty()) return keys;
    auto files = App().GetAssets().Get<presentation::LocalizationTmpFiles>(presentation::ShippedSettings::Languages);
    presentation::AdditionalLocalizationTextFileProvider english("tour", "tour", files, 0);
    english.Initialize("en");
    // Goes through the keys of the language being played and looks up each in English. A key
    // without an English text is left out.
    for (const auto& [key, translated] : texts.Provider()->GetActualLocalization()) {
        if (std::string text; english.TryGetValue(key, text)) keys.emplace(text, key);
    }
    return keys;
}

}  // namespace

std::string TextKeyOf(const Node& node) {
    if (const auto* field = node.Get<presentation::LocalizedTmpTextFieldV2>()) return field->Key();
    return {};
}

bool ShowsTranslationOf(const Node& node, const std::string& english) {
    const LocalizationControllerBase* texts = LocalizationControllerBase::Instance();
    const std::string shown = Player::ReadableText(node);
    if (shown.empty() || !texts) return false;
    auto [first, last] = KeysByEnglishText(*texts).equal_range(english);
    return std::any_of(first, last, [&](const auto& entry) {
        const std::string text = texts->GetValueByKey(entry.second);
        // The key also counts, for a field whose shown words differ from the plain text of its
        // key.
        if (shown == text || TextKeyOf(node) == entry.second) return true;
        // Arabic is shown in a reshaped form that differs from the stored text, so both forms that
        // the fixer may have given it are compared.
        return texts->IsArabic() && (shown == ArabicFixer::Fix(text, false, texts->UseHindu(), true) ||
                                     shown == ArabicFixer::Fix(text, false, false, false));
    });
}

bool IsLeftInEnglish(const Node& node) {
    const LocalizationControllerBase* texts = LocalizationControllerBase::Instance();
    if (!texts || texts->GetActual() == "en") return false;
    const std::string shown = Player::ReadableText(node);
    auto [first, last] = KeysByEnglishText(*texts).equal_range(shown);
    // Words that are no shipped English text pass, and so do those that read the same in both
    // languages.
    return first != last && std::none_of(first, last, [&](const auto& entry) {
        return texts->GetValueByKey(entry.second) == shown;
    });
}

}  // namespace vellicor::tests
