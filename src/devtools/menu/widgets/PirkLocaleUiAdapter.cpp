/*
 * Brings locale codes to one form: separators are dropped, then the text is split after two
 * characters, with the first part in lower case and the rest in upper case.
 */
#include "devtools/menu/widgets/PirkLocaleUiAdapter.h"

#include "core/extensions/TextExtensions.h"

namespace vellicor::devtools {

std::string PirkLocaleUiAdapter::ToIso(std::string value) {
    constexpr size_t LanguageLength = 2;
    // A bare language such as EN becomes en, without a trailing hyphen.
    if (value.size() <= LanguageLength) return ToLowerInvariant(value);
    return ToLowerInvariant(value.substr(0, LanguageLength)) + '-' + ToUpperInvariant(value.substr(LanguageLength));
}

void PirkLocaleUiAdapter::SetCurrentLocale(std::string locale) {
    // Removing both separators first lets en_US, en-us and enUS all arrive as four letters and end
    // as en-US.
    std::erase_if(locale, [](char c) { return c == '_' || c == '-'; });
    _currentLocale = ToIso(std::move(locale));
}

}  // namespace vellicor::devtools
