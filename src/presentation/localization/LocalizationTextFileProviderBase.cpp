/*
 * Chooses the language file to use and looks up texts in its data. There are two ways in:
 * languages in parts go through the file selector, and codes as text are first turned into the
 * main code of a file. Both end in SetActualLanguage, which replaces the data and the codes
 * together. If no candidate and no default can be loaded, the previous language stays in place.
 */
#include "presentation/localization/LocalizationTextFileProviderBase.h"

#include <algorithm>

#include "presentation/localization/LanguageCodes.h"

namespace vellicor::presentation {

std::vector<std::shared_ptr<ILocalizationTextFile>> LocalizationTextFileProviderBase::Files() const {
    // Without files the list is empty, so the loops over it simply find nothing.
    if (!_localizationFiles) return {};
    return _localizationFiles->Files();
}

// The first file marked as default wins. If there is none, the default code and languages stay as
// they were.
void LocalizationTextFileProviderBase::ConfigureDefaultCode() {
    for (const auto& file : Files()) {
        if (!file->IsDefault()) continue;
        _defaultCode = file->LanguageCode();
        _defaultLanguages = file->Languages();
        return;
    }
}

void LocalizationTextFileProviderBase::ParseLanguages(const std::vector<LocalizationLanguage>& languages) {
    if (!TrySetLanguages(languages)) TrySetLanguages(_defaultLanguages);
}

// The order of the languages is the order of preference. One whose file is missing, has no font or
// yields no data is skipped, and nothing is changed until a file has given its data.
bool LocalizationTextFileProviderBase::TrySetLanguages(const std::vector<LocalizationLanguage>& languages) {
    auto files = Files();
    for (const LocalizationLanguage& language : languages) {
        auto file = LocalizationFileSelector::SelectPreferredFile(language, files);
        if (!file || !HasFontForCode(file->LanguageCodes().front())) continue;
        if (auto data = file->CreateData()) {
            SetActualLanguage(*file, std::move(data));
            return true;
        }
    }
    return false;
}

// Each code is turned into a file's main code before the font check, so the fonts have to list
// that code and not the variant that was asked for.
void LocalizationTextFileProviderBase::ParseLanguageCodes(const std::vector<std::string>& preferredCodes) {
    for (const std::string& preferred : preferredCodes) {
        std::string code = FixCode(preferred);
        if (HasFontForCode(code) && TrySetCode(code)) return;
    }
    TrySetCode(_defaultCode);
}

void LocalizationTextFileProviderBase::TryUpdateLanguageCode(const std::string& code) {
    if (code.empty() || code == _actualCode) return;
    // Has to happen before the new file is loaded, or it would unload that one too.
    for (const auto& file : Files()) file->UnloadFiles();
    ParseLanguageCodes({code});
}

bool LocalizationTextFileProviderBase::TryGetValueByKey(const std::string& key, std::string& value) const {
    // Cleared first, so that a miss never leaves an old text with the caller.
    value.clear();
    if (!_actualLocalizationData) return false;
    const auto& texts = _actualLocalizationData->LocalizationDictionary;
    auto found = texts.find(key);
    if (found == texts.end()) return false;
    value = found->second;
    return true;
}

// Needs an exact match with one of the file's codes. If that file gives no data, a later file with
// the same code still gets its chance.
bool LocalizationTextFileProviderBase::TrySetCode(const std::string& code) {
    for (const auto& file : Files()) {
        std::vector<std::string> codes = file->LanguageCodes();
        if (std::ranges::find(codes, code) == codes.end()) continue;
        if (auto data = file->CreateData()) {
            SetActualLanguage(*file, std::move(data));
            return true;
        }
    }
    return false;
}

void LocalizationTextFileProviderBase::SetActualLanguage(const ILocalizationFile& file,
                                                         std::shared_ptr<LocalizationData> data) {
    _actualLocalizationData = std::move(data);
    _actualLanguages = file.Languages();
    _actualCode = file.LanguageCode();
    _actualFileCode = file.FileCode();
    // Called last, so that an override finds the new data and codes already in place.
    OnActualCodeSet(file);
}

std::string LocalizationTextFileProviderBase::FormatLangCode(const std::string& code, std::vector<std::string>& parts) {
    return LanguageCodes::Format(code, parts);
}

// Tries the whole formatted code first and then only its first part, so a variant without a file
// can still reach the plain language. The result is empty if neither fits.
std::string LocalizationTextFileProviderBase::FixCode(const std::string& code) const {
    std::vector<std::string> parts;
    std::string fixed = ParseLanguageCode(FormatLangCode(code, parts));
    return fixed.empty() ? ParseLanguageCode(parts.front()) : fixed;
}

// The main code of the file that serves a code, or else of one whose code begins with it; empty without one.
std::string LocalizationTextFileProviderBase::ParseLanguageCode(const std::string& code) const {
    auto files = Files();
    for (const auto& file : files) {
        if (LocalizationFileExtensions::EqualsCode(*file, code)) return file->LanguageCode();
    }
    // Starts only after no file had the exact code. With "ptbr" listed before "pt", the code "pt"
    // therefore still gives "pt"; in a single pass "ptbr" would win.
    for (const auto& file : files) {
        if (LocalizationFileExtensions::EqualsStartOfCode(*file, code)) return file->LanguageCode();
    }
    return {};
}

}  // namespace vellicor::presentation
