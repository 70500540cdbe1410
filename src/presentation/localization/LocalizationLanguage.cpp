/*
 * Compares a language of a file with one of the device, part by part. The comparisons respect
 * case, so both sides need the same form, which FixValues provides.
 */
#include "presentation/localization/LocalizationLanguage.h"

#include "core/extensions/TextExtensions.h"

namespace vellicor::presentation {

void LocalizationLanguage::FixValues() {
    Code = ToLowerInvariant(Code);
    Country = ToLowerInvariant(Country);
    Script = ToLowerInvariant(Script);
}

// Writes the error in both cases, so a message left from an earlier call is cleared on success.
bool LocalizationLanguage::IsValid(std::string& error) const {
    error = Code.empty() ? "Code is null or empty" : "";
    return !Code.empty();
}

// The country is ignored. Two unset scripts are no match, or plain "zh" would count as a script
// match.
bool LocalizationLanguage::IsMatchCodeAndScript(const LocalizationLanguage& device) const {
    return IsMatchCode(device) && !Script.empty() && Script == device.Script;
}

bool LocalizationLanguage::IsMatchCodeAndCountry(const LocalizationLanguage& device) const {
    return IsMatchCode(device) && !Country.empty() && Country == device.Country;
}

// Looks for unset parts in the file's language only, so plain "pt" serves a device with "pt" and
// "br".
bool LocalizationLanguage::IsMatchOnlyOneCode(const LocalizationLanguage& device) const {
    return Country.empty() && Script.empty() && IsMatchCode(device);
}

bool LocalizationLanguage::IsMatchCode(const LocalizationLanguage& device) const {
    return !Code.empty() && Code == device.Code;
}

}  // namespace vellicor::presentation
