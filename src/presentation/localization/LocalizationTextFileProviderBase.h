/*
 * Keeps a set of language files together with the code, languages and texts in force, and looks
 * texts up by key. The choice comes in through the Parse methods or TryUpdateLanguageCode;
 * subclasses share the chosen state through the protected fields and have two hooks to override.
 */
#pragma once

#include "presentation/localization/LocalizationData.h"
#include "presentation/localization/LocalizationFileSelector.h"

namespace vellicor::presentation {

// Chooses a language among the files of a set, by the languages or codes that are preferred, and owns its texts.
class LocalizationTextFileProviderBase {
public:
    // Only takes a share in the files: no language is chosen here, so the texts are still null and
    // _isInitialized is false.
    explicit LocalizationTextFileProviderBase(std::shared_ptr<ILocalizationFiles> localizationFiles)
        : _localizationFiles(std::move(localizationFiles)) {}
    virtual ~LocalizationTextFileProviderBase() = default;

    void ConfigureDefaultCode();
    // In order of preference; the default language when nothing fits.
    void ParseLanguages(const std::vector<LocalizationLanguage>& languages);
    void ParseLanguageCodes(const std::vector<std::string>& preferredCodes);
    void TryUpdateLanguageCode(const std::string& code);
    bool TryGetValueByKey(const std::string& key, std::string& value) const;

    static std::string FormatLangCode(const std::string& code, std::vector<std::string>& parts);

protected:
    // Does nothing by default; the file comes by reference, so an override copies what it needs
    // beyond the call.
    virtual void OnActualCodeSet(const ILocalizationFile& file) {}
    // Accepts any code unless a subclass narrows it.
    virtual bool HasFontForCode(const std::string& code) { return true; }

    std::vector<std::shared_ptr<ILocalizationTextFile>> Files() const;

    std::shared_ptr<ILocalizationFiles> _localizationFiles;
    std::string _actualCode, _defaultCode, _actualFileCode;
    std::vector<LocalizationLanguage> _actualLanguages, _defaultLanguages;
    std::shared_ptr<LocalizationData> _actualLocalizationData;
    bool _isInitialized = false;

private:
    bool TrySetLanguages(const std::vector<LocalizationLanguage>& languages);
    bool TrySetCode(const std::string& code);
    void SetActualLanguage(const ILocalizationFile& file, std::shared_ptr<LocalizationData> data);
    std::string FixCode(const std::string& code) const;
    std::string ParseLanguageCode(const std::string& code) const;
};

}  // namespace vellicor::presentation
