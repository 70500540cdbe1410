/*
 * Declares how the presentation code looks up texts and learns which language is set. Callers ask
 * for values by key and for traits such as IsArabic, and listen to OnLanguageChange to refresh
 * what they show.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/Event.h"
#include "presentation/localization/LocalizationLanguage.h"

namespace vellicor::presentation {

class CultureNumberFormatter;
class ILocalizationFileProvider;

// Texts by key, and the language that they are in.
class ILocalizationController {
public:
    virtual ~ILocalizationController() = default;

    // Handlers such as those of ArabicComponent ask IsArabic again, so the new language must be in
    // force before this is raised.
    Event<> OnLanguageChange;

    virtual ILocalizationFileProvider* Provider() const = 0;
    virtual CultureNumberFormatter* NumberFormatter() const = 0;
    virtual void Initialize() = 0;
    virtual std::string GetValueByKey(const std::string& key) const = 0;  // empty when nobody has the key
    virtual std::vector<std::string> GetLanguagesList() const = 0;
    virtual std::vector<std::string> GetLanguagesListUnique() const = 0;
    virtual std::vector<LocalizationLanguage> GetLanguages() const = 0;
    virtual std::vector<LocalizationLanguage> GetLanguagesUnique() const = 0;
    virtual std::string GetActual() const = 0;
    virtual std::string GetDefault() const = 0;
    virtual bool IsExist(const std::string& language) const = 0;
    virtual bool IsArabic() const = 0;
    // FixIfArabic asks this only while IsArabic holds and the caller hasn't chosen the digits.
    virtual bool UseHindu() const = 0;
    virtual bool UseHijriCalendar() const = 0;
    virtual void SetLanguage(const std::string& languageCode) = 0;
};

}  // namespace vellicor::presentation
