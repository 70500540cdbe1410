/*
 * Picks the text file that suits a device language and compares language codes with those of a
 * file. Each language of each file is tested against a row of rules from strict to loose, and the
 * first rule that holds decides the slot its file goes into. The preferred file is then the first
 * slot that is filled. The code comparisons are separate helpers for callers that have a code as
 * text instead of a language in parts.
 */
#include "presentation/localization/LocalizationFileSelector.h"

#include <algorithm>

#include "core/extensions/SplitText.h"
#include "core/extensions/TextExtensions.h"

namespace vellicor::presentation {

namespace {

using Matches = bool (*)(const LocalizationLanguage& file, const LocalizationLanguage& device);
// The position of a rule here is the index of its slot in Candidates, so a rule added here needs a
// larger array there, and the strict ones have to stay in front. For a device with "pt" and "br",
// a file language "pt" with "br" lands in slot 0, plain "pt" in slot 3 and "pt" with "pt" in slot
// 4.
constexpr Matches Levels[] = {
    [](const auto& file, const auto& device) { return file == device; },
    [](const auto& file, const auto& device) { return file.IsMatchCodeAndScript(device); },
    [](const auto& file, const auto& device) { return file.IsMatchCodeAndCountry(device); },
    [](const auto& file, const auto& device) { return file.IsMatchOnlyOneCode(device); },
    [](const auto& file, const auto& device) { return file.IsMatchCode(device); },
};

}  // namespace

LocalizationFileSelector::Candidates LocalizationFileSelector::SelectPreferredFiles(LocalizationLanguage deviceLanguage,
                                                                                    const Files& files) {
    // Works on the copy taken by value. Only the device side is put in lower case, so the
    // languages of the files have to be in lower case already.
    deviceLanguage.FixValues();
    Candidates candidates;
    for (const auto& file : files) {
        for (const LocalizationLanguage& language : file->Languages()) {
            // Stops at the strictest rule that holds, so one language fills one slot at most. A
            // file with several languages can still appear in several slots.
            auto level =
                std::ranges::find_if(Levels, [&](Matches matches) { return matches(language, deviceLanguage); });
            if (level != std::end(Levels)) candidates[static_cast<size_t>(level - Levels)] = file;
        }
    }
    return candidates;
}

std::shared_ptr<ILocalizationTextFile> LocalizationFileSelector::SelectPreferredFile(
    const LocalizationLanguage& deviceLanguage, const Files& files) {
    Candidates candidates = SelectPreferredFiles(deviceLanguage, files);
    // Slots without a match stay null and are skipped; if all are null, the caller gets null.
    auto best = std::ranges::find_if(candidates, [](const auto& file) { return file != nullptr; });
    return best == candidates.end() ? nullptr : *best;
}

bool LocalizationFileExtensions::EqualsCode(const ILocalizationFile& file, const std::string& code) {
    return EqualsCode(file.LanguageCodes(), code);
}

// Trims the codes of the file but changes no case, and takes the wanted code exactly as given.
bool LocalizationFileExtensions::EqualsCode(const std::vector<std::string>& fileCodes, const std::string& code) {
    return std::ranges::any_of(fileCodes, [&](const std::string& own) { return Trim(own) == code; });
}

// The file codes are lowered and the wanted code is not, so it has to come in lower case: "PT,
// PTBR" matches "ptbr" but not "PTBR".
bool LocalizationFileExtensions::EqualsCode(const std::string& fileCode, const std::string& code) {
    return EqualsCode(SplitText(ToLowerInvariant(fileCode), ","), code);
}

bool LocalizationFileExtensions::EqualsStartOfCode(const ILocalizationFile& file, const std::string& code) {
    return EqualsStartOfCode(file.LanguageCode(), code);
}

// The wanted code has to be the beginning of the file's code, not the other way round: "pt" finds
// "ptbr", but "ptbr" does not find "pt".
bool LocalizationFileExtensions::EqualsStartOfCode(const std::string& fileCode, const std::string& code) {
    std::vector<std::string> codes = SplitText(ToLowerInvariant(fileCode), ",");
    return std::ranges::any_of(codes, [&](const std::string& own) { return Trim(own).starts_with(code); });
}

}  // namespace vellicor::presentation
