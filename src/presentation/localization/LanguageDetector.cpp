/*
 * Turns the device's preferred languages into codes or LocalizationLanguage values, keeping the
 * order in which the device lists them. Both methods ask the device anew at each call.
 */
#include "presentation/localization/LanguageDetector.h"

#include "platform/utils/IJexoUtils.h"

namespace vellicor::presentation {

LanguageDetector::LanguageDetector(platform::IJexoUtils* utils) : _utils(utils) {}

std::vector<std::string> LanguageDetector::GetLocalizationCodes() {
    std::vector<std::string> codes;
    for (const platform::Language& language : _utils->GetDevicePreferredLanguages()) {
        // The narrower codes come before the bare one, so a caller that takes the first match gets
        // the closest variant.
        if (!language.Script.empty()) codes.push_back(language.Code + "_" + language.Script);
        if (!language.Country.empty()) codes.push_back(language.Code + "_" + language.Country);
        codes.push_back(language.Code);
    }
    return codes;
}

std::vector<LocalizationLanguage> LanguageDetector::GetLanguages() {
    std::vector<LocalizationLanguage> languages;
    for (const platform::Language& language : _utils->GetDevicePreferredLanguages()) {
        languages.push_back({language.Code, language.Country, language.Script});
        languages.back().FixValues();
    }
    return languages;
}

}  // namespace vellicor::presentation
