/*
 * Supplies texts from language files, both for the main provider and for those that modules add.
 * Initialize notes the default language first and then chooses the actual one: the main provider
 * from what the device prefers, the added one from a code handed to it. The choice itself and the
 * lookup of texts are in the shared base, which keeps the actual data and codes. The settings
 * checker has a say in the main provider's choice, as a language without a font is passed over.
 */
#include "presentation/localization/LocalizationTextFileProvider.h"

#include <algorithm>

#include "presentation/localization/CultureInfoConfig.h"
#include "presentation/localization/LanguageDetector.h"
#include "presentation/localization/LocalizationAnalytics.h"
#include "presentation/localization/LocalizationTextFiles.h"
#include "presentation/localization/TmpFontFile.h"

namespace vellicor::presentation {

namespace {

bool Contains(const std::vector<std::string>& list, const std::string& wanted) {
    return std::ranges::find(list, wanted) != list.end();
}

template <class T>
void Append(std::vector<T>& list, const std::vector<T>& more) {
    list.insert(list.end(), more.begin(), more.end());
}

}  // namespace

LocalizationSettingsChecker::LocalizationSettingsChecker(std::shared_ptr<LocalizationTmpFiles> files,
                                                         std::shared_ptr<TmpFontsControllerSettings> fonts)
    : _files(std::move(files)), _fonts(std::move(fonts)) {}

// The code has to stand in the Languages of some font exactly as given. The report goes out on
// each failed call, so asking twice for the same code reports twice.
bool LocalizationSettingsChecker::HasFontForCode(const std::string& code) const {
    if (std::ranges::any_of(_fonts->Fonts, [&](const auto& meta) { return Contains(meta->Languages, code); })) {
        return true;
    }
    LocalizationAnalytics::Ghe("TmpFontsControllerSettings", platform::HandledExceptionReason::invalid_value,
                               "LocalizationSettingsChecker",
                               "HasFontForCode " + code + " - false. Need to fix settings");
    return false;
}

// Codes that occur in several files are repeated in the result.
std::vector<std::string> LocalizationSettingsChecker::GetLangCodes() const {
    std::vector<std::string> codes;
    for (const auto& file : _files->Files()) Append(codes, file->LanguageCodes());
    return codes;
}

LocalizationTextFileProvider::LocalizationTextFileProvider(std::shared_ptr<ILanguageDetector> languageDetector,
                                                           std::shared_ptr<ILocalizationFiles> localizationFiles,
                                                           std::shared_ptr<CultureInfoConfig> cultureInfoConfig,
                                                           std::shared_ptr<LocalizationSettingsChecker> settingsChecker)
    : LocalizationTextFileProviderBase(std::move(localizationFiles)),
      _languageDetector(std::move(languageDetector)),
      _cultureInfoConfig(std::move(cultureInfoConfig)),
      _settingsChecker(std::move(settingsChecker)) {}

void LocalizationTextFileProvider::Initialize() {
    if (_isInitialized) return;
    _isInitialized = true;
    // Has to come before parsing, which falls back on the default languages if none of the
    // device's can be used.
    ConfigureDefaultCode();
    ParseLanguages(_languageDetector->GetLanguages());
}

// Accepts any code of any file, not just the first ones, and compares exactly, so case matters.
bool LocalizationTextFileProvider::IsExist(const std::string& lanCode) const {
    return Contains(GetLanguagesList(), lanCode);
}

const std::unordered_map<std::string, std::string>& LocalizationTextFileProvider::GetActualLocalization() const {
    // A reference is returned, so there must be a lasting empty map to refer to while no language
    // is loaded.
    static const std::unordered_map<std::string, std::string> none;
    return _actualLocalizationData ? _actualLocalizationData->LocalizationDictionary : none;
}

// Gives all codes of all files, whereas the unique list has one entry for each file. A file with
// the codes "pt" and "ptbr" adds two entries here and one there.
std::vector<std::string> LocalizationTextFileProvider::GetLanguagesList() const {
    std::vector<std::string> codes;
    for (const auto& file : Files()) Append(codes, file->LanguageCodes());
    return codes;
}

// Unique means one code for each file; two files with the same code would still give it twice.
std::vector<std::string> LocalizationTextFileProvider::GetLanguagesListUnique() const {
    std::vector<std::string> codes;
    for (const auto& file : Files()) codes.push_back(file->LanguageCode());
    return codes;
}

std::vector<LocalizationLanguage> LocalizationTextFileProvider::GetLanguages() const {
    std::vector<LocalizationLanguage> languages;
    for (const auto& file : Files()) Append(languages, file->Languages());
    return languages;
}

std::vector<LocalizationLanguage> LocalizationTextFileProvider::GetLanguagesUnique() const {
    std::vector<LocalizationLanguage> languages;
    for (const auto& file : Files()) {
        // A file without languages is left out, so positions here need not agree with those in
        // GetLanguagesListUnique.
        if (auto own = file->Languages(); !own.empty()) languages.push_back(own.front());
    }
    return languages;
}

std::vector<std::string> LocalizationTextFileProvider::GetAllFileCodes() const {
    std::vector<std::string> codes;
    for (const auto& file : Files()) codes.push_back(file->FileCode());
    return codes;
}

// Looks for a culture that lists the actual code and has a separator of this type. A culture that
// has the code but not the type does not end the search, so a later one can still supply it. The
// result is empty without a config or a match.
std::string LocalizationTextFileProvider::GetSeparator(SeparatorType type) const {
    if (!_cultureInfoConfig) return {};
    for (const CultureInfoData& culture : _cultureInfoConfig->CulturesInfo) {
        if (!Contains(culture.LanguageCodes, _actualCode)) continue;
        auto found = std::ranges::find(culture.Separators, type, &SeparatorInfo::Type);
        if (found != culture.Separators.end()) return found->Separator;
    }
    return {};
}

// Only the first call counts; later changes go through SetLanguageCode. The default is set up
// first, because it is the fallback when the given code cannot be used.
void AdditionalLocalizationTextFileProvider::Initialize(const std::string& actualCode) {
    if (_isInitialized) return;
    _isInitialized = true;
    ConfigureDefaultCode();
    ParseLanguageCodes({actualCode});
}

// Reads the codes of all files on the first call and answers from that set afterwards, so files
// that come later are not noticed.
bool AdditionalLocalizationTextFileProvider::HasLanguageCode(const std::string& languageCode) {
    if (!_languageCodes) {
        _languageCodes.emplace();
        for (const auto& file : Files()) {
            for (std::string& code : file->LanguageCodes()) _languageCodes->insert(std::move(code));
        }
    }
    return _languageCodes->contains(languageCode);
}

}  // namespace vellicor::presentation
