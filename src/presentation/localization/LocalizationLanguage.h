#pragma once

#include <string>

#include "engine/Describe.h"

namespace vellicor::presentation {

// A language, or one variant of it: "pt" with the country "br", "zh" with the script "hant". Empty parts are unset.
struct LocalizationLanguage {
    std::string Code;
    std::string Country;
    std::string Script;

    static void Describe(auto& fields) {
        fields.template Class<LocalizationLanguage>();
        fields("code", &LocalizationLanguage::Code, Public);
        fields("country", &LocalizationLanguage::Country, Public);
        fields("script", &LocalizationLanguage::Script, Public);
    }

    bool operator==(const LocalizationLanguage&) const = default;
    std::string ToString() const { return Code + Country + Script; }  // the language code: "ptbr"
    void FixValues();                                                 // to lower case
    bool IsValid(std::string& error) const;

    // Whether this language of a file serves one of the device, from the strictest to the loosest.
    bool IsMatchCodeAndScript(const LocalizationLanguage& device) const;
    bool IsMatchCodeAndCountry(const LocalizationLanguage& device) const;
    bool IsMatchOnlyOneCode(const LocalizationLanguage& device) const;
    bool IsMatchCode(const LocalizationLanguage& device) const;
};

}  // namespace vellicor::presentation
