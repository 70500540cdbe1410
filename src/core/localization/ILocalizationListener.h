#pragma once

#include <string>

#include "engine/Event.h"

namespace vellicor::core {

// The language, for those who need no texts.
class ILocalizationListener {
public:
    virtual ~ILocalizationListener() = default;

    Event<const std::string&> LocalizationChanged;  // with the new language code

    virtual std::string GetLanguageCode() const = 0;
    virtual std::string GetDefaultLanguageCode() const = 0;
    virtual bool IsArabic() const = 0;
};

}  // namespace vellicor::core
