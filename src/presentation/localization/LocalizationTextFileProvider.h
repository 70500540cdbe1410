/*
 * Declares the two providers of texts from files and the checker that ties languages to fonts.
 * Both providers share the base, which picks a file, keeps its data and finds texts by key; they
 * differ in where the first language comes from and in which interface they offer. The main one
 * adds the font check and the list of actual codes through two hooks that the base calls while it
 * changes language. Before Initialize neither has chosen a language, and lookups fail.
 */
#pragma once

#include <optional>
#include <set>

#include "engine/Object.h"
#include "presentation/localization/IAdditionalLocalizationProvider.h"
#include "presentation/localization/ILocalizationFileProvider.h"
#include "presentation/localization/LocalizationTextFileProviderBase.h"

namespace vellicor::presentation {

// Declarations are enough, since this header holds these types by shared_ptr alone.
class CultureInfoConfig;
class ILanguageDetector;
class LocalizationTmpFiles;
class TmpFontsControllerSettings;

// Whether the settings fit together: a language is only of use when there are fonts for it.
class LocalizationSettingsChecker : public Object {
public:
    // Both settings are read on each question without a null check, so both have to be given.
    LocalizationSettingsChecker(std::shared_ptr<LocalizationTmpFiles> files,
                                std::shared_ptr<TmpFontsControllerSettings> fonts);

    bool HasFontForCode(const std::string& code) const;  // reports a code without one
    // Taken from the font files, not from the text files.
    std::vector<std::string> GetLangCodes() const;

private:
    std::shared_ptr<LocalizationTmpFiles> _files;
    std::shared_ptr<TmpFontsControllerSettings> _fonts;
};

// The texts that ship with the application, in the language that the device prefers.
class LocalizationTextFileProvider : public Object,
                                     public LocalizationTextFileProviderBase,
                                     public ILocalizationFileProvider {
public:
    LocalizationTextFileProvider(std::shared_ptr<ILanguageDetector> languageDetector,
                                 std::shared_ptr<ILocalizationFiles> localizationFiles,
                                 std::shared_ptr<CultureInfoConfig> cultureInfoConfig,
                                 std::shared_ptr<LocalizationSettingsChecker> settingsChecker);

    void Initialize() override;
    bool IsExist(const std::string& lanCode) const override;
    // False while no language is loaded.
    bool IsArabic() const override { return _actualLocalizationData && _actualLocalizationData->IsArabic; }
    // The code of the file in use, which can differ from the one that was asked for. It is empty
    // until a language has been set.
    std::string GetActualCode() const override { return _actualCode; }
    std::vector<LocalizationLanguage> GetActualLanguages() const override { return _actualLanguages; }
    std::vector<std::string> GetActualCodes() const override { return _actualCodes; }
    std::string GetDefaultCode() const override { return _defaultCode; }
    std::vector<LocalizationLanguage> GetDefaultLanguages() const override { return _defaultLanguages; }
    const std::unordered_map<std::string, std::string>& GetActualLocalization() const override;
    std::vector<std::string> GetLanguagesList() const override;
    std::vector<std::string> GetLanguagesListUnique() const override;
    std::vector<LocalizationLanguage> GetLanguages() const override;
    std::vector<LocalizationLanguage> GetLanguagesUnique() const override;
    // Whether the change worked is not passed on; callers read GetActualCode afterwards, as the
    // controller does.
    void SetActualLocalization(const std::string& code) override { TryUpdateLanguageCode(code); }
    bool UseHindu() const override { return _localizationFiles->UseHindu(); }
    bool UseHijriCalendar() const override { return _localizationFiles->UseHijriCalendar(); }
    std::string GetSeparator(SeparatorType type) const override;
    // On a miss the value comes back empty, whatever it held before.
    bool TryGetValue(const std::string& key, std::string& value) const override { return TryGetValueByKey(key, value); }
    std::string GetActualFileCode() const override { return _actualFileCode; }
    std::vector<std::string> GetAllFileCodes() const override;

protected:
    // The base calls this at the end of each switch, which keeps the list in step with the actual
    // code.
    void OnActualCodeSet(const ILocalizationFile& file) override { _actualCodes = file.LanguageCodes(); }
    // Asked before a language is taken. A refusal sends the base on to the next candidate, but the
    // default code at the end of ParseLanguageCodes is tried without this question.
    bool HasFontForCode(const std::string& code) override { return _settingsChecker->HasFontForCode(code); }

private:
    std::shared_ptr<ILanguageDetector> _languageDetector;
    // May be null, in which case GetSeparator gives an empty text.
    std::shared_ptr<CultureInfoConfig> _cultureInfoConfig;
    std::shared_ptr<LocalizationSettingsChecker> _settingsChecker;
    // All codes of the file in use, while _actualCode is the one that stands for it.
    std::vector<std::string> _actualCodes;
};

// Texts that a module brings along, in files of its own.
class AdditionalLocalizationTextFileProvider : public LocalizationTextFileProviderBase,
                                               public IAdditionalLocalizationProvider {
public:
    AdditionalLocalizationTextFileProvider(std::string type, std::string name,
                                           std::shared_ptr<ILocalizationFiles> files, int priority)
        : LocalizationTextFileProviderBase(std::move(files)),
          _type(std::move(type)),
          _name(std::move(name)),
          _priority(priority) {}

    // Should run before SetLanguageCode, since it finds the default that a failed change falls
    // back on.
    void Initialize(const std::string& actualCode);

    int ProviderPriority() const override { return _priority; }
    // Returns the type, that is the group, while the provider's own name comes from InternalName.
    // Mixing up the two constructor texts would file the provider under the wrong group.
    std::string ProviderName() const override { return _type; }
    std::string InternalName() const override { return _name; }
    bool HasAnyLanguageFile() override { return !Files().empty(); }
    // Ignores an empty code and the one already in use, so it is cheap to call again with the same
    // language.
    void SetLanguageCode(const std::string& languageCode) override { TryUpdateLanguageCode(languageCode); }
    bool HasLanguageCode(const std::string& languageCode) override;
    bool TryGetValue(const std::string& key, std::string& value) override { return TryGetValueByKey(key, value); }

private:
    std::string _type, _name;
    int _priority;
    // Unset means not read yet, which differs from an empty set, where the files were read and had
    // no codes.
    std::optional<std::set<std::string>> _languageCodes;
};

}  // namespace vellicor::presentation
