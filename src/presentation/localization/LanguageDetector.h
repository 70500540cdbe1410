#pragma once

#include <vector>

#include "engine/Object.h"
#include "presentation/localization/LocalizationLanguage.h"

namespace vellicor::platform {
class IJexoUtils;
}

namespace vellicor::presentation {

// The languages that the player has set on the device, the dearest first.
class ILanguageDetector {
public:
    virtual ~ILanguageDetector() = default;
    virtual std::vector<std::string> GetLocalizationCodes() = 0;
    virtual std::vector<LocalizationLanguage> GetLanguages() = 0;
};

class LanguageDetector : public Object, public ILanguageDetector {
public:
    explicit LanguageDetector(platform::IJexoUtils* utils);

    // Of each language, as far as the device tells: "zh_Hant", "zh_TW", "zh".
    std::vector<std::string> GetLocalizationCodes() override;
    std::vector<LocalizationLanguage> GetLanguages() override;

private:
    Ref<platform::IJexoUtils> _utils;
};

}  // namespace vellicor::presentation
