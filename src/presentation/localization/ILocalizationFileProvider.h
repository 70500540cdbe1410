#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "presentation/localization/LocalizationLanguage.h"

namespace vellicor::presentation {

enum class SeparatorType : int32_t { NumberGroupSeparator = 0, NumberDecimalSeparator = 1 };

// The texts that ship with the application: it chooses the language and owns its texts.
class ILocalizationFileProvider {
public:
    virtual ~ILocalizationFileProvider() = default;

    virtual void Initialize() = 0;
    virtual bool IsExist(const std::string& lanCode) const = 0;
    virtual bool IsArabic() const = 0;
    virtual std::string GetActualCode() const = 0;
    virtual std::vector<LocalizationLanguage> GetActualLanguages() const = 0;
    virtual std::vector<std::string> GetActualCodes() const = 0;
    virtual std::string GetDefaultCode() const = 0;
    virtual std::vector<LocalizationLanguage> GetDefaultLanguages() const = 0;
    virtual const std::unordered_map<std::string, std::string>& GetActualLocalization() const = 0;
    virtual std::vector<std::string> GetLanguagesList() const = 0;        // every code of every file
    virtual std::vector<std::string> GetLanguagesListUnique() const = 0;  // one code a file
    virtual std::vector<LocalizationLanguage> GetLanguages() const = 0;
    virtual std::vector<LocalizationLanguage> GetLanguagesUnique() const = 0;
    // A code that no file serves sets the default language.
    virtual void SetActualLocalization(const std::string& code) = 0;
    virtual bool UseHindu() const = 0;
    virtual bool UseHijriCalendar() const = 0;
    virtual std::string GetSeparator(SeparatorType type) const = 0;  // empty: the usual one
    virtual bool TryGetValue(const std::string& key, std::string& value) const = 0;
    virtual std::string GetActualFileCode() const { return {}; }
    virtual std::vector<std::string> GetAllFileCodes() const { return {}; }
};

}  // namespace vellicor::presentation
