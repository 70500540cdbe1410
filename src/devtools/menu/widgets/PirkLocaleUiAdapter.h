#pragma once

#include <string>

#include "engine/Namespaces.h"

namespace vellicor::devtools {

// Shows the application's locale, or else the device's, in the form "pt-BR". An empty text means unknown.
class PirkLocaleUiAdapter {
public:
    static std::string ToIso(std::string value);  // turns "enUS" into "en-US"

    void SetCurrentLocale(std::string locale);
    void SetAppLocale(std::string locale) { _appLocale = ToIso(std::move(locale)); }
    const std::string& ToString() const { return _appLocale.empty() ? _currentLocale : _appLocale; }
    bool IsOriginal() const { return !_currentLocale.empty() && ToString() == _currentLocale; }

private:
    std::string _appLocale, _currentLocale;
};

}  // namespace vellicor::devtools
